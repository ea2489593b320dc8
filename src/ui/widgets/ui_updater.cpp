/*
 * Calls a stored action from a countdown: StartUpdater stores it and enables the component,
 * OnFrame takes off the game time and calls when it falls below 0, StopUpdater disables the
 * component and drops the action.
 */
#include "ui/widgets/ui_updater.h"

void UIUpdater::StartUpdater(Action<> action, float seconds, bool invokeFirstTimeWithotDelay) {
    updateAction = std::move(action);
    startDelay = seconds;
    delay = 0;
    SetEnabled(true);
    if (invokeFirstTimeWithotDelay) updateAction();
}

void UIUpdater::StopUpdater() {
    SetEnabled(false);
    updateAction = nullptr;
}

void UIUpdater::OnFrame() {
    delay -= Clock::Delta();
    if (delay >= 0) return;
    delay = startDelay;
    updateAction();
}
