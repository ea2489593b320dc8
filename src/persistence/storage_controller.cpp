/*
 * Decides when the player's save may be written, and carries the write out. SaveAll writes at once
 * if MaySave allows it; otherwise it leaves a mark in owed or owedToLevel, which OnFrame picks up
 * when nothing stands in the way any more. Write first gathers the state of the running game into
 * the save, then hands it to the local storage and, where that is wanted, to the server. Callbacks
 * queue up in the order of their saves until OnFrame finds their save safe.
 */
#include "persistence/storage_controller.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/logs/debug_log.h"
#include "core/scenes/scene_loader.h"
#include "engine/formats/records.h"
#include "network/server/game_server.h"
#include "persistence/local_storage.h"
#include "persistence/progress/deeds.h"
#include "persistence/progress/progress_data.h"
#include "story/scenarios/action_manager.h"

void StorageController::Init() { Object().KeepAcrossScenes(); }

void StorageController::ReadAll() {
    const Shared<::SavesData>& found = GlobalStorageController::Storage().GetLocalSaves();
    SetSavesData(found ? found : MakeShared<::SavesData>());
    savesData->Fix();
    DebugLog(std::string("Read All called, busy: ") + (busy ? "True" : "False"));
    if (!busy) isReady = true;
}

void StorageController::SetSavesData(Shared<::SavesData> value) {
    // Callbacks wait for the object that was there before, so they are dropped uncalled when
    // another takes its place. Setting the same object again keeps them.
    if (value != savesData) waiting.clear();
    savesData = std::move(value);
}

Hold StorageController::SaveTogether() {
    // Marked right away, so that OnFrame writes after the last hold ends even if nobody calls
    // SaveAll.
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

void StorageController::SaveAll(bool fromHO, Action<> whenSafe) {
    if (!savesData) return;
    // The number of the next save: with 4 written, the callback gets 5 and runs once Safe()
    // reaches 5.
    if (whenSafe) waiting.push_back({GlobalStorageController::Storage().Written() + 1, std::move(whenSafe)});
    // What is asked for while a save is written gets into that save.
    if (busy) return;
    if (MaySave(fromHO))
        engine::Guard(this, [this] { Write(); }); // whoever asks for a save needn't fail with it
    else
        (fromHO ? owedToLevel : owed) = true;
}

void StorageController::OnFrame() {
    // A save that a level asked for may be written while its scene is still open; one that is only
    // owed waits until the scene is left.
    if ((owed || owedToLevel) && savesData && MaySave(owedToLevel)) Write();
    while (!waiting.empty() && waiting.front().save <= GlobalStorageController::Storage().Safe()) {
        // Taken out of the queue before the call, because the callback may itself call SaveAll or
        // SetSavesData and so change the vector.
        const Action<> call = std::move(waiting.front().call);
        waiting.erase(waiting.begin());
        call();
    }
}

void StorageController::OnQuit() {
    GlobalStorageController::Storage().Flush();
    MonoSingleton::OnQuit();
}

void StorageController::Write() {
    // Cleared before the work starts, so that a SaveTogether taken by an event handler during the
    // write leads to another one.
    owed = owedToLevel = false;
    busy = true;
    // Clears busy even when a step throws; otherwise each later SaveAll would return early.
    const struct Release {
        bool& busy;
        ~Release() { busy = false; }
    } release{busy};
    savesData->Update();
    // Every unit puts its state into the save.
    Game()->RaiseEvent(GameEventArgs(GameEventType::SaveProgress));
    LocalStorage& storage = GlobalStorageController::Storage();
    // Has to come before SaveUserProgress: it compares with the bytes stored so far, and the new
    // sync value must get into this save.
    if (HasPlayedBetween(*storage.BytesOf(savesData), engine::ToMessagePack(*savesData))) Progress()->UpdateSyncValue();
    storage.SaveUserProgress(savesData);
    if (uploadSave && !staying.Any()) GameServer::Instance().UploadSave(savesData);
}

int64_t StorageController::GetLastSessionTime() const { return Progress()->saveTime; }
