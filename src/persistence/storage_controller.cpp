#include "persistence/storage_controller.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/logs/debug_log.h"
#include "core/scenes/scene_loader.h"
#include "network/server/game_server.h"
#include "persistence/local_storage.h"
#include "persistence/progress/progress_data.h"
#include "story/scenarios/action_manager.h"

void StorageController::Init() { Object().KeepAcrossScenes(); }

void StorageController::ReadAll() {
    savesData = GlobalStorageController::Storage().GetLocalSaves();
    if (!savesData) savesData = MakeShared<::SavesData>();
    savesData->Fix();
    DebugLog(std::string("Read All called, busy: ") + (busy ? "True" : "False"));
    if (!busy) isReady = true;
}

Hold StorageController::SaveTogether() {
    owed = true;
    return changing.Take();
}

bool StorageController::MaySave(bool fromHO) const {
    using Assets::Scripts::Cutscene::ActionManager;
    if (changing.Any()) return false;
    if (!fromHO && SceneLoader::HasInstance() && SceneLoader::Instance()->CurrentSceneName() == GameConstants::HO_SCENE)
        return false;
    if (ActionManager::HasInstance() && ActionManager::Instance()->isRunning) return false;
    return GameController::HasInstance() && Game()->GameStarted();
}

void StorageController::SaveAll(bool fromHO) {
    // What is asked for while a save is written gets into that save.
    if (!savesData || busy) return;
    if (MaySave(fromHO))
        engine::Guard(this, [this] { Write(); }); // a failure is no fault of whoever asked
    else
        (fromHO ? owedToLevel : owed) = true;
}

void StorageController::OnFrame() {
    if ((owed || owedToLevel) && savesData && MaySave(owedToLevel)) Write();
}

void StorageController::OnQuit() {
    GlobalStorageController::Storage().Flush();
    MonoSingleton::OnQuit();
}

void StorageController::Write() {
    owed = owedToLevel = false;
    busy = true;
    const struct Release {
        bool& busy;
        ~Release() { busy = false; }
    } release{busy};
    savesData->Update();
    // Every unit puts its state into the save.
    Game()->RaiseEvent(GameEventArgs(GameEventType::SaveProgress));
    GlobalStorageController::Storage().SaveUserProgress(savesData);
    if (uploadSave) GameServer::Instance().UploadSave(savesData);
}

int StorageController::GetLastSessionTime() const { return Progress()->saveTime; }
