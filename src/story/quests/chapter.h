#pragma once
#include "story/quests/quest.h"

// The story's parts: chapters of days of quests. All lists are in the order of the quests file.

// Quests that share one card of the journal, one after the other.
struct QuestGroup {
    std::string groupId;
    std::vector<Shared<Quest>> quests;

    // The first that is available or being built, or none.
    Shared<Quest> GetAvailableQuest() const;
    // The same, or one that is still locked and has a price.
    Shared<Quest> GetAvalailableAndLockedQuestDay() const;
    Shared<Quest> GetAvalailableEventsQuest() const;
    bool IsSingleQuestGroup() const { return quests.size() == 1; }
    int GetGuestsCount() const { return int(quests.size()); }
    int GetCompletedQuestsCount() const;
    bool GroupIsCompleted() const { return GetCompletedQuestsCount() == GetGuestsCount(); }
    // Asks by their save ids which of the quests to come open a room.
    void SetQuestOpeningHO(const std::function<bool(int)>& isQuestOpenNewHo);
};

// What a day and an event's pack have in common.
struct QuestList {
    std::vector<Shared<Quest>> quests;
    std::vector<Shared<QuestGroup>> questGroups;

    void AddQuest(const Shared<Quest>& quest);
    std::vector<Shared<Quest>> GetAvailableQuests() const; // also those being built
    std::vector<Shared<Quest>> GetCompletedQuests() const;
    std::vector<Shared<QuestGroup>> GetAvailableQuestGroups() const;
    std::vector<Shared<QuestGroup>> GetCompletedQuestGroups() const; // all others, also those still locked
    int GetTotalQuestsCount() const { return int(quests.size()); }
    int GetCompletedQuestsCount() const { return GetQuestsCount(&Quest::IsComplete); }
    int GetQuestsCount(const std::function<bool(const Quest&)>& counts) const;
    bool IsAllQuestsCompleted() const { return GetCompletedQuestsCount() == GetTotalQuestsCount(); }
    // Looks at the timers.
    void Update();
};

// A present on the day's progress bar.
struct ProgressReward {
    int sid = 0;
    int questNumber = 0; // of the day's quests that the player has completed
    std::string rewardId;
};

struct Day : QuestList {
    int id = 0; // its number in the chapter, from 1
    std::string title;
    std::string locationID; // the scene in which it plays
    Ref<struct Chapter> parentChapter;
    std::vector<ProgressReward> progressRewards;

    // With `isNeedSort`, groups whose first quest is available come first.
    std::vector<Shared<QuestGroup>> GetAvailableAndLockedQuestDayGroups(bool isNeedSort) const;
    int GetMinKeysAmountForAvailableQuests() const;
    // Starts the available quests that start by themselves.
    void RunZeroQuests();
    void TrackQuestGetOnDaySwitch() const;
};

struct Chapter : Watched {
    std::string id;
    int no = 0; // over all locations, from 1
    int locationIndex = 0;
    std::vector<Shared<Day>> days;
    int currentDayId = 0;

    Shared<Day> GetCurrentDay() const; // none without days
    int GetTotalDaysCount() const { return int(days.size()); }
    int GetDayNumberByQuestName(const std::string& questName) const; // 0 when it isn't here
};
