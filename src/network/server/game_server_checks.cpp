/*
 * Asks the server for its time and news and repeats that at an interval. CheckServer sends the
 * request, OnCheckServer sets when the next is due and logs in again if the session has ended, and
 * ProcessCheckServer hands the news on and compares the saves. NextCheckTime links the rounds: it
 * is cleared while a request is out and set again by the answer.
 */
#include "core/game/game_controller.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "network/api/game_server_api.h"
#include "network/server/game_server.h"
#include "network/server/game_server_account.h"
#include "network/server/game_server_events.h"
#include "network/server/user_account_data.h"
#include "network/server/which_garden.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// The server's time, and its news: GameServer's other half.

static constexpr double NOTHING_DUE = std::numeric_limits<double>::max();

GameServerTimerResult GameServer::GetServerTime() const {
    const auto settings = ResourceManager::GetGeneralSettings();
    // With server time switched off or in the cheat mode the device's clock counts as reliable, so
    // callers need no case of their own.
    if (settings && (settings->DisableServerTime() || settings->QACheatMode))
        return {GameServerTimerStatus::Reliable, DateTimeUtils::GetCurrentTime()};
    return _gsTimer.GetCurrentServerTS();
}

void GameServer::UpdateServerTS(int64_t ts) {
    _gsTimer.UpdateServerTS(ts);
    _eventHandler->OnGameServerTimerUpdated();
}

void GameServer::CheckServer() {
    if (IsSessionAuthrized()) {
        // Keeps a slow answer from being overtaken by a second request.
        NextCheckTime = NOTHING_DUE; // until the answer
        const GameServerDataCallback<CheckData> answer(this, &GameServer::OnCheckServer);
        API()->Post(GameServerPostRequest<engine::JsonValue, CheckData>(ConstantsNetwork::STATE_CHECK, {}, answer),
                    GetCurrentCredentials());
        return;
    }
    // Without a session there is nothing to check with, so this round only tries to log in, and
    // only once the game has started. The next round is set at once, as no answer will come to do
    // it.
    if (GameController::HasInstance() && Game()->GameStarted()) TryLogin({});
    if (IsAutoCheckerEnabled()) DelayedCheck(float(AutoCheckerInterval));
}

void GameServer::OnCheckServer(const GameServerResponse<CheckData>& reply) {
    // Stands before every return, so a failed check doesn't end the chain either.
    if (IsAutoCheckerEnabled()) DelayedCheck(float(AutoCheckerInterval));
    const bool hasEnded = reply.status == GameServerResponseStatus::GameError &&
                          reply.responseData.code == GameServerResponseStatuses::INVALID_TOKEN_ERROR_CODE;
    // Only a linked account is unlinked. If a login is already on its way, resetting its state
    // would let a second one start beside it.
    if (hasEnded && _currentAccount->LinkingState == AccountLinkingState::Linked) _currentAccount->Unlink();
    if (!hasEnded && _currentAccount->IsAuthorized(GameServerAuthType::Bearer)) {
        SetOnline(reply.IsOk());
        return ProcessCheckServer(reply);
    }
    TryLogin(Action<>(this, [this, reply] {
        // The callback also comes at once while another login is on its way. The state is Linking
        // then, and the flag is left to that login.
        if (_currentAccount->LinkingState == AccountLinkingState::NotLinked) SetOnline(false);
        ProcessCheckServer(reply);
    }));
}

// What was done on another device, and what couldn't be sent from here, waits for nobody's next save.
static void CompareSaves(GameServerAccount& account, int64_t dateThere, bool isKnownByNow) {
    // With an upload on its way or the player choosing between two saves, the comparison would
    // rest on a state that is about to change. The next check makes up for it.
    if (!HasSave() || account.PendingSaveUpload || Windows()->IsOpened(UIConstants::DIALOG_SAVES_RESOLVER)) return;
    // If this device knows the date 500, a 700 from the server means that another save is there;
    // 500 doesn't, nor does 0.
    account.isOtherThere = dateThere > 0 && dateThere != account.SaveDate;
    // The names match only if the current save is the one that OnSaveArrived noted last.
    const bool isMineThere = account.IsSynchronized() && Save()->Progress()->sync == SharedSave::Name();
    if (account.isOtherThere || !isMineThere || isKnownByNow) Save()->SaveAll(false);
}

void GameServer::ProcessCheckServer(const GameServerResponse<CheckData>& reply) {
    const Shared<CheckData>& data = reply.responseData.data;
    if (!reply.IsOk() || !data) return;
    // The clock comes first, so that whoever handles the news below already has the new time.
    UpdateServerTS(data->ts);
    _eventHandler->OnCheckDataReceived(*data);
    UpdateM3Tournaments(data->m3Tournaments);
    // The start may have logged in before it heard who plays. A valley that was put back from a copy may not know this
    // device by itself, and has given it a garden of its own. Each save logs in again.
    const bool isKnownByNow = !_accountData->QuillonAccount && UserAccountData().QuillonAccount;
    CompareSaves(*_currentAccount, data->saved, isKnownByNow);
}

void GameServer::TryCheckServer(bool useReachable) {
    // If the server can't be reached, nothing is sent and the due time stays as it was.
    if (!useReachable || IsInternetReachable()) CheckServer();
}

void GameServer::EnableAutoChecker(int interval) {
    // Set before the check, because CheckServer already needs it when there is no session.
    AutoCheckerInterval = interval;
    CheckServer();
}

void GameServer::DisableAutoChecker() {
    // At 0 an answer that is still on its way sets no further check.
    AutoCheckerInterval = 0;
    NextCheckTime = NOTHING_DUE;
}

// Replaces whatever was due before: at 100 with a time of 30 the next check is due at 130.
void GameServer::DelayedCheck(float time) { NextCheckTime = Clock::UnscaledNow() + time; }

void GameServer::UpdateM3Tournaments(const std::vector<M3TournamentDTO>& list) {
    _eventHandler->OnM3TournamentDataReceived(list);
}
