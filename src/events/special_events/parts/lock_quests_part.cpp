/*
 * Remembers which quest was the last one when the event started, and locks quests by comparing
 * their place in the quest table with it. The data belongs to the event's record, so Keep has to
 * have read it before StartEvent fills it.
 */
#include "events/special_events/parts/lock_quests_part.h"

#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "events/special_events/event_record.h"
#include "story/quests/quest_system.h"

using Assets::Scripts::Quests::QuestSystem;

void LockQuestsPart::Keep(EventRecord& record) {
    if (record.Reads()) saveData = record.OfPart<LockQuestPartSaveData>(SAVE_PART_ID);
}

void LockQuestsPart::StartEvent() {
    saveData->lastQuestId = ResourceManager::GetGameSettings()->maxQuestId;
    saveData->maxKeysLimit = QuestSystem::Instance()->GetNotCompeledQuestKeysCount();
}

bool LockQuestsPart::CanLockQuests(const std::string& questId) const {
    const auto& quests = QuestSystem::Instance()->allQuests;
    const auto quest = quests.find(questId);
    if (quest == quests.end() || !saveData || saveData->lastQuestId.empty() || !EventItem->IsAvailable()) return false;
    const auto last = quests.find(saveData->lastQuestId);
    // With the remembered quest at place 4, the one at 5 is later and locked, while 4 itself
    // depends on its keys alone. If the remembered quest has left the table, every known quest
    // counts as later.
    const bool isLater = last == quests.end() || last - quests.begin() < quest - quests.begin();
    return isLater || Game()->GetKeys() < quest->second->priceKeys;
}
