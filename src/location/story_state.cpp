/*
 * Answers each question from the quest or action singleton, looking first whether it exists, so
 * that callers need no check of their own.
 */
#include "location/story_state.h"

#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"

namespace StoryState {

static Shared<Chapter> CurrentChapter() {
    return QuestSystem::HasInstance() ? QuestSystem::Instance()->GetCurrentChapter() : nullptr;
}

bool IsScenarioRunning() { return ActionManager::HasInstance() && ActionManager::Instance()->isRunning; }
bool IsCutSceneOpen() { return ActionManager::HasInstance() && ActionManager::Instance()->isCutSceneOpen; }

bool IsQuestCompleted(const std::string& id) {
    return QuestSystem::HasInstance() && QuestSystem::Instance()->IsQuestCompleted(id);
}

// A count of 0 open quests is believed only once the story is initialized, since before that it
// needn't mean that they are done.
bool IsTold() {
    const Ref<QuestSystem> story = QuestSystem::HasInstance() ? QuestSystem::Instance() : nullptr;
    return story && story->IsInitialized() && story->GetNotCompeledQuestCount() == 0;
}

std::string ChapterId() {
    const Shared<Chapter> chapter = CurrentChapter();
    return chapter ? chapter->id : std::string();
}

int LocationIndex() {
    const Shared<Chapter> chapter = CurrentChapter();
    // Without a chapter the index is 1, not 0.
    return chapter ? chapter->locationIndex : 1;
}

} // namespace StoryState
