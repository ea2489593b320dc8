#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

namespace Assets::Scripts::Cutscene {

class ScActionBase {
public:
    virtual ~ScActionBase() = default;
    static void Describe(ClassInfo<ScActionBase>& c) {}
    // Brings about the action's end at once.
    virtual void ForceFinish() {}
};

class ScConditionBase {
public:
    virtual ~ScConditionBase() = default;
    static void Describe(ClassInfo<ScConditionBase>& c) {}
    virtual void Update() {}
    virtual bool GetState() const { return true; }
};

// One step of a scenario, as content has it.
struct ScenarioNode {
    std::string stageName;
    int weight = 0;
    bool isActive = true;
    std::vector<Shared<ScActionBase>> actions;
    std::vector<Shared<ScConditionBase>> conditions;

    static void Describe(ClassInfo<ScenarioNode>& c) { FIELDS(c, stageName, weight, isActive, actions, conditions); }
};
class StageNode : public engine::Asset {
public:
    std::vector<ScenarioNode> stages;

    static void Describe(ClassInfo<StageNode>& c) {
        c.Base<engine::Asset>();
        FIELDS(c, stages);
    }
};

// The same while it plays.
class ActionStage {
public:
    std::string name;
    int baseWeight = 0;
    std::vector<Shared<ScActionBase>> actionQueue;
    std::vector<Shared<ScConditionBase>> conditions;

    // False for a node that is switched off.
    bool ReadActions(const ScenarioNode& node) {
        actionQueue = node.actions;
        conditions = node.conditions;
        return node.isActive;
    }
};

} // namespace Assets::Scripts::Cutscene
