/*
 * Opens the stall's levels once the quest "spring_2_stall" is complete, asking the quest system
 * afresh at each call and keeping no state.
 */
#include "match3/levels/stall_entrance.h"

#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "match3/levels/level_load_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest.h"
#include "story/quests/quest_system.h"

void StallEntrance::Describe(ClassInfo<StallEntrance>& c) {
    c.Base<Component>();
    METHODS(c, Enter);
}

bool StallEntrance::IsOpen() {
    const auto quest = QuestSystem::Instance()->GetQuestByName("spring_2_stall");
    return quest && quest->status == QuestState::Complete;
}

bool StallEntrance::HasLevel() {
    // The limit itself still passes: with a limit of 50, level 50 counts and 51 doesn't.
    return IsOpen() && Save()->Progress()->match3Level <= ResourceManager::GetGameSettings()->playableLevelsLimit;
}

void StallEntrance::Enter() {
    if (IsOpen()) LevelLoadController::OpenStall();
}
