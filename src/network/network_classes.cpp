/*
 * Registers the network classes under their names, and gives testers two actions: a push made by
 * hand and a login over the socket. `AddNetworkClasses` ties it together and adds the journey
 * steps as well. A push is no more than a token in the progress, followed by word to the game and
 * the open windows.
 */
#include "network/network_classes.h"

#include "core/game/game_controller.h"
#include "data/device/app_utils.h"
#include "devtools/cheats/asleep.h"
#include "network/ads/quillon_server_api.h"
#include "network/api/game_server_api.h"
#include "network/backend/server.h"
#include "network/network_steps.h"
#include "network/push/remote_notifications.h"
#include "network/question_window.h"
#include "network/server/game_server_events.h"
#include "network/socket/server_comm.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

void BringPush(const std::string& token) {
    // The token is stored first, so that whoever is told of it in the next lines already finds it
    // in the progress.
    Save()->Progress()->AddRewardToken(token);
    Game()->OnPNReceived();
    Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::PNRewardUpdated));
}

static void LogInBySocket() {
    const Ref<ServerComm>& client = ServerComm::CreateInstance(true);
    // Set before `Init`, so that the login itself is logged too.
    client->verbose = client->verboseSocket = true;
    client->Init(
        1, AppUtils::GetDeviceId(), 3, "en", Action<>([] { Log::Info("The socket's server wants a newer version"); }),
        [](bool good, int level, int, int, int, int, int) {
            Log::Info(good ? "Logged in by socket, at level " + std::to_string(level) : "The socket's server refuses");
        });
}

void AddNetworkClasses() {
    Classes::Add<GameServerAPI>("GameServerAPI");
    Classes::Add<GameServerUpdater>("GameServerUpdater");
    Classes::Add<QuestionWindow>("QuestionWindow");
    Classes::Add<QuillonServerAPI>("QuillonServerAPI");
    Classes::Add<RemoteNotifications>("RemoteNotifications");
    Classes::Add<Server>("Server");
    Classes::Add<ServerComm>("ServerComm");
    // "default" is also the key that the reward lookup falls back on, so this push gets the list
    // meant for unknown tokens.
    Asleep::Add("Push with a present", [] { BringPush("default"); });
    Asleep::Add("Log in by socket: see the log", LogInBySocket);
    AddNetworkSteps();
}
