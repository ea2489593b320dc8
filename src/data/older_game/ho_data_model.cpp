/*
 * Keeps the progress in the classic levels as rooms that each hold a list of shared progress
 * records, and stores it with the last star in two small JSON files. Lookups through FindRoom add
 * nothing, while GetRoomData and GetProgress create what is missing. The model's methods that
 * change stored data mark it with SetDataUpdated, and the base class writes it later. The active
 * room and level live apart, in the temporary data behind DataHanler. UpdateProgress depends on
 * them, so SetActiveHORoom or OpenRoom has to come first.
 */
#include "data/older_game/ho_data_model.h"

#include "data/older_game/data_hanler.h"
#include "hidden_object/classic/config_loader.h"

using QZ::HO::HOProgress;

static HOTempData& Active() { return DataHanler::Data().hoTempData; }

// ---- A room

void HORoomData::Describe(ClassInfo<HORoomData>& c) {
    SAVED_AS(c, roomId, "rId");
    FIELDS(c, hoData);
}

Shared<HOProgress> HORoomData::GetProgress(int enterId) {
    for (const auto& progress : hoData)
        if (progress->id == enterId) return progress;
    return hoData.emplace_back(MakeShared<HOProgress>(enterId));
}

void HORoomData::SetProgress(const Shared<HOProgress>& progress) {
    for (auto& each : hoData)
        if (each->id == progress->id) {
            // The record itself is exchanged, not its contents, so a pointer handed out earlier no
            // longer leads to what the room holds.
            each = progress;
            return;
        }
    hoData.push_back(progress);
}

bool HORoomData::Contains(int levelId) const {
    return std::ranges::any_of(hoData, [levelId](const auto& each) { return each->id == levelId; });
}

std::vector<Shared<HOProgress>> HORoomData::GetDiff(const HORoomData& saved) const {
    std::vector<Shared<HOProgress>> differing = hoData;
    std::erase_if(differing, [&saved](const auto& mine) {
        return std::ranges::any_of(saved.hoData, [&mine](const auto& its) {
            // Two records count as equal when their JSON is the same, so a difference that isn't
            // written out goes unnoticed.
            return its->id == mine->id && engine::ToJson(*its) == engine::ToJson(*mine);
        });
    });
    return differing;
}

// ---- All of them

HODataModel::HODataModel()
    : hoRoomsData(LoadData<std::vector<HORoomData>>("HORoomsData")),
      lastReceivedStarLevel(LoadData<::LastReceivedStarLevel>("LastReceivedStarLevel")) {}

bool HODataModel::Write() {
    // When the first record fails the second isn't tried. The model then stays marked, and both
    // are written again at the next save.
    return SaveRecord("HORoomsData", hoRoomsData) && SaveRecord("LastReceivedStarLevel", lastReceivedStarLevel);
}

const HORoomData* HODataModel::FindRoom(int roomId) const {
    const auto room = std::ranges::find(hoRoomsData, roomId, &HORoomData::roomId);
    return room == hoRoomsData.end() ? nullptr : &*room;
}

HORoomData& HODataModel::GetRoomData(int roomId) {
    // The cast is legal because this method isn't const, so the rooms aren't either. The reference
    // holds only until another room is added, since the vector may move its elements.
    if (const HORoomData* room = FindRoom(roomId)) return const_cast<HORoomData&>(*room);
    SetDataUpdated();
    return hoRoomsData.emplace_back(HORoomData{roomId, {}});
}

Shared<HOProgress> HODataModel::GetProgress(int roomId, int enterId) {
    // Marked even if the caller only reads: he gets a shared record, and what he changes in it
    // later can't be seen from here.
    SetDataUpdated();
    return GetRoomData(roomId).GetProgress(enterId);
}

bool HODataModel::IsSceneOpen(int roomId, int sceneId) const {
    const HORoomData* room = FindRoom(roomId);
    return room && std::ranges::any_of(room->hoData,
                                       [sceneId](const auto& each) { return each->id == sceneId && each->isOpened; });
}

std::vector<int> HODataModel::GetOpenedGeneralLevels() const {
    std::vector<int> levels;
    if (const HORoomData* room = FindRoom(1))
        for (const auto& each : room->hoData)
            if (each->isOpened) levels.push_back(each->id);
    return levels;
}

void HODataModel::UpdateProgress(const Shared<HOProgress>& progress) {
    GetRoomData(Active().activeRoomId).SetProgress(progress);
    SetDataUpdated();
}

void HODataModel::SetActiveHORoom(int roomId, int enterId) {
    Active().activeRoomId = roomId;
    Active().activeEnterId = enterId;
}

void HODataModel::OpenRoom(int roomId, int enterId) {
    SetActiveHORoom(roomId, enterId);
    GetProgress(roomId, enterId)->isOpened = true;
}

void HODataModel::SetLastReceivedStarLevel(int roomId, int levelId) {
    // The fields stand in the other order than the parameters: level first, then room.
    lastReceivedStarLevel = {levelId, roomId};
    SetDataUpdated();
}

void HODataModel::SetHOStarsCheat(int levelId, int stars) {
    // Kept within 0 to 9, so 12 becomes 9 and -4 becomes 0.
    GetProgress(1, levelId)->currentStars = std::clamp(stars, 0, 9);
}
void HODataModel::SetAttemptCount(int levelId, int attempt) { GetProgress(1, levelId)->currentLevelAttempt = attempt; }

std::vector<HORoomData> HODataModel::GetMergeDiff(const std::string& savedRooms) const {
    std::vector<HORoomData> saved, differing;
    // An empty text leaves no saved rooms, so all rooms here count as differing.
    if (!savedRooms.empty()) engine::FromJson(savedRooms, saved);
    for (const HORoomData& room : hoRoomsData) {
        const auto its = std::ranges::find(saved, room.roomId, &HORoomData::roomId);
        if (its == saved.end())
            differing.push_back(room);
        else if (auto levels = room.GetDiff(*its); !levels.empty())
            differing.push_back({room.roomId, std::move(levels)});
    }
    return differing;
}

void HODataModel::Reset() {
    hoRoomsData.clear();
    lastReceivedStarLevel = {};
    SetDataUpdated();
}

// ---- The running level

void HOTempData::ResetBoosterUsing() {
    Consumption.Reset();
    isDepositor = DataHanler::Data().common.IsPlayerPayer();
    collectionName = "None";
}

std::string HOSceneName::GetName(int sceneId, int levelId) {
    // The configuration is asked for by level first and scene second, the reverse of this method's
    // parameters.
    return HOConfigLoader::LoadLevelConfiguration(levelId, sceneId, true)->levelName;
}
std::string HOSceneName::GetCurrentSceneName() { return GetName(Active().activeRoomId, Active().activeEnterId); }
