/*
 * Declares the conditions that stages can set, as plain structs over ScConditionBase. Each holds
 * what the data asks for, registers it in Describe and overrides Answer to test it against the
 * running game. The defaults matter, since a field that the data leaves out keeps its own.
 */
#pragma once
#include "data/time/date_time_utils.h"
#include "story/conditions/sc_condition_base.h"

// The conditions of stages.

// How many minutes the player was away, both ends included.
struct ConditionAbsenceTimeAction : ScConditionBase {
    // In whole minutes. Left at 0, the upper limit shuts out each longer absence, so a condition
    // with just a lower limit needs a large maximum too.
    int minAbsenceTime = 0, maxAbsenceTime = 0;
    static void Describe(ClassInfo<ConditionAbsenceTimeAction>& c);
    bool Answer() override;
};

struct ConditionTimeOfDayAction : ScConditionBase {
    TimeOfDay timeOfDay = TimeOfDay::Day;
    static void Describe(ClassInfo<ConditionTimeOfDayAction>& c);
    bool Answer() override;
};

// In any year, by the device's date and with both ends: 1230 to 102 are four days.
struct ConditionDatesAction : ScConditionBase {
    // Written as month times 100 plus day, so 1 January is 101. With both left at 0 no date fits.
    int first = 0, last = 0;
    static void Describe(ClassInfo<ConditionDatesAction>& c);
    bool Answer() override;
};

// Its look can be chosen.
struct ConditionBuildingCompliteAction : ScConditionBase {
    std::string buildingName;
    static void Describe(ClassInfo<ConditionBuildingCompliteAction>& c);
    bool Answer() override;
};

struct ConditionBuildingCurrentSkinAction : ScConditionBase {
    // Both are needed: the first finds the building, the second is the skin it must be wearing.
    std::string buildingName, buildingCurrentSkin;
    static void Describe(ClassInfo<ConditionBuildingCurrentSkinAction>& c);
    bool Answer() override;
};

struct ConditionCompleteQuestAction : ScConditionBase {
    std::string questName;
    // The wanted result, not a state: false asks for a quest that exists and isn't complete.
    bool isComplete = false;
    static void Describe(ClassInfo<ConditionCompleteQuestAction>& c);
    bool Answer() override;
};

// The quest can be started now.
struct ConditionNextQuestAction : ScConditionBase {
    std::string nextQuestName;
    static void Describe(ClassInfo<ConditionNextQuestAction>& c);
    bool Answer() override;
};

struct ConditionCurrentChapterAction : ScConditionBase {
    // Holds a chapter's id.
    std::string chapterName;
    static void Describe(ClassInfo<ConditionCurrentChapterAction>& c);
    bool Answer() override;
};

struct ConditionMinQuestsProgressAction : ScConditionBase {
    // A point in the story, location before day; the condition holds from there on.
    int locationIndex = 0, dayNo = 0;
    static void Describe(ClassInfo<ConditionMinQuestsProgressAction>& c);
    bool Answer() override;
};

struct ConditionWinningStreakAction : ScConditionBase {
    // The lowest streak that holds; a longer one holds too.
    int minValue = 0;
    static void Describe(ClassInfo<ConditionWinningStreakAction>& c);
    bool Answer() override;
};

struct ConditionLosingStreakAction : ScConditionBase {
    int minValue = 0;
    static void Describe(ClassInfo<ConditionLosingStreakAction>& c);
    bool Answer() override;
};

// How `levelCount` stands to the player's level; Greater also holds when they are equal.
struct ConditionMatch3LevelAction : ScConditionBase {
    // Inside this struct the name means these three values, not the CompareType of the condition
    // nodes, which also has GreaterOrEqual.
    enum class CompareType { Greater, Equal, Less };
    friend void Describe(EnumNames<CompareType>& names);
    int levelCount = 0;
    CompareType compareType = CompareType::Greater;
    static void Describe(ClassInfo<ConditionMatch3LevelAction>& c);
    bool Answer() override;
};

struct ConditionBuddyEventStreak : ScConditionBase {
    bool useLastStreak = false;
    // Just one of the two is used, as `useLastStreak` decides, and it must be met exactly.
    int streakTarget = 0, lastStreakTarget = 0;
    static void Describe(ClassInfo<ConditionBuddyEventStreak>& c);
    // Reports success without looking at the element, so this call leaves the three fields as they
    // are.
    bool ReadXml(const engine::XmlElement&) override { return true; }
    bool Answer() override;
};
