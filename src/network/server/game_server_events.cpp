/*
 * Turns check results from the server into a message count, and asks for checks when one is due or
 * play resumes.
 */
#include "network/server/game_server_events.h"

#include "network/server/game_server.h"
#include "persistence/repair/future_dates.h"
#include "persistence/storage_controller.h"
#include "social/requests/messages_manager.h"

void GSEventHandler::OnCheckDataReceived(const CheckData& checkData) {
    // Summed in 64 bits, since two counts near INT_MAX would overflow an int; a negative sum
    // becomes 0.
    const int64_t count = int64_t(checkData.requests) + checkData.gifts;
    MessagesManager::Instance()->UpdateMessagesCount(int(std::clamp<int64_t>(count, 0, INT_MAX)));
}

void GSEventHandler::OnGameServerTimerUpdated() {
    if (HasSave()) ForgetFuture(*Save()->SavesData());
}

void GameServerUpdater::OnFrame() {
    if (GameServer& server = GameServer::Instance(); Clock::UnscaledNow() > server.NextCheckTime) server.CheckServer();
}

void GameServerUpdater::OnPause(bool paused) {
    if (!paused) GameServer::Instance().CheckServer();
}
