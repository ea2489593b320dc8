/*
 * Decides whether the device's save or the server's goes on, and carries that out. The three entry
 * points build a ConflictCase; ResolveSaveConflict loads the server's save, OnSaveLoaded lets
 * Which() choose or opens a window, and OnConflictResolved stores, exchanges or uploads.
 * CurrentResolveStatus tells GameServer::UploadSave that a comparison is still open. Where
 * OnSaveLoaded gives up because the moment is wrong, that status stays, and a later upload starts
 * afresh.
 */
#include "network/server/saves_conflict_resolver.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "core/startup/begin_anew.h"
#include "data/device/app_utils.h"
#include "data/time/date_time_utils.h"
#include "match3/levels/level_load_controller.h"
#include "network/server/game_server.h"
#include "network/server/game_server_account.h"
#include "network/server/left_gardens.h"
#include "network/server/which_garden.h"
#include "persistence/local_storage.h"
#include "persistence/progress/progress_data.h"
#include "persistence/progress/save_name.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/overlays/account/overlay_controller.h"
#include "social/friends/friends_platform.h"
#include "story/scenarios/action_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

using Assets::Scripts::Cutscene::ActionManager;

// The start hasn't read the save yet.
static bool IsInStartScene() {
    return !SceneLoader::HasInstance() || SceneLoader::Instance()->CurrentSceneName() == GameConstants::START_SCENE;
}

static bool IsInLevel() {
    if (GameController::HasInstance() && Game()->isHOMode) return true;
    return Match3Engine::LevelLoadController::HasInstance() &&
           Match3Engine::LevelLoadController::Instance()->IsPlaying();
}

// ---- What there is to decide

void SavesConflictResolver::ResolveSaveConflictOnStart(const Shared<GameServerAccount>& userAccount,
                                                       Action<ResolveResult> callback, const std::string& reason) {
    const auto conflict = MakeShared<ConflictCase>();
    conflict->account = userAccount;
    conflict->behaviour = _onLoginResolver;
    conflict->IsInitialConflictCase = true;
    conflict->reason = reason;
    conflict->callback = std::move(callback);
    ResolveSaveConflict(conflict);
}

void SavesConflictResolver::ResolveSaveConflictOnMismatch(const Shared<GameServerAccount>& userAccount,
                                                          Action<ResolveResult> callback) {
    const auto conflict = MakeShared<ConflictCase>();
    conflict->account = userAccount;
    conflict->behaviour = _onMismatchResolver;
    conflict->callback = std::move(callback);
    ResolveSaveConflict(conflict);
}

void SavesConflictResolver::ResolveAccountConflictOnStart(const Shared<GameServerAccount>& userAccount,
                                                          const Shared<GameServerAccount>& conflictAccount,
                                                          const std::string& reason, Action<ResolveResult> callback) {
    // With a conflictAccount the outcome may change accounts as well as saves: unless the load
    // failed, OnConflictResolved switches even if the local garden is kept.
    const auto conflict = MakeShared<ConflictCase>();
    conflict->account = userAccount;
    conflict->conflictAccount = conflictAccount;
    conflict->behaviour = _onLoginResolver;
    conflict->reason = reason;
    conflict->callback = std::move(callback);
    ResolveSaveConflict(conflict);
}

void SavesConflictResolver::ResolveSaveConflict(const Shared<ConflictCase>& conflict) {
    // A level isn't disturbed, and in the start scene a new comparison is turned away while the
    // status isn't Resolved; the callback isn't called in either case.
    if (IsInLevel() || (IsInStartScene() && CurrentResolveStatus != ResolveStatus::Resolved)) return;
    CurrentResolveStatus = conflict->behaviour->GetResolvingStatus();
    const Action<const SaveLoadResult&> onLoaded(this, [this, conflict](const SaveLoadResult& result) {
        conflict->serverSave = result;
        OnSaveLoaded(conflict);
    });
    GameServer::Instance().LoadSave(conflict->GetSyncAccount(), onLoaded);
}

// ---- Who decides

