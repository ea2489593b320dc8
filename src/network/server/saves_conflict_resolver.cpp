#include "network/server/saves_conflict_resolver.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "network/server/game_server.h"
#include "persistence/local_storage.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "persistence/story/quest_block.h"
#include "social/friends/friends_platform.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

SavesMainData SavesConflictResolver::GetSaveMainData(const SavesData& save) {
    ProgressData& progress = *save.progress;
    return {progress.match3Level, save.qb->currentGlobalDay, progress.Keys(), progress.Coins(), progress.Stars()};
}

void SavesConflictResolver::ShowResolvePopup(const Shared<ConflictCase>& conflict) {
    CurrentResolveStatus = conflict->behaviour->GetResolvingStatus();
    const bool socialSkin = !conflict->behaviour->IsMismatchBehaviour() &&
                            SocialController::CreateInstance(false)->FriendsPlatform->IsLoggedIn();
    Windows()
        ->GetWindow(UIConstants::DIALOG_SAVES_RESOLVER)
        ->OpenAsLast({}, {GetSaveMainData(*conflict->localState), GetSaveMainData(*conflict->serverState),
                          conflict->behaviour, socialSkin, conflict});
}

void SavesConflictResolver::OnConflictResolved(const Shared<ConflictCase>& conflict, ResolveResult result) {
    CurrentResolveStatus = ResolveStatus::Resolved;
    const Shared<SavesData>& chosen =
        result == ResolveResult::KeepLocalSaves ? conflict->localState : conflict->serverState;
    chosen->progress->UpdateSyncValue();
    if (result == ResolveResult::KeepLocalSaves) {
        GameServer::Instance().UploadSave(chosen);
        return conflict->callback(result);
    }
    // The start reads the save later; a game that runs already begins anew with it.
    const Ref<SceneLoader>& scenes = SceneLoader::Instance();
    const bool isRunning = scenes && scenes->CurrentSceneName() != "GameStart";
    if (isRunning) {
        // First, since it closes the windows, and those may save the old game as they close.
        scenes->LoadGardenScene("GardenScene", {}, Action<>([conflict, result] { conflict->callback(result); }));
        Game()->SetGameStarted(false);
    }
    GlobalStorageController::Storage().SaveUserProgress(chosen);
    LocalStorage::SetLastSaveDate(conflict->serverDate);
    isRunning ? Game()->Reset() : conflict->callback(result);
}
