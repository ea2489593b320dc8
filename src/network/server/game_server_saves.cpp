/*
 * Carries saves between device and server for a given account. UploadSave first deals with what
 * stands in the way, a missing login or an open comparison, and then queues the save;
 * UploadPendingSave sends it and follows up with the one that waited. SendLastSave goes past that
 * queue and tells its caller whether the garden is settled, with SettleLastSave stepping in after
 * a mismatch. Each upload is built with the account's `SaveDate`.
 */
#include "core/logs/log_manager.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "engine/web/web.h"
#include "network/api/game_server_api.h"
#include "network/server/game_server.h"
#include "network/server/game_server_account.h"
#include "network/server/user_account_data.h"
#include "network/server/which_garden.h"
#include "network/valleys.h"
#include "persistence/local_storage.h"
#include "persistence/saves_data.h"
#include "sdk/account/quillon_id.h"
#include "ui/widgets/fps_counter.h"

// The save on its way to the server and back: GameServer's third part.

struct SaveUploadRespDTO {
    int64_t date = 0;
    int64_t ts = 0; // the server's clock, while `date` only rises, also after that clock was ahead
    static void Describe(ClassInfo<SaveUploadRespDTO>& c) { FIELDS(c, date, ts); }
};

// Only who has shown who he is may switch cheats on.
static void ApplySwitches(const SaveLoadRespDTO& reply) {
    const std::string address = ConstantsNetwork::GetBaseURL();
    if (!address.starts_with("https:") && !engine::Web::IsThisMachine(address) && !Valleys::HasProvedItself()) return;
    const auto settings = ResourceManager::GetGeneralSettings();
    // The reply can only switch these on: with `qa` false, a CheatMode that was set earlier stays.
    if (reply.qa) settings->CheatMode = settings->QACheatMode = true;
    if (reply.qa && LogSystem::LogManager::HasInstance()) LogSystem::LogManager::Instance()->SetEnabled(true);
    if (reply.debug) settings->DebugMode = true;
    // It began before this was known.
    if (const auto counter = engine::World::Get().FindFirst<FpsCounterC>(true); counter && (reply.qa || reply.debug))
        counter->OnStarted();
}

// The request goes out for `account`, which needn't be the current one: GardenExchange looks into
// another account's garden this way before it changes to it.
void GameServer::LoadSave(const Shared<GameServerAccount>& account, Action<const SaveLoadResult&> callback) {
    const GameServerDataCallback<SaveLoadRespDTO> answer(
        this, [this, callback](const GameServerResponse<SaveLoadRespDTO>& reply) {
            const Shared<SaveLoadRespDTO>& data = reply.responseData.data;
            if (!reply.IsOk() || !data) return callback({.error = true});
            // A missing state is no error, since a garden may have no save yet; a state without
            // progress is reported as one, though the reply goes along with it.
            const bool isBroken = data->state && !data->state->progress;
            callback({isBroken, *data});
            UpdateServerTS(data->ts);
            ApplySwitches(*data);
        });
    GameServerPostRequest<engine::JsonValue, SaveLoadRespDTO> request(ConstantsNetwork::GET_SAVES, {}, answer);
    request.timeOut = ConstantsNetwork::SAVE_TIMEOUT;
    API()->PostMsgPack(request, account.get());
}

bool GameServer::IsSynchronized() const { return _currentAccount->IsSynchronized(); }

void GameServer::UploadSave(const Shared<SavesData>& data, const Shared<GameServerAccount>& account) {
    if (!data) return;
    if (account->LinkingState != AccountLinkingState::Linked) return TryLogin({});
    if (account->Token.empty()) {
        AppUtils::LogToOrbisServer("Token is absent (UploadSave)");
        return TryLogin({});
    }
    // The new data is stored before the login, so that the next call doesn't find the same change
    // again and unlink once more.
    if (const UserAccountData now; _accountData->IsChanged(now)) {
        *_accountData = now;
        _currentAccount->Unlink();
        return TryLogin({});
    }
    // Nothing is sent until the two saves have been compared; a local save that is kept can come
    // back here through Replace().
    if (!IsSynchronized() || conflictResolver.CurrentResolveStatus == ResolveStatus::ResolvingSaves)
        return conflictResolver.ResolveSaveConflictOnStart(account, {}, {});
    if (std::exchange(account->isOtherThere, false)) return conflictResolver.ResolveSaveConflictOnMismatch(account, {});
    if (conflictResolver.CurrentResolveStatus == ResolveStatus::ResolvingSavesOnMismatch)
        conflictResolver.ResolveSaveConflictOnMismatch(account, {});

    SaveUploadDTO upload = SaveUploadDTO::Of(data, account->SaveDate);
    // One upload is under way at a time, and one waits. If A is being sent when B and then C
    // arrive, C overwrites B in DelayedSaveUpload and goes out after A.
    if (account->PendingSaveUpload) {
        account->DelayedSaveUpload = std::move(upload);
    } else {
        account->PendingSaveUpload = std::move(upload);
        UploadPendingSave(account);
    }
}

