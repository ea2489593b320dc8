#pragma once
#include "persistence/saved_list.h"
#include "story/quests/quest_state.h"

// The quests in one state, by their save ids.
struct QuestSubBlock {
    QuestState state = QuestState::Locked;
    SavedList<int> quests;

    static void Describe(ClassInfo<QuestSubBlock>& c) {
        c.Field("State", &QuestSubBlock::state).Key("s");
        c.Field("Quests", &QuestSubBlock::quests).Key("q");
    }
};

// How far the story is.
struct QuestBlock {
    std::string currentChapter;
    int locationIndex = 0;
    int currentDay = 0; // in the chapter
    SavedList<QuestSubBlock> subBlocks;
    SavedList<int> dayProgressRewards; // collected ones, by their save ids
    int currentGlobalDay = 0;          // over all chapters
    int lastCompletedQuest = 0;
    bool isLastQuestDayOpen = false; // the day's last quest was opened early, with stars

    QuestSubBlock* FindSubBlock(QuestState state) const { return FindItem(subBlocks, &QuestSubBlock::state, state); }
    bool IsQuestSaved(int saveId, QuestState state) const {
        const QuestSubBlock* subBlock = FindSubBlock(state);
        return subBlock && Contains(subBlock->quests, saveId);
    }

    static void Describe(ClassInfo<QuestBlock>& c) {
        c.Field("CurrentChapter", &QuestBlock::currentChapter).Key("c");
        c.Field("LocationIndex", &QuestBlock::locationIndex).Key("i");
        c.Field("CurrentDay", &QuestBlock::currentDay).Key("d");
        c.Field("SubBlocks", &QuestBlock::subBlocks).Key("s");
        c.Field("DayProgressRewards", &QuestBlock::dayProgressRewards).Key("p");
        c.Field("CurrentGlobalDay", &QuestBlock::currentGlobalDay).Key("dg");
        c.Field("LastCompletedQuest", &QuestBlock::lastCompletedQuest).Key("lcq");
        c.Field("IsLastQuestDayOpen", &QuestBlock::isLastQuestDayOpen).Key("lqdo");
    }
};
