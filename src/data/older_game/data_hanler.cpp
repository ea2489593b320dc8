/*
 * Owns the single set of models of the older game, builds it at the first call of Data() and drops
 * it in Forget. Saving goes through InvokeSaveData, which a scenario can hold back by way of
 * saveToFile. ClearProgress drops the models and then deletes their files and preferences, so the
 * next Data() starts from what is left. The setting holders at the end copy configurations out of
 * assets and don't depend on the models.
 */
#include "data/older_game/data_hanler.h"

#include "engine/files/files.h"
#include "engine/files/preferences.h"

static std::optional<DataHanler::Models> olderGame;

DataHanler::Models& DataHanler::Data() {
    if (!olderGame) {
        // Comes before emplace, because building the models reads their files. The optional counts
        // as empty until emplace returns, so a model's constructor must not call Data().
        LocalDataManager::FinishSave();
        olderGame.emplace();
    }
    return *olderGame;
}
bool DataHanler::IsOpen() { return bool(olderGame); }
// Destroys the models, so a reference taken from Data() before this must not be used afterwards.
void DataHanler::Forget() { olderGame.reset(); }

void DataHanler::InvokeSaveData() {
    // Testing olderGame here instead of calling Data() keeps a save from opening the older game.
    if (!saveToFile || !olderGame) return;
    AbstarctDataModel::SaveAll();
    OnLocalDataSaved.Raise();
}

void DataHanler::Reset() {
    Models& data = Data();
    data.common.Reset();
    data.tutorial.Reset();
    data.hidenObject.Reset();
    data.renovation.Reset();
    data.eventsData.Reset();
    data.collections.Reset();
    data.speedEventRepository.Reset();
    data.arTamagotchiDataModel.Reset();
}

void DataScenariosHandler::OnScenarioStopped() {
    IsScenarioActive.SetValue(false);
    DataHanler::saveToFile = true;
}
void DataScenariosHandler::OnScenarioDone() {
    // Goes first, since InvokeSaveData returns at once while saveToFile is false.
    OnScenarioStopped();
    DataHanler::InvokeSaveData();
}

void CachedData::DestroyBuildingAssets() {
    for (const auto& [name, object] : BuildingAssets)
        if (object) object->DestroyNow();
    // The entries would otherwise go on naming destroyed objects.
    BuildingAssets.clear();
}

void ProgressReset::ClearProgress() {
    // The models go before their files, so no old values stay in memory to be used or written
    // again.
    DataHanler::Forget();
    for (const char* name : {"GameValuesData", "LocalSocialData", "PlayerData", "HORoomsData", "LastReceivedStarLevel",
                             "RoomData", "CollectionsData", "GameSettings", "Data.DataPayerStatus.PayerStatusData",
                             "TutorialData", "Data.ARTamagotchiData", "SpeedEventEventMemory", "SavedTogether"})
        LocalDataManager::DeleteFile(name);
    const std::string days = engine::Files::DataFolder() + "/" + QuestDataModel::QUEST_DATA_FOLDER;
    // Folder and name are joined without a separator, so the slash has to come from
    // QUEST_DATA_FOLDER or from the listed name.
    for (const std::string& file : engine::Files::List(days)) engine::Files::Delete(days + file);
    for (const char* key : {"PlayerEnergy", "PlayerCurrentDay", "SpeedEventPlays_0", "SpeedEventPlays_1",
                            "SpeedEventPlays_2", "SpeedEventScenePlaysTry"})
        engine::Preferences::Delete(key);
}

// ---- Settings

template <class Config, class Asset>
static void FillFromAssets(std::vector<Config>& configs, const std::vector<Ref<Asset>>& assets) {
    // A second fill replaces the first instead of adding to it, and an empty list leaves no
    // configurations. Each asset is dereferenced below, so the list must not hold null ones.
    configs.clear();
    for (const Ref<Asset>& asset : assets) configs.push_back(asset->GetConfig());
}

void HOConfigurations::HOPredefinedConfigs::SetPredefinedItems(
    const std::vector<Ref<PredefinedItemPositionSO>>& assets) {
    FillFromAssets(predefinedConfigs, assets);
}

void HOConfigurations::HOLevelsConfigs::SetLevelsConfigs(const std::vector<Ref<HOLevelConfigSO>>& assets) {
    FillFromAssets(levelConfigs, assets);
}

void BoostersConfigs::SetHOBoosters(const std::vector<Ref<HOBoosterConfigSO>>& assets) {
    FillFromAssets(hoBoosters, assets);
}

void BoostersConfigs::SetPregameBoosters(const std::vector<Ref<HOBoosterConfigSO>>& assets) {
    FillFromAssets(pregameBoosters, assets);
}
