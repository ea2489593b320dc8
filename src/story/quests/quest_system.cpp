#include "story/quests/quest_system.h"

#include "persistence/story/quest_block.h"
#include "story/scenarios/action_manager.h"

namespace Assets::Scripts::Quests {

Shared<Chapter> QuestSystem::GetCurrentChapter() const {
    const auto found = chapters.find(currentChapterId);
    return found == chapters.end() ? nullptr : found->second;
}

Shared<Quest> QuestSystem::GetQuestByName(const std::string& id) const {
    const auto found = allQuests.find(id);
    return found == allQuests.end() ? nullptr : found->second;
}

bool QuestSystem::IsQuestCompleted(const std::string& id) const {
    const Shared<Quest> quest = GetQuestByName(id);
    return quest && quest->status == QuestState::Complete;
}

int QuestSystem::GetCurrentDayNumber() const {
    int number = 0;
    for (const auto& [id, chapter] : chapters) {
        if (id == currentChapterId) return number + (chapter->GetCurrentDay() ? chapter->GetCurrentDay()->id : 0);
        number += int(chapter->days.size());
    }
    return number;
}

void QuestSystem::Save() {
    const Shared<Chapter> chapter = GetCurrentChapter();
    if (!saveData || !chapter) return;
    saveData->currentChapter = currentChapterId;
    saveData->currentDay = chapter->GetCurrentDay() ? chapter->GetCurrentDay()->id : 0;
    saveData->locationIndex = chapter->locationIndex;
    saveData->currentGlobalDay = GetCurrentDayNumber();
    if (!saveData->subBlocks) {
        CreateIfMissing(saveData->subBlocks);
        saveData->subBlocks->push_back({QuestState::Complete, {}});
    }
    CreateIfMissing(saveData->dayProgressRewards);
    for (QuestSubBlock& subBlock : *saveData->subBlocks) {
        subBlock.quests = MakeShared<std::vector<int>>();
        for (const auto& [id, quest] : allQuests)
            if (quest->status == QuestState::Complete) subBlock.quests->push_back(quest->saveId);
    }
}

void QuestSystem::ApplyFixes() {
    if (Cutscene::ActionManager::HasInstance()) Cutscene::ActionManager::Instance()->ApplyFixes();
}

} // namespace Assets::Scripts::Quests
