/*
 * Answers questions about hidden-object rooms, match-3 progress, lives and loaded bundles. Each
 * Answer reads the current value from the save or a controller and, where a number is concerned,
 * hands it to Compare with the threshold from content. Nothing is cached here beyond the state
 * that ConditionNode keeps, so a change in the game shows after the next Update. Where a lookup is
 * checked for null, a missing object makes the condition fail.
 */
#include "story/conditions/level_conditions.h"

#include "core/game/game_controller.h"
#include "economy/lives/lives_controller.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_reward_controller.h"
#include "hidden_object/entry/unlock_ho_logic.h"
#include "match3/managers/type_manager.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

void AttemptConditionNode::Describe(ClassInfo<AttemptConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, attempt, compareType);
}
// The save's attempt is the value and the node's own field of the same name is the threshold.
// Swapping them would turn GreaterOrEqual round.
bool AttemptConditionNode::Answer() { return Compare(Save()->Progress()->attempt, compareType, attempt); }

void GlobalSuccessfulEnterenceCountConditionNode::Describe(ClassInfo<GlobalSuccessfulEnterenceCountConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, value, compareType);
}
bool GlobalSuccessfulEnterenceCountConditionNode::Answer() {
    return Compare(HOEnter().GlobalSuccessfulEnterenceCount(), compareType, value);
}

void HiddenObjectAvailableConditionNode::Describe(ClassInfo<HiddenObjectAvailableConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, unlockId);
}
bool HiddenObjectAvailableConditionNode::Answer() {
    // Before there is a save, or entry data in it, no room counts as played.
    if (!HasSave() || !Save()->Progress()->hoEnterData) return false;
    const auto& rooms = *Save()->Progress()->hoEnterData;
    // The id alone isn't enough: a room that is listed but not yet played doesn't count.
    return std::any_of(rooms.begin(), rooms.end(),
                       [&](auto& room) { return room->id == unlockId && room->IsHOPlayed(); });
}

void HiddenObjectUnlockedConditionNode::Describe(ClassInfo<HiddenObjectUnlockedConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, id);
}
bool HiddenObjectUnlockedConditionNode::Answer() { return HOEnter().UnlockHoLogic->IsHoUnlocked(id); }

void HiddenObjectSelectedConditionNode::Describe(ClassInfo<HiddenObjectSelectedConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, id);
}
bool HiddenObjectSelectedConditionNode::Answer() { return HasSave() && Save()->Progress()->selectedHO == id; }

bool IncreaseStreakConditionNode::Answer() {
    // The streak is compared with the index of the last reward: with 4 rewards it holds for
    // streaks 0 to 2 and fails at 3. The size is cast to int before 1 is taken off, so an empty
    // list gives -1 and not a huge unsigned number.
    return HOEnter().Streak() < int(HOEnter().RewardController->GetAllAvailableRewards().size()) - 1;
}

void Match3LevelConditionNode::Describe(ClassInfo<Match3LevelConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, level, compareType);
}
bool Match3LevelConditionNode::Answer() {
    // Only the manager of the Default type is asked, so levels counted by another type play no
    // part.
    const Ref<IMatch3Manager> levels = Game()->GetCurrentMatch3TypeByType(Match3Type::Default);
    return levels && Compare(levels->GetMatch3Level(), compareType, level);
}

void EnergyConditionNode::Describe(ClassInfo<EnergyConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, energy, compareType);
}
bool EnergyConditionNode::Answer() {
    const auto lives = LivesController::Instance()->GetLivesFromCollection<StandardLives>();
    // Missing lives are logged at every Answer, and the condition then fails.
    if (!lives) Log::Error("Lives is null");
    return lives && Compare(lives->LivesAmount(), compareType, energy);
}

void StandardLivesLimitCondition::Describe(ClassInfo<StandardLivesLimitCondition>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, limit, compareType);
}
bool StandardLivesLimitCondition::Answer() {
    const auto lives = LivesController::Instance()->GetLivesFromCollection<StandardLives>();
    // Compares the upper limit of the lives, where EnergyConditionNode compares the amount at
    // hand.
    return lives && Compare(lives->MaxLivesLimit(), compareType, limit);
}

void BundlesLoadedConditionNode::Describe(ClassInfo<BundlesLoadedConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, bundles);
}
bool BundlesLoadedConditionNode::Answer() {
    // An empty list holds at once, because all_of finds nothing that isn't loaded.
    return std::all_of(bundles.begin(), bundles.end(), [](const std::string& name) {
        return AssetBundlesLoader::Instance()->IsAssetBundleLoaded(name);
    });
}
