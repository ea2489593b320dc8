/*
 * Answers yes-or-no questions about the present moment: which scenes are named by the loader,
 * which location the save has reached, and how buildings, windows, levels and the experiment group
 * stand. Describe registers a node's fields, and Answer compares them with values read afresh from
 * global controllers or the local save. The nodes store no result here, so asking twice can give
 * two answers.
 */
#include "story/conditions/scene_conditions.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "data/experiments/ab_controller.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "location/buildings/building.h"
#include "location/location_controller.h"
#include "persistence/local_storage.h"
#include "persistence/saves_data.h"
#include "persistence/story/quest_block.h"
#include "ui/windows/ui_main_controller.h"

void SceneConditionNode::Describe(ClassInfo<SceneConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, scene);
}
bool SceneConditionNode::Answer() { return SceneLoader::Instance()->CurrentSceneName() == scene; }

void ActiveSceneChangedConditionNode::Describe(ClassInfo<ActiveSceneChangedConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, previousScene, currentScene);
}
bool ActiveSceneChangedConditionNode::Answer() {
    const SceneLoader& scenes = *SceneLoader::Instance();
    // Both names must fit, so the direction counts: a node for "A" then "B" doesn't hold after
    // going from "B" to "A".
    return scenes.LastSceneName() == previousScene && scenes.CurrentSceneName() == currentScene;
}

void LoadingSceneConditionNode::Describe(ClassInfo<LoadingSceneConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, loadingScene, inverse);
}
bool LoadingSceneConditionNode::Answer() {
    // The `!=` flips the result when `inverse` is set: a matching name then gives false, and a
    // different name gives true.
    return (SceneLoader::Instance()->LoadingSceneName() == loadingScene) != inverse;
}

void LocationConditionNode::Describe(ClassInfo<LocationConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, locationIndex, compareType);
}
bool LocationConditionNode::Answer() {
    const Shared<SavesData>& save = GlobalStorageController::Storage().GetLocalSaves();
    // The saved index stands on the left. Without a save or its quest block, 1 takes its place, so
    // with GreaterOrEqual a node asking for 1 holds and one asking for 2 doesn't.
    return Compare(save && save->qb ? save->qb->locationIndex : 1, compareType, locationIndex);
}

void BuildingCompleteConditionNode::Describe(ClassInfo<BuildingCompleteConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, buildingName);
}
bool BuildingCompleteConditionNode::Answer() {
    const auto building = Game()->Locations()->GetBuildingByName(buildingName);
    return building && building->CurrentState() == Building::State::Customizeable;
}

void DialogConditionNode::Describe(ClassInfo<DialogConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, dialogId, dialogStates);
}
// A window that was never opened is closed; it needn't be made for that.
bool DialogConditionNode::Answer() {
    const DialogState state =
        Windows()->HasWindow(dialogId) ? Windows()->GetWindow(dialogId)->State() : DialogState::Closed;
    // The count turns into a bool, so one match is enough and an empty list never holds.
    return std::ranges::count(dialogStates, state);
}

void CompleteHOConditionNode::Describe(ClassInfo<CompleteHOConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, nNeedCount);
}
bool CompleteHOConditionNode::Answer() {
    if (!GameController::HasInstance() || !Game()->HOEnterController()) return false;
    const int count = HOEnter().CompleteCount;
    // With 3 this holds at counts 0, 3, 6 and so on. Zero has its own branch, because a remainder
    // by zero is undefined; it holds just while the count is 0.
    return nNeedCount == 0 ? count == 0 : count % nNeedCount == 0;
}

void AbGroupConditionNode::Describe(ClassInfo<AbGroupConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, group);
}
bool AbGroupConditionNode::Answer() {
    if (!GameController::HasInstance()) return false;
    const std::string own = Game()->AbController()->ABGroup.Group;
    // An empty `group` fits both an empty own group and "0".
    return own == group || (group.empty() && own == "0");
}
