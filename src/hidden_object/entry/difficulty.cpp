/*
 * Lists the difficulty asset's fields and refreshes the level selection together with the windows
 * that show it.
 */
#include "hidden_object/entry/difficulty.h"

#include "core/game/game_controller.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "ui/windows/ui_main_controller.h"

void HODifficultyController::Describe(ClassInfo<HODifficultyController>& c) {
    c.Base<Asset>();
    FIELDS(c, isHardAvailable, isSuperHardAvailable, multiplierHard, multiplierSuperHard);
}

void HODifficultyController::Init() {
    // Selecting comes first, so that windows answering the event find the new selection.
    Game()->HOSelectorController()->Select();
    Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::UpdateDialogConfig));
}
