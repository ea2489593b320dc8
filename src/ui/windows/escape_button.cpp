/*
 * Decides what the back key does from the number of active windows, then from the scene.
 * Subclasses replace only the last step, ShowQuitGameWindow.
 */
#include "ui/windows/escape_button.h"

#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "events/bus/event_manager.h"
#include "hidden_object/tasks/task_logic.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"

namespace EscapeButtonProcessor {

void DefaultProcessEscapeButton::ProcessButton(const std::vector<Ref<BaseDialog>>& activeWindows) {
    if (activeWindows.empty()) return;
    // With [HUD, shop] the shop is asked to close; with [HUD] alone the quit step runs.
    if (activeWindows.size() > 1)
        // A reference of its own, as the list changes meanwhile.
        Ref<BaseDialog>(activeWindows.back())->TryCloseWindowByEscapeButton();
    else
        ShowQuitGameWindow();
}

void DefaultProcessEscapeButton::ShowQuitGameWindow() {
    // In the garden it opens the quit window, in a buddy scene it goes home, elsewhere the key
    // does nothing.
    const auto& scenes = SceneLoader::Instance();
    if (scenes && GameConstants::IsGardenScene(scenes->CurrentSceneName()))
        Windows()->GetWindow(UIConstants::DIALOG_QUIT_GAME)->Open();
    else if (SceneLoader::IsInBuddyScene())
        Windows()->HUDManager->ReturnToGardenScene();
}

void HOProcessEscapeButton::ShowQuitGameWindow() {
    // Without a registered task logic the key does nothing.
    if (const auto logic = EventManager::GetHandler<IMainHOTaskLogic>()) logic->ProcessEscapeButton();
}

} // namespace EscapeButtonProcessor
