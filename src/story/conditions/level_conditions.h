#pragma once
#include "story/conditions/condition_node.h"

// Conditions on levels, and on what it takes to play them.

// The number of the next hidden-object level: one more than were won.
struct AttemptConditionNode : ConditionNode {
    int attempt = 0;
    CompareType compareType = CompareType::GreaterOrEqual;
    static void Describe(ClassInfo<AttemptConditionNode>& c);
    bool Answer() override;
};

// The wins in all rooms.
struct GlobalSuccessfulEnterenceCountConditionNode : ConditionNode {
    int value = 0;
    CompareType compareType = CompareType::GreaterOrEqual;
    static void Describe(ClassInfo<GlobalSuccessfulEnterenceCountConditionNode>& c);
    bool Answer() override;
};

// The room has been played.
struct HiddenObjectAvailableConditionNode : ConditionNode {
    int unlockId = 0;
    static void Describe(ClassInfo<HiddenObjectAvailableConditionNode>& c);
    bool Answer() override;
};

// The room can be entered.
struct HiddenObjectUnlockedConditionNode : ConditionNode {
    int id = 0;
    static void Describe(ClassInfo<HiddenObjectUnlockedConditionNode>& c);
    bool Answer() override;
};

struct HiddenObjectSelectedConditionNode : ConditionNode {
    int id = 0;
    static void Describe(ClassInfo<HiddenObjectSelectedConditionNode>& c);
    bool Answer() override;
};

// There is a larger chest to be won.
struct IncreaseStreakConditionNode : ConditionNode {
    bool Answer() override;
};

struct Match3LevelConditionNode : ConditionNode {
    int level = 0;
    CompareType compareType = CompareType::GreaterOrEqual;
    static void Describe(ClassInfo<Match3LevelConditionNode>& c);
    bool Answer() override;
};

struct EnergyConditionNode : ConditionNode {
    int energy = 0;
    CompareType compareType = CompareType::GreaterOrEqual;
    static void Describe(ClassInfo<EnergyConditionNode>& c);
    bool Answer() override;
};

struct StandardLivesLimitCondition : ConditionNode {
    int limit = 0;
    CompareType compareType = CompareType::GreaterOrEqual;
    static void Describe(ClassInfo<StandardLivesLimitCondition>& c);
    bool Answer() override;
};

struct BundlesLoadedConditionNode : ConditionNode {
    std::vector<std::string> bundles;
    static void Describe(ClassInfo<BundlesLoadedConditionNode>& c);
    bool Answer() override;
};
