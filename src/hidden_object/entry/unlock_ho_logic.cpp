/*
 * Works out which rooms are open from the condition table, the quests and the stars earned. The
 * table is fetched at first use and kept, while quests and stars are read at each question, so an
 * answer can change from one call to the next.
 */
#include "hidden_object/entry/unlock_ho_logic.h"

#include "data/experiments/ab_helper.h"
#include "hidden_object/data/ho_configuration.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"

const GameConfiguration::HOConditionDataScriptableObject& UnlockHoLogic::Table() {
    if (!hoConditionSO)
        hoConditionSO =
            AbHelper::GetAbConfigByName<GameConfiguration::HOConditionDataScriptableObject>("ho_configs", "ho_unlock");
    return *hoConditionSO;
}

std::vector<Shared<HOEnterData>> UnlockHoLogic::GetUnlockedHOList(bool hideCompleted) {
    std::vector<Shared<HOEnterData>> rooms;
    for (const Info& info : Table().GetConfig().hoConditions)
        if (IsHoUnlocked(info.HOId)) rooms.push_back(hoSaveData->GetHOEnterData(info.HOId));
    if (hideCompleted) std::erase_if(rooms, [](const Shared<HOEnterData>& room) { return IsCompleted(*room); });
    return rooms;
}

bool UnlockHoLogic::IsHoUnlocked(int hoId) {
    // A room without a row is closed. The first room is recognised by the address of its row, so
    // the lookup must return a pointer into this same list and not to a copy.
    const Info* info = Table().GetConditionInfoById(hoId);
    if (!info) return false;
    return info == &Table().GetConfig().hoConditions.front() || IsUnlockedHOByQuest(*info) ||
           IsUnlockedHOByPreviousHO(*info);
}

bool UnlockHoLogic::IsUnlockedHOByQuest(const Info& info) {
    const Shared<Quest> quest = QuestSystem::Instance()->GetQuestBySaveId(info.OpenHoAfterQuestId);
    return quest && quest->status == QuestState::Complete;
}

bool UnlockHoLogic::IsUnlockedHOByPreviousHO(const Info& info) {
    // Walks back from room to room until one names itself as its previous or has no row. With 3
    // after 2, 2 after 1, and 1 naming itself, room 3 opens at 10 stars in both 2 and 1; 9 stars
    // in room 1 keep it closed.
    const Info* row = &info;
    // A chain that is longer than the table runs in a circle, and all its rooms are completed.
    for (size_t left = Table().GetConfig().hoConditions.size(); row && row->HOId != row->PreviousHOId && left; --left) {
        if (!IsCompleted(*Save()->Progress()->GetHOEnterData(row->PreviousHOId))) return false;
        row = Table().GetConditionInfoById(row->PreviousHOId);
    }
    return true;
}
