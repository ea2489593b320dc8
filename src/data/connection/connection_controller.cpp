/*
 * Answers questions about the connection by asking GameServer afresh at each call, and keeps no
 * state of its own. The two checks that can turn the player away share one helper, which opens the
 * lost-connection window.
 */
#include "data/connection/connection_controller.h"

#include "network/server/game_server.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

bool ConnectionController::IsInternetReachable() { return GameServer::IsInternetReachable(); }
bool ConnectionController::IsGameConnectedToServer() { return GameServer::Instance().IsOnline(); }

static void SayThatThisNeedsAConnection() {
    Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION)->Open({}, {TypeMessage::ActionRequireNetwork});
}

bool ConnectionController::HasInetConnection(bool openPopUpIfNotReachable) {
    // The server is asked only if the network is reachable, as && stops at the first no.
    const bool isOnline = IsInternetReachable() && IsGameConnectedToServer();
    if (!isOnline && openPopUpIfNotReachable) SayThatThisNeedsAConnection();
    return isOnline;
}

bool ConnectionController::HasServerTime() {
    // Any status but Reliable counts as unknown, and the window then opens without a flag to
    // prevent it.
    const bool isKnown = GameServer::Instance().GetServerTime().status == GameServerTimerStatus::Reliable;
    if (!isKnown) SayThatThisNeedsAConnection();
    return isKnown;
}
