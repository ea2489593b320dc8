#include "network/network_classes.h"

#include "network/ads/quillon_server_api.h"
#include "network/api/game_server_api.h"
#include "network/backend/server.h"
#include "network/network_steps.h"
#include "network/push/remote_notifications.h"
#include "network/server/game_server_events.h"
#include "network/socket/server_comm.h"

void AddNetworkClasses() {
    Classes::Add<GameServerAPI>("GameServerAPI");
    Classes::Add<GameServerUpdater>("GameServerUpdater");
    Classes::Add<QuillonServerAPI>("QuillonServerAPI");
    Classes::Add<RemoteNotifications>("RemoteNotifications");
    Classes::Add<Server>("Server");
    Classes::Add<ServerComm>("ServerComm");
    AddNetworkSteps();
}
