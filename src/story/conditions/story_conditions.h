#pragma once
#include "story/conditions/condition_node.h"

// Conditions on how far the story is.

struct CompleteQuestConditionNode : ConditionNode {
    std::string questName;
    bool isComplete = false;
    static void Describe(ClassInfo<CompleteQuestConditionNode>& c);
    bool Answer() override;
};

// By the day in the save, so also before the story is read.
struct GlobalDayConditionNode : ConditionNode {
    int day = 0;
    CompareType compareType = CompareType::GreaterOrEqual;
    static void Describe(ClassInfo<GlobalDayConditionNode>& c);
    bool Answer() override;
};

struct ReachedGameDayConditionNode : ConditionNode {
    int day = 0;
    static void Describe(ClassInfo<ReachedGameDayConditionNode>& c);
    bool Answer() override;
};

// At least so many are still to be done.
struct QuestsAvailableConditionNode : ConditionNode {
    int questsCount = 0;
    static void Describe(ClassInfo<QuestsAvailableConditionNode>& c);
    bool Answer() override;
};

// Whether the day has nothing to do, or something.
struct HasAvailableQuestConditionNode : ConditionNode {
    bool mustHaveNoQuests = true;
    static void Describe(ClassInfo<HasAvailableQuestConditionNode>& c);
    bool Answer() override;
};

// The keys in hand: against those that the story still needs, or against a number.
struct KeysCountConditionNode : ConditionNode {
    int amountToHave = 0, amountToEarn = 0;
    bool useMaxToCompleteValue = false, useCompareToEarnValue = false;
    static void Describe(ClassInfo<KeysCountConditionNode>& c);
    bool Answer() override;
};

// The keys that all levels have paid.
struct KeysEarnedConditionNode : ConditionNode {
    int amountToEarn = 0;
    CompareType compareType = CompareType::GreaterOrEqual;
    static void Describe(ClassInfo<KeysEarnedConditionNode>& c);
    bool Answer() override;
};

// A building that isn't there stands in nobody's way.
struct BuildingInProgressConditionNode : ConditionNode {
    int targetBuildingId = 0;
    bool isBuildInProgress = false;
    static void Describe(ClassInfo<BuildingInProgressConditionNode>& c);
    bool Answer() override;
};
