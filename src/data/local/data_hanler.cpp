/*
 * Holds the progress in the classic levels, looked up by room and then by level, and fills the
 * settings lists from their assets. The progress is one shared model that reads its file when it
 * is made. Whatever adds or hands out progress marks the model as changed, and InvokeSaveData then
 * has it written.
 */
#include "data/local/data_hanler.h"

// ---- Progress

constexpr const char* RoomsDataFile = "HORoomsData";

void HORoomData::Describe(ClassInfo<HORoomData>& c) {
    c.Field("roomId", &HORoomData::roomId).Key("rId", engine::Write::Always);
    FIELDS(c, hoData);
}

Shared<QZ::HO::HOProgress> HORoomData::GetProgress(int enterId) {
    for (const auto& progress : hoData)
        if (progress->id == enterId) return progress;
    // The entries are shared pointers, so one handed out stays valid when the list grows.
    return hoData.emplace_back(MakeShared<QZ::HO::HOProgress>(enterId));
}

HODataModel::HODataModel() : hoRoomsData(LoadData<std::vector<HORoomData>>(RoomsDataFile)) {}
void HODataModel::Write() const { LocalDataManager::SaveData(RoomsDataFile, engine::ToJson(hoRoomsData)); }

// The reference holds only until another room is added or Reset is called, as either can
// invalidate the vector's elements.
HORoomData& HODataModel::GetRoomData(int roomId) {
    const auto room = std::ranges::find(hoRoomsData, roomId, &HORoomData::roomId);
    if (room != hoRoomsData.end()) return *room;
    isDataUpdated = true;
    return hoRoomsData.emplace_back(HORoomData{roomId, {}});
}

Shared<QZ::HO::HOProgress> HODataModel::GetProgress(int roomId, int enterId) {
    // Marked even when the progress exists already, because changes made through the returned
    // pointer aren't noticed here.
    isDataUpdated = true;
    return GetRoomData(roomId).GetProgress(enterId);
}

void HODataModel::Reset() {
    hoRoomsData.clear();
    isDataUpdated = true;
}

HODataModel& DataHanler::HidenObject() {
    static HODataModel model;
    return model;
}

void DataHanler::InvokeSaveData() {
    // While saveToFile is off the mark stays set, so a later call with it on still writes the
    // changes.
    if (saveToFile) HidenObject().SaveData();
}

// ---- Settings

template <class Config, class Asset>
static void FillFromAssets(std::vector<Config>& configs, const std::vector<Ref<Asset>>& assets) {
    // A second call replaces the settings instead of doubling them.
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
