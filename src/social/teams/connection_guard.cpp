/*
 * Stops work in the teams' windows when the game server can't be reached. IsStopped asks
 * ConnectionLost, and on a loss ProcessConnectionLost opens the popup first, then closes the team
 * info and the teams tab.
 */
#include "social/teams/connection_guard.h"

#include "core/game/game_controller.h"
#include "network/server/game_server.h"
#include "social/teams/teams_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

namespace Teams {

bool TeamsUIServiceHelper::ConnectionLost() const { return !GameServer::Instance().ReachableAndOnline(); }

void TeamsUIServiceHelper::ProcessConnectionLost() const {
    ShowCheckConnectionPopup();
    CloseTeamInfoDialog();
    CloseTeamTabDialog();
}

void TeamsUIServiceHelper::ShowCheckConnectionPopup() const {
    const Ref<BaseDialog> window = Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION);
    // The server is tried again once the player has dismissed the popup, not while it is showing.
    window->OnDialogCompletelyClose.Add([] { GameServer::Instance().TryCheckServer(true); });
    window->Open({}, {TypeMessage::ActionRequireNetwork});
}

// Either dialog may be closed already when the connection goes.
static void CloseIfOpened(const std::string& id) {
    if (Windows()->IsOpened(id)) Windows()->GetWindow(id)->Close();
}

void TeamsUIServiceHelper::CloseTeamInfoDialog() const { CloseIfOpened(TheTeams().teamItemInfoPopupId); }
void TeamsUIServiceHelper::CloseTeamTabDialog() const { CloseIfOpened(UIConstants::DIALOG_TEAMS_TAB); }

} // namespace Teams
