#pragma once
#include "story/conditions/condition_node.h"
#include "ui/windows/base_dialog.h"

// Conditions on where the player is, and on what stands there. A name that was left out fits only a scene without one.

struct SceneConditionNode : ConditionNode {
    std::string scene;
    static void Describe(ClassInfo<SceneConditionNode>& c);
    bool Answer() override;
};

// The player has just come from one to the other.
struct ActiveSceneChangedConditionNode : ConditionNode {
    std::string previousScene, currentScene;
    static void Describe(ClassInfo<ActiveSceneChangedConditionNode>& c);
    bool Answer() override;
};

// That scene is being loaded.
struct LoadingSceneConditionNode : ConditionNode {
    std::string loadingScene;
    bool inverse = false;
    static void Describe(ClassInfo<LoadingSceneConditionNode>& c);
    bool Answer() override;
};

// The location that the story has reached; the first without a save.
struct LocationConditionNode : ConditionNode {
    int locationIndex = 0;
    CompareType compareType = CompareType::GreaterOrEqual;
    static void Describe(ClassInfo<LocationConditionNode>& c);
    bool Answer() override;
};

// Its look can be chosen.
struct BuildingCompleteConditionNode : ConditionNode {
    std::string buildingName;
    static void Describe(ClassInfo<BuildingCompleteConditionNode>& c);
    bool Answer() override;
};

// A window is in one of these states.
struct DialogConditionNode : ConditionNode {
    std::string dialogId;
    std::vector<DialogState> dialogStates;
    static void Describe(ClassInfo<DialogConditionNode>& c);
    bool Answer() override;
};

// Each so many levels of this session, beginning before the first.
struct CompleteHOConditionNode : ConditionNode {
    int nNeedCount = 1;
    static void Describe(ClassInfo<CompleteHOConditionNode>& c);
    bool Answer() override;
};

// The player's group of an experiment; none given is "0".
struct AbGroupConditionNode : ConditionNode {
    std::string group;
    static void Describe(ClassInfo<AbGroupConditionNode>& c);
    bool Answer() override;
};
