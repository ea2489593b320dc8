/*
 * Declares the quests of a day, the model that moves from day to day, and the model of the opened
 * rooms. QuestDataModel holds only the current day, and its file name follows from the day's
 * number. Both models load in their constructors, so an interrupted save has to be finished before
 * they are made. RenovationHandler holds the two and resets them together.
 */
#pragma once
#include "data/older_game/local_data.h"

// The quests of the older game, day by day, and the rooms that it has opened.

struct QuestData {
    static void Describe(ClassInfo<QuestData>& c) {
        SAVED_AS(c, dayId, "dId");
        SAVED_AS(c, questId, "qId");
        SAVED_AS(c, isComplete, "isCmplt");
    }
    int dayId = 0, questId = 0;
    bool isComplete = false;
    // The day and the quest id together are the identity. The state is left out, so that an open
    // quest and its finished form match.
    bool IsSame(const QuestData& other) const { return dayId == other.dayId && questId == other.questId; }
};

struct QuestsDayData {
    static void Describe(ClassInfo<QuestsDayData>& c);
    int currentQuestDayId = 0;
    std::vector<QuestData> questsList;
    // The first and the second reward, both unclaimed when a day begins.
    std::array<bool, 2> IntermediateRewardIsClaimed{};
    bool CheckCompleted(int questId) const; // with a warning when the day has no such quest
    int GetCompletedCount() const;

private:
    // These two stand in for the array in JSON, where it is handled as raw text.
    engine::JsonValue Claimed() const;
    void SetClaimed(const engine::JsonValue& value);
};

// One quest as content tells it.
struct QuestConfig {
    int dayId = 0, questId = 0;
    std::string questImageName;
    int questStarCost = 0;
    std::string questDescription;
    int questScenarioId = 0;
};

class QuestDataModel : public AbstarctDataModel {
public:
    static constexpr const char* QUEST_DATA_FOLDER = "QuestData/";
    QuestDataModel();

    // The reference stays valid when another day begins, but then shows that day.
    const QuestsDayData& CurrentDay() const { return day; }
    int CurrentQuestDayId() const { return day.currentQuestDayId; }
    void OpenQuest(const QuestData& quest); // one of another day begins that day
    void CompleteQuest(int dayId, int questId);
    bool CheckComplete(int dayId, int questId) const;      // earlier days are over
    bool CheckQuestState(int questId) const;               // it is open, and not done
    std::vector<QuestData> GetCurrentQuestDayData() const; // those that are open
    // Also logs each quest that isn't complete, so it isn't meant for frequent calls.
    int GetCurrentCompletedQuestCount() const { return day.GetCompletedCount(); }
    int GetCompletedQuestsCountInFile(int dayId) const;
    // The same text that Write stores for the day.
    std::string GetQuestsJson() const { return engine::ToJson(day); }

    bool FirstIntermediateRewardIsClaimed() const { return day.IntermediateRewardIsClaimed[0]; }
    bool SecondIntermediateRewardIsClaimed() const { return day.IntermediateRewardIsClaimed[1]; }
    void ClaimIntermediateReward(int which);
    void Reset();

private:
    bool Write() override;
    void BeginDay(int dayId);
    // Day 3 gives "QuestData/QuestDay_3"; the ending .json is added when the path is made.
    static std::string FileOf(int dayId) { return QUEST_DATA_FOLDER + ("QuestDay_" + std::to_string(dayId)); }
    QuestsDayData day;
};

class BuildingDataModel : public AbstarctDataModel {
public:
    struct RoomData {
        static void Describe(ClassInfo<RoomData>& c) { SAVED_AS(c, roomId, "rId"); }
        int roomId = 0;
    };
    // Without a readable file the list is empty, so no room is available.
    BuildingDataModel() : rooms(LoadData<std::vector<RoomData>>("RoomData")) {}
    const std::vector<RoomData>& GetRoomData() const { return rooms; }
    bool RoomAvailable(int roomId) const { return std::ranges::find(rooms, roomId, &RoomData::roomId) != rooms.end(); }
    bool IsRoomOpen(int roomId) const { return RoomAvailable(roomId); }
    bool IsFurnitureActive(int roomId, int furnitureId) const { return false; }
    void OpenInactiveRoom(int roomId) { isDataUpdated |= !RoomAvailable(roomId); } // no room is added
    // Kept in memory alone: Write stores only the rooms, so the model isn't marked.
    void SetActiveRoom(int id) { activeRoomId = id; }
    int GetActiveRoom() const { return activeRoomId; }
    void Reset();

private:
    bool Write() override { return SaveRecord("RoomData", rooms); }
    std::vector<RoomData> rooms;
    int activeRoomId = 0;
};

struct RenovationHandler {
    // The order of these two is also the order in which SaveAll writes them, because each model
    // registers itself when it is made. As models can't be copied, neither can this struct.
    BuildingDataModel building;
    QuestDataModel quests;
    void Reset() {
        building.Reset();
        quests.Reset();
    }
};
