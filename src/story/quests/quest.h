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
    std::string id;
    int saveId = 0;
    QuestState status = QuestState::Locked;
    std::weak_ptr<Day> parentDay;
    std::vector<std::string> questsOnFinish; // that become available
    int priceKeys = 0, priceStars = 0;
};