void SavesConflictResolver::OnSaveLoaded(const Shared<ConflictCase>& conflict) {
    using enum ResolveResult;
    SaveLoadRespDTO& server = conflict->serverSave.response;
    // Read when the answer is in, not when it was asked for, so that play in between counts.
    conflict->localState = GlobalStorageController::Storage().GetLocalSaves();
    if (conflict->serverSave.error) return OnConflictResolved(conflict, KeepLocalSaves);
    // A server that says so each time would keep the game loading.
    static bool hasInsisted = false;
    // Once an insistence has been carried out, later ones in the same run are cleared here, and
    // Which() sees `uss` as false. `insists` is kept apart because `uss` may be set again below
    // for a new garden.
    const bool insists = server.uss = server.uss && !hasInsisted;
    const Shared<GameServerAccount>& other = conflict->conflictAccount;
    // The account has a garden of its own, and this one is somebody else's.
    const bool isOthers = conflict->reason == "k2id";
    // IsNew is used up here, so a new account gets its empty garden once; after that its server
    // state counts.
    if (other && (std::exchange(other->IsNew, false) || (isOthers && !server.state))) {
        server.state = MakeShared<SavesData>(); // a new player begins a new garden
        server.uss = true;
    }
    if (server.state) server.state->Fix();
    // What was sent home from here is in another account's place.
    Garden garden = Which(conflict->localState.get(), server, other ? "" : SharedSave::Name());
    // Somebody else's garden isn't put to the player as a question, and with a second account the
    // server's wins even over Garden::Mine.
    if (isOthers && (other || garden == Garden::Ask)) garden = Garden::Theirs;
    if (garden == Garden::Mine) return OnConflictResolved(conflict, KeepLocalSaves);
    // The rest takes the garden away, or a window's room.
    if (!IsInStartScene()) {
        // There is no callback and no result: the status stays open, and UploadSave starts the
        // comparison anew with a later save.
        if (IsInLevel() || SceneLoader::Instance()->IsSceneLoading() || ActionManager::IsPlaying()) return;
        // Perhaps for another account, which only waits for the login.
        if (!other && QuillonId::Service()->Overlay()->IsShown()) return conflict->callback(KeepLocalSaves);
    }
    // Marked only now: after one of the returns above the server's wish hasn't been carried out,
    // and it must still count next time.
    hasInsisted |= insists;
    if (garden == Garden::Theirs) return OnConflictResolved(conflict, GetServerSaves);
    conflict->localState->Fix();
    ShowResolvePopup(conflict);
}

void SavesConflictResolver::ShowResolvePopup(const Shared<ConflictCase>& conflict) {
    const Ref<BaseDialog> window = Windows()->GetWindow(UIConstants::DIALOG_SAVES_RESOLVER);
    if (window->IsOpened()) return; // the player is still thinking about it
    CurrentResolveStatus = conflict->behaviour->GetResolvingStatus();
    const bool socialSkin = !conflict->behaviour->IsMismatchBehaviour() && OverTheFence().IsLoggedIn();
    window->OpenAsLast({},
                       {GetSaveMainData(*conflict->localState), GetSaveMainData(*conflict->serverSave.response.state),
                        conflict->behaviour, socialSkin, conflict});
}

// ---- What follows

// When the server's save was written, by this device's clock: that may have been wrong then, or another device's was.
static int64_t TimeOf(const SaveLoadRespDTO& server) {
    // The save's age by the server's clock is taken off the device's time. With ts 1,000,000, date
    // 940,000 and device time 5000 the age is 60 seconds and the result 4940; a date ahead of ts
    // gives age 0.
    return DateTimeUtils::GetCurrentTime() - std::max<int64_t>(server.ts - server.date, 0) / 1000;
}

// This device's save goes where the server's is.
static void Replace(const SaveLoadRespDTO& server, const Shared<SavesData>& mine,
                    const Shared<GameServerAccount>& account) {
    ProgressData& here = *mine->progress;
    if (server.state && here.sync == server.state->progress->sync) { // the server has this very save
        here.saveTime = TimeOf(server);
        return SharedSave::SetName(here.sync, mine->qb->currentGlobalDay);
    }
    // A local name that hasn't gone on from the server's is changed by TakePlaceOf(), and the new
    // name has to be saved before the upload.
    if (SaveName name(here.sync); server.state && !name.HasGoneOnFrom(SaveName(server.state->progress->sync))) {
        name.TakePlaceOf(SaveName(server.state->progress->sync));
        here.sync = name.Text();
        // In a running game SaveAll takes over and this call ends; at the start the save is
        // written straight to storage and then uploaded below.
        if (!IsInStartScene()) return Save()->SaveAll(false);
        GlobalStorageController::Storage().SaveUserProgress(mine);
    }
    GameServer::Instance().UploadSave(mine, account);
}

