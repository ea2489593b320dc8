/*
 * Queues the windows after a win and handles the ways out of a room, with the dialogs and the
 * points manager supplied by the derived logic.
 */
#include "hidden_object/tasks/main_task_logic.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "events/special_events/event_ui_points.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/entry/difficulty.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/results/end_level_data.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// The complete window is queued ahead of the result. selectNext captures nothing and looks up its
// controllers when it runs, so it doesn't need this logic to be still there.
void MainHOTaskLogic::QueueResult(const Shared<EndLevelData>& result, int keys) {
    EventPointsManager().ShowPointsProcessPopup();
    Windows()->GetWindow(UIConstants::DIALOG_SCENE_COMPLETE)->OpenInQueue({}, {keys});
    const auto selectNext = [](PopupCallbackParameters) {
        const Shared<HOInitializationData> next = Game()->HOSelectorController()->Select();
        if (const auto& difficulty = Game()->HODifficultyController()) difficulty->UpdateDifficulty(next);
    };
    HOPopupGetter().GetEndLevelDialog<BaseDialog>()->OpenInQueue(selectNext, {result});
}

void MainHOTaskLogic::ProcessEscapeButton() {
    // IsLevelRunning is asked first, so that the room's controller isn't touched without a running
    // level.
    const HOEnterController& level = HOEnter();
    // Not before the room takes taps, nor while its last thing flies.
    if (!level.IsLevelRunning() || !level.HiddenObjectController->Enabled() || level.AllItemsCollected()) return;
    level.SceneContextReadyData->GameHud->HideHOHUD();
    HOPopupGetter().GetHOExitDialog<BaseDialog>()->Open();
}

// Waits its turn in the queue, whereas the back key opens the dialog at once. None of the checks
// above are made, so the level's HUD has to exist.
void MainHOTaskLogic::ProcessOpenExitDialog() {
    HOEnter().SceneContextReadyData->GameHud->HideHOHUD();
    HOPopupGetter().GetHOExitDialog<BaseDialog>()->OpenInQueue();
}

void MainHOTaskLogic::ProcessExitToMainScene() { SceneLoader::Instance()->LoadGardenScene(); }
