/*
 * Names the stored fields of the passer assets, tests a passer's quest condition and draws a
 * passer by weight.
 */
#include "location/passers/passers_data.h"

#include "story/quests/quest_system.h"

namespace Passers {

void IdleActionData::Describe(ClassInfo<IdleActionData>& c) { FIELDS(c, name, weight); }

void SpawnData::Describe(ClassInfo<SpawnData>& c) { FIELDS(c, name, weight); }

void PassersData::Describe(ClassInfo<PassersData>& c) {
    c.Base<Asset>();
    FIELDS(c, characterName, weight, logicCollection, spawnCollection, zoneOfPoints, delays, completedQuestId);
}

// An empty completedQuestId holds as soon as there is a quest system. Without one even that fails,
// and CanGetRandomAction with it.
bool PassersData::CheckQuestCompleteCondition() const {
    const Ref<Assets::Scripts::Quests::QuestSystem>& quests = Assets::Scripts::Quests::QuestSystem::Instance();
    return quests && (completedQuestId.empty() || quests->IsQuestCompleted(completedQuestId));
}

void PassersDataBase::Entry::Describe(ClassInfo<Entry>& c) { FIELDS(c, passer); }

void PassersDataBase::Describe(ClassInfo<PassersDataBase>& c) {
    c.Base<Asset>();
    FIELDS(c, data, delay);
}

Ref<PassersData> PassersDataBase::GetRandomPasserData(int& randIndex) {
    // Null when the draw yields nothing, but also when the drawn entry has no passer set.
    const Entry* entry = data.GetRandomWeightedItem(&randIndex);
    return entry ? entry->passer : nullptr;
}

} // namespace Passers
