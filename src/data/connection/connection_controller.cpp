#include "data/connection/connection_controller.h"

#include "network/server/game_server.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

bool ConnectionController::IsInternetReachable() { return GameServer::IsInternetReachable(); }
bool ConnectionController::IsGameConnectedToServer() { return GameServer::Instance().IsOnline(); }

bool ConnectionController::HasInetConnection(bool openPopUpIfNotReachable) {
    if (IsInternetReachable() && IsGameConnectedToServer()) return true;
    if (openPopUpIfNotReachable)
        Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION)->Open({}, {TypeMessage::ActionRequireNetwork});
    return false;
}
