#pragma once
#include "engine/assets/asset.h"
#include "story/conditions/sc_condition_base.h"
#include "story/scenarios/sc_action_base.h"

enum class ActionPriority { Normal, High };
inline void Describe(EnumNames<ActionPriority>& names) {
    names.Add("Normal", ActionPriority::Normal).Add("High", ActionPriority::High);
}

// One stage of a scenario, as content has it. Weight, priority and conditions count where a character picks one.
struct ActionNode {
    static void Describe(ClassInfo<ActionNode>& c) { FIELDS(c, stageName, weight, isActive, priority, actions); }
    std::string stageName = "stage";
    int weight = 1;
    bool isActive = true;
    ActionPriority priority = ActionPriority::Normal;
    std::vector<Shared<ScBase>> actions; // and conditions
};

// A scenario; they lie in the bundle "settings".
class StageNode : public engine::Asset {
public:
    static void Describe(ClassInfo<StageNode>& c);
    std::vector<ActionNode> stages;
};

// Where a character goes to visit a building.
struct BuildingActionData {
    std::string name;
    Ref<SceneObject> navigationPoint;
    int directionToLook = 0;
};

// A stage while it plays: its actions one after the other, and those that aren't waited for beside them. It is over
// when all have completed. Any action may stop or skip it; one that fails is logged and counts as complete.
class ActionStage {
public:
    enum class StageType { Quest, Character };

    std::string name, xmlName;
    StageType owner = StageType::Quest;
    Shared<Quest> parentQuest;
    bool pauseCharacters = false; // they do nothing of their own will meanwhile
    std::vector<Shared<ScActionBase>> actionQueue;
    bool isRunning = false, isFinished = false;

    // False for a node that is switched off.
    bool ReadActions(const ActionNode& stage, const Shared<Quest>& parent, const std::string& stageName,
                     ActionPriorityWeight actionWeight);
    bool Start(); // false without actions
    void Update();
    // Running actions finish, the others never happen.
    bool Stop();
    // All of them happen at once. Whoever owns the stage then drops it.
    void ForceFinish();
    // The same for those before the first one of exactly that class; the stage goes on from there.
    void ForceFinishUpTo(const std::type_info& kind);
    void Reset();
    // A new stage over the same actions.
    Shared<ActionStage> Duplicate();
    static void PauseAllCharacters(bool pause);

    // ---- For characters who pick one
    std::vector<Shared<ScConditionBase>> conditions;
    int baseWeight = 0;
    int weight = 0; // 0 while a condition fails
    ActionPriority priority = ActionPriority::Normal;
    std::optional<BuildingActionData> bActionData;
    bool UpdateConditions();

private:
    bool HoldsCharacters() const { return pauseCharacters && owner == StageType::Quest; }
};
