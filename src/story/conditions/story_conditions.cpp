/*
 * Answers how far the player has come, from three sources: the quest system for quests and days,
 * the save for the global day and earned keys, and the game controller for keys in hand and
 * buildings. Several nodes go through LoadedStory, which lets them be asked before the story is
 * read and answer false until then. What a node answers when its source is absent differs, so look
 * at each Answer before relying on it.
 */
#include "story/conditions/story_conditions.h"

#include "core/game/game_controller.h"
#include "location/location_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "story/quests/quest_system.h"

// None until the story was read.
static const QuestSystem* LoadedStory() {
    // HasInstance is asked first, so that Instance() isn't called without one. The caller borrows
    // the pointer and doesn't own it.
    return QuestSystem::HasInstance() && QuestSystem::Instance()->IsInitialized() ? QuestSystem::Instance().Get()
                                                                                  : nullptr;
}

void CompleteQuestConditionNode::Describe(ClassInfo<CompleteQuestConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, questName, isComplete);
}
bool CompleteQuestConditionNode::Answer() {
    const Shared<Quest> quest = LoadedStory() ? LoadedStory()->GetQuestByName(questName) : nullptr;
    // False for either value of `isComplete` while the story is unread or the quest unknown.
    return quest && (quest->status == QuestState::Complete) == isComplete;
}

void GlobalDayConditionNode::Describe(ClassInfo<GlobalDayConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, day, compareType);
}
bool GlobalDayConditionNode::Answer() {
    // Without a save or its quest block the answer is false for each compareType, Less included.
    return HasSave() && Save()->QuestBlock() && Compare(Save()->QuestBlock()->currentGlobalDay, compareType, day);
}

void ReachedGameDayConditionNode::Describe(ClassInfo<ReachedGameDayConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, day);
}
bool ReachedGameDayConditionNode::Answer() { return LoadedStory() && LoadedStory()->GetCurrentDayNumber() >= day; }

void QuestsAvailableConditionNode::Describe(ClassInfo<QuestsAvailableConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, questsCount);
}
bool QuestsAvailableConditionNode::Answer() {
    return QuestSystem::Instance()->GetNotCompeledQuestCount() >= questsCount;
}

void HasAvailableQuestConditionNode::Describe(ClassInfo<HasAvailableQuestConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, mustHaveNoQuests);
}
bool HasAvailableQuestConditionNode::Answer() {
    const Shared<Chapter> chapter = LoadedStory() ? LoadedStory()->GetCurrentChapter() : nullptr;
    // Having no chapter answers false both ways. Otherwise true asks for an empty list of groups,
    // and false for at least one group.
    return chapter && chapter->GetCurrentDay()->GetAvailableQuestGroups().empty() == mustHaveNoQuests;
}

void KeysCountConditionNode::Describe(ClassInfo<KeysCountConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, amountToHave, amountToEarn, useMaxToCompleteValue, useCompareToEarnValue);
}
bool KeysCountConditionNode::Answer() {
    const int keys = Game()->GetKeys();
    // `amountToHave` counts just here, when neither flag is set.
    if (!useCompareToEarnValue && !useMaxToCompleteValue) return keys >= amountToHave;
    const int need = QuestSystem::Instance()->GetNotCompeledQuestKeysCount();
    // If both flags are set, the comparison with `amountToEarn` wins. With 10 keys needed and 4 in
    // hand, 6 are missing, so an `amountToEarn` of 5 holds and 7 doesn't; the other branch waits
    // until all 10 are there.
    return useCompareToEarnValue ? need - keys >= amountToEarn : keys >= need;
}

void KeysEarnedConditionNode::Describe(ClassInfo<KeysEarnedConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, amountToEarn, compareType);
}
bool KeysEarnedConditionNode::Answer() {
    // Without a save the node answers with GetState() instead of a plain false.
    return HasSave() ? Compare(Save()->Progress()->GetTotalEarnedKeys(), compareType, amountToEarn) : GetState();
}

void BuildingInProgressConditionNode::Describe(ClassInfo<BuildingInProgressConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, targetBuildingId, isBuildInProgress);
}
bool BuildingInProgressConditionNode::Answer() {
    const Shared<Building> building = Game()->Locations()->GetBuildingBySaveID(targetBuildingId);
    // A missing building gives true even when `isBuildInProgress` is true.
    return !building || building->buildInProgress == isBuildInProgress;
}