// An answer that was lost, or another device.
static void SettleLastSave(const Shared<GameServerAccount>& account, Action<bool> done) {
    // Called after a mismatch: what lies on the server decides whether this save is sent again,
    // needn't be sent or has to wait for the player.
    GameServer::Instance().LoadSave(
        account, Action<const SaveLoadResult&>([account, done](const SaveLoadResult& there) {
            const SaveLoadRespDTO& reply = there.response;
            if (there.error) return done(false);
            const Shared<SavesData>& mine = GlobalStorageController::Storage().GetLocalSaves();
            switch (Which(mine.get(), reply, SharedSave::Name())) {
            case Garden::Mine:
                // The retry is built with the date that the server has now; with the old one it
                // would meet the same mismatch.
                account->SaveDate = reply.date;
                return SendLastSave(account, done);
            case Garden::Theirs:
                // Counts as settled: by Which() the server's garden is the one to keep, so nothing
                // from here has to go.
                return done(true);
            case Garden::Ask:
                QuillonId::Close(); // the question comes with the save that the server sends
                return done(false);
            }
        }));
}

void SendLastSave(const Shared<GameServerAccount>& account, Action<bool> done) {
    const Shared<SavesData>& save = GlobalStorageController::Storage().GetLocalSaves();
    if (!save) return done(true);
    const auto upload = SaveUploadDTO::Of(save, account->SaveDate);
    const GameServerDataCallback<SaveUploadRespDTO> answer(
        [account, done, upload](const GameServerResponse<SaveUploadRespDTO>& reply) {
            if (reply.status == GameServerResponseStatus::GameError &&
                reply.responseData.code == GameServerResponseStatuses::MISMATCH_ERROR_CODE)
                return SettleLastSave(account, done);
            const bool isThere = reply.IsOk() && reply.responseData.data;
            if (isThere) account->OnSaveArrived(upload, reply.responseData.data->date);
            done(isThere);
        });
    GameServerPostRequest<SaveUploadDTO, SaveUploadRespDTO> request(ConstantsNetwork::UPLOAD_SAVES, upload, answer);
    request.timeOut = ConstantsNetwork::SAVE_TIMEOUT;
    GameServer::API()->PostMsgPack(request, account.get());
}

void GameServer::UploadPendingSave(const Shared<GameServerAccount>& account) {
    const GameServerDataCallback<SaveUploadRespDTO> answer(
        this, [this, account](const GameServerResponse<SaveUploadRespDTO>& reply) {
            // Both slots are emptied before the outcome is looked at. Were a failed upload left in
            // PendingSaveUpload, later saves would only be delayed, and GardenExchange::SendHome
            // would go on waiting.
            const std::optional<SaveUploadDTO> sent = std::exchange(account->PendingSaveUpload, {});
            std::optional<SaveUploadDTO> next = std::exchange(account->DelayedSaveUpload, {});
            const Shared<SaveUploadRespDTO>& data = reply.responseData.data;
            if (reply.IsOk() && data) {
                account->OnSaveArrived(*sent, data->date);
                if (next) {
                    // It was built before this answer came. If it was made on date 100 and the
                    // server now says 105, it has to go out with 105, since the first upload has
                    // moved the date on.
                    next->previous = data->date;
                    account->PendingSaveUpload = std::move(next);
                    UploadPendingSave(account);
                }
                // `date` may run ahead of the clock, so it serves only when `ts` is missing.
                UpdateServerTS(data->ts > 0 ? data->ts : data->date);
            } else if (reply.status == GameServerResponseStatus::GameError &&
                       reply.responseData.code == GameServerResponseStatuses::MISMATCH_ERROR_CODE) {
                conflictResolver.ResolveSaveConflictOnMismatch(account, {});
            }
            // Otherwise the next check sends the newest state.
        });
    GameServerPostRequest<SaveUploadDTO, SaveUploadRespDTO> request(ConstantsNetwork::UPLOAD_SAVES,
                                                                    account->PendingSaveUpload, answer);
    request.timeOut = ConstantsNetwork::SAVE_TIMEOUT;
    API()->PostMsgPack(request, account.get());
}
