#include "story/actions/quest_actions.h"

#include "core/game/game_controller.h"
#include "economy/products/products_pack.h"
#include "story/quests/story_analytics.h"

void QuestCompletedAction::Start() {
    ScActionBase::Start();
    ForceFinish();
}

void QuestCompletedAction::Finish() {
    if (IsCompleted()) return;
    ScActionBase::Finish();
    Game()->QuestCompleted(parentQuest);
}

void QuestCompletedAction::ForceFinish() {
    if (const auto pack = parentQuest->GetRewardPack()) pack->Use();
    Finish();
}

void TrackQuestGetAction::Apply() {
    if (data) StoryAnalytics::QuestGet(*data);
}