void SavesConflictResolver::OnConflictResolved(const Shared<ConflictCase>& conflict, ResolveResult result) {
    // Must come before Replace(), which may call UploadSave: that would go back into the
    // comparison while the status is still open.
    CurrentResolveStatus = ResolveStatus::Resolved;
    const SaveLoadResult& loaded = conflict->serverSave;
    const Shared<GameServerAccount>& account = conflict->GetSyncAccount();
    // Another garden that isn't here yet: this one stays under its own name, or the next save would lie over the other.
    if (loaded.error && conflict->conflictAccount) return conflict->callback(result);
    // Later uploads are built on this date; where the server gives no date for a save, its clock
    // stands in. After a failed load the old date stays.
    if (!loaded.error) account->SaveDate = loaded.response.date > 0 ? loaded.response.date : loaded.response.ts;
    const bool isExchanged = conflict->conflictAccount && result == ResolveResult::GetServerSaves;
    // Comes before the account changes and before anything is written over the local save, which
    // Leave() still has to copy.
    if (isExchanged) LeftGardens::Leave();
    if (conflict->conflictAccount) GameServer::Instance().ChangeAccount(account);
    if (result == ResolveResult::GetServerSaves) {
        const bool isRunning = !IsInStartScene();
        if (isRunning) BeginAnew::Now(); // from here on nothing is saved of the old garden
        if (!isExchanged)
            StoreServerSave(*conflict);
        else if (LeftGardens::Enter(LeftGardens::WhoPlays(), *conflict))
            account->SaveDate = -1; // unknown, so that the next upload compares the two
        // A running game has already begun anew, so only the start scene still gets its answer.
        if (!isRunning) conflict->callback(result);
        return;
    }
    if (conflict->localState && !loaded.error) Replace(loaded.response, conflict->localState, account);
    conflict->callback(result);
}

void SavesConflictResolver::StoreServerSave(const ConflictCase& conflict) {
    const SaveLoadRespDTO& server = conflict.serverSave.response;
    // With date 0 the age in TimeOf() would be the whole of ts, so the save then keeps its own
    // time.
    if (server.date > 0) server.state->progress->saveTime = TimeOf(server);
    GlobalStorageController::Storage().SaveUserProgress(server.state);
    LocalStorage::SetLastSaveDate(server.date);
    // The name is kept as that of the shared save, which OnSaveLoaded passes to Which() at the
    // next comparison.
    SharedSave::SetName(server.state->progress->sync, server.state->qb->currentGlobalDay);
}

// ---- Comparing two saves

SavesMainData SavesConflictResolver::GetSaveMainData(const SavesData& save) {
    ProgressData& progress = *save.progress;
    // The quests of the completed block are counted as wishes; without such a block the count is
    // 0.
    const QuestSubBlock* done = save.qb->FindSubBlock(QuestState::Complete);
    return {.level = progress.match3Level,
            .currentDay = save.qb->currentGlobalDay,
            .keys = progress.Keys(),
            .coins = progress.Coins(),
            .stars = progress.Stars(),
            .wishes = done && done->quests ? int(done->quests->size()) : 0,
            .saveTime = progress.saveTime};
}

bool SavesConflictResolver::IsSavesMainDataMatch(const SavesData& localSaves, const SavesData& serverSaves) {
    // Level and coins alone decide: two saves at level 12 with 300 coins match even if their stars
    // differ.
    return localSaves.progress->match3Level == serverSaves.progress->match3Level &&
           localSaves.progress->Coins() == serverSaves.progress->Coins();
}

bool SavesConflictResolver::IsDeviceMatch(const SavesData& serverSaves) {
    const std::string device = AppUtils::GetDeviceId();
    // An unknown device id matches nothing, not even another empty one.
    return !device.empty() && device == serverSaves.progress->deviceId;
}

bool SavesConflictResolver::IsSyncDataMatch(const SavesData& localSaves, const SavesData& serverSaves) {
    const std::string& sync = localSaves.progress->sync;
    // Two saves without a name don't count as the same.
    return !sync.empty() && sync == serverSaves.progress->sync;
}

void SaveLoadRespDTO::Describe(ClassInfo<SaveLoadRespDTO>& c) {
    FIELDS(c, id);
    // Secret, so that logs don't have it; it is long, too.
    c.Field("state", &SaveLoadRespDTO::state).As<engine::Secret>();
    FIELDS(c, date, ts, debug, qa, uss);
}
