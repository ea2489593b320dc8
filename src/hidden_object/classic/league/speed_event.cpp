/*
 * Opens the league and takes in the levels played for it. The controller is made at the first
 * opening and kept, and later openings only raise the initialising event again.
 */
#include "hidden_object/classic/league/speed_event.h"

#include "data/older_game/data_hanler.h"
#include "hidden_object/classic/league/league_events.h"
#include "hidden_object/classic/league/league_window.h"
#include "hidden_object/classic/league/speed_event_controller.h"
#include "hidden_object/classic/level/ho_manager.h"
#include "ui/windows/ui_main_controller.h"

namespace SpeedEvents {

static Shared<SpeedEventController> leagueController; // from the first time that a tester opens the league

// Needs no test for a controller, as OpenLeague adds this handler only after making one.
static void OnLeftInLeague() {
    if (DataHanler::Data().hoTempData.eventMode == HiddenObjectEventMode::Speed)
        leagueController->OnSceneLoadedCallback(EventBus::Event());
}

void OpenLeague() {
    // Comes before both branches, since each raises InitSpeedEventEvent, the second through Init.
    DataHanler::Data().speedEventRepository.SetAllowNextRemoteInit();
    if (leagueController) {
        EventBus::Raise(InitSpeedEventEvent());
    } else {
        leagueController = MakeShared<SpeedEventController>();
        leagueController->Init();
        HOManagerMB::OnLeft.Add(leagueController.get(), OnLeftInLeague);
    }
    Windows()->GetWindow(LeagueWindow::Id)->Open();
}

void ReportLeagueLevel(int roomId, int foundItems) {
    // Stored and saved first, so the finds are kept even without a controller.
    DataHanler::Data().speedEventRepository.AccumulateItems(foundItems, roomId);
    DataHanler::InvokeSaveData();
    if (leagueController) leagueController->OnLevelCompletedCallback(EventBus::Event());
}

} // namespace SpeedEvents
