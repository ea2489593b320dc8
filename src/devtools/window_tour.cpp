/*
 * Brings up just enough of the game to show windows over the garden, then turns typed text into
 * commands. OnStarted opens the bundles, creates the controllers, copies the garden layout's
 * objects in and only then sets up the HUD. OnFrame relies on those controllers: it splits what
 * was typed at the first blank into a command and a name, and a command it doesn't know does
 * nothing.
 */
#include "devtools/window_tour.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "data/language/localization_utils.h"
#include "economy/lives/lives_controller.h"
#include "engine/assets/asset_store.h"
#include "engine/input/input.h"
#include "engine/scene/layout.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/hud/badges/ui_notifications_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void WindowTour::Describe(ClassInfo<WindowTour>& c) {
    c.Base<Component>();
    c.Field("bundles", &WindowTour::bundles);
}

void WindowTour::OnStarted() {
    for (const std::string& bundle : bundles) engine::AssetStore::Open(bundle);
    SceneLoader::CreateInstance(true)->SetCurrentSceneName(std::string(GameConstants::GARDEN_SCENE));
    StorageController::CreateInstance(true)->ReadAll();
    LivesController::CreateInstance(true);
    GameController::CreateInstance(true)->SetGameStarted(true);
    GameController::Instance()->InitUINotifications();
    for (const SceneObject* part :
         engine::AssetStore::Get<engine::Layout>("gardenscene", "garden")->Content().Children())
        Clone(*part);
    UIMainController::Instance()->InitHUDManager();
}

void WindowTour::OnFrame() {
    const std::string& typed = engine::Input::Typed();
    const size_t blank = typed.find(' ');
    // Text without a blank is ignored as a whole. Further blanks belong to the name, since only
    // the first one splits.
    if (blank == std::string::npos) return;
    const std::string what = typed.substr(0, blank), name = typed.substr(blank + 1);
    UIMainController& windows = *UIMainController::Instance();
    if (what == "open") windows.GetWindow(name)->Open();
    if (what == "queue") windows.GetWindow(name)->OpenInQueue();
    if (what == "close") windows.GetWindow(name)->Close();
    if (what == "energy") {
        // "energy 38" gives 38 hearts; text that is no number counts as 0. The HUD is told
        // separately, right after the change.
        StorageController::Instance()->Progress()->hearts = std::atoi(name.c_str());
        windows.HUDManager->UpdateEnergyCount();
    }
    if (what == "language") LocalizationUtils::SwitchLanguage(name, {});
    // False marks the notifier as not yet viewed, which makes it news again.
    if (what == "news") GameController::Instance()->UINotifications()->SetViewedNotifier(name, false);
    if (what == "tooltip") {
        const Ref<engine::RectTransform> target = engine::RectTransform::Of(engine::World::Get().Find(name).Get());
        windows.GetWindow(UIConstants::DIALOG_TEXT_TOOLTIP)
            ->Open({}, {target, "This is where the journal lies: quests, photos and friends."});
    }
}
