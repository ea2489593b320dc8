#pragma once
#include "prelude.h"
#include "story/quests/quest_state.h"

// The story's parts: chapters of days of quests.
struct Quest;

struct Day {
    int id = 0; // its number in the chapter
    Ref<struct Chapter> parentChapter;
    std::vector<Shared<Quest>> quests;
};

struct Chapter : Watched {
    std::string id;
    int locationIndex = 0;
    std::vector<Shared<Day>> days;
    Shared<Day> currentDay;

    const Shared<Day>& GetCurrentDay() const { return currentDay; }
};

struct Quest {
    enum class QuestType { NONE, JOURNAL_DEFAULT, AUTO_QUEST_STORY, EVENT, DAILY_BONUS };

    std::string id;
    int saveId = 0;
    QuestState status = QuestState::Locked;
    QuestType questType = QuestType::NONE;
    bool eventsQuest = false; // of an event's pack
    std::weak_ptr<Day> parentDay;
    std::vector<std::string> questsOnFinish; // that become available
    int priceKeys = 0, priceStars = 0;

    // So far a quest has no scenario: only one that is completed by force ends.
    void Start(bool forceComplete, bool saveWhenComplete, bool skippedByCoins, bool isUnlockedByFriendies,
               QuestType type) {
        if (forceComplete) status = QuestState::Complete;
    }
    void OnQuestCompleted() {} // tells whoever waits for it
};

// Quests that one event brings along.
struct EventPack {
    std::string id;
    std::vector<Shared<Quest>> quests;
};
