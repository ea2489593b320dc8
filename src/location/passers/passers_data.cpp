#include "location/passers/passers_data.h"

#include "story/quests/quest_system.h"

namespace Passers {

void MinMaxValue::Describe(ClassInfo<MinMaxValue>& c) {
    c.Field("min", &MinMaxValue::min);
    c.Field("max", &MinMaxValue::max);
}

void IdleActionData::Describe(ClassInfo<IdleActionData>& c) {
    c.Field("name", &IdleActionData::name);
    c.Field("weight", &IdleActionData::weight);
}

void SpawnData::Describe(ClassInfo<SpawnData>& c) {
    c.Field("name", &SpawnData::name);
    c.Field("weight", &SpawnData::weight);
}

void PassersData::Describe(ClassInfo<PassersData>& c) {
    c.Base<Asset>();
    c.Field("characterName", &PassersData::characterName);
    c.Field("weight", &PassersData::weight);
    c.Field("logicCollection", &PassersData::logicCollection);
    c.Field("spawnCollection", &PassersData::spawnCollection);
    c.Field("zoneOfPoints", &PassersData::zoneOfPoints);
    c.Field("delays", &PassersData::delays);
    c.Field("completedQuestId", &PassersData::completedQuestId);
}

bool PassersData::CheckQuestCompleteCondition() const {
    const Ref<Assets::Scripts::Quests::QuestSystem>& quests = Assets::Scripts::Quests::QuestSystem::Instance();
    return quests && (completedQuestId.empty() || quests->IsQuestCompleted(completedQuestId));
}

void PassersDataBase::Entry::Describe(ClassInfo<Entry>& c) { c.Field("passer", &Entry::passer); }

void PassersDataBase::Describe(ClassInfo<PassersDataBase>& c) {
    c.Base<Asset>();
    c.Field("data", &PassersDataBase::data);
    c.Field("delay", &PassersDataBase::delay);
}

Ref<PassersData> PassersDataBase::GetRandomPasserData(int& randIndex) {
    const Entry* entry = data.GetRandomWeightedItem(&randIndex);
    return entry ? entry->passer : nullptr;
}

} // namespace Passers
