/*
 * Takes both holds together and releases them together; the back key's needs a UIMainController to
 * exist.
 */
#include "ui/windows/game_waits.h"

#include "core/game/game_events_queue.h"
#include "ui/windows/ui_main_controller.h"

void GameWaits::Begin() {
    garden = GameEventsQueue::covered.Take();
    if (UIMainController::HasInstance()) backKey = Windows()->BlockEscapeButton.Take();
}

void GameWaits::End() {
    garden.Release();
    backKey.Release();
}
