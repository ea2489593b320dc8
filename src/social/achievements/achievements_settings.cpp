/*
 * Describes the achievements' fields for the settings and decides which achievements hold already,
 * judged by the saved state and not by an event. Kinds without an IsAutoComplete of their own,
 * such as LevelsCompletedInRowAchievement, keep the base's answer, false.
 */
#include "social/achievements/achievements_settings.h"

#include "core/game/game_controller.h"
#include "economy/resources/game_resources_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"

void AchievementNode::Describe(ClassInfo<AchievementNode>& c) {
    c.Base<Node>();
    FIELDS(c, googlePlayId, gameCenterId);
}
void LevelCompletedAchievement::Describe(ClassInfo<LevelCompletedAchievement>& c) {
    c.Base<AchievementNode>();
    FIELDS(c, level);
}
void LevelsCompletedInRowAchievement::Describe(ClassInfo<LevelsCompletedInRowAchievement>& c) {
    c.Base<AchievementNode>();
    FIELDS(c, amount);
}
void LocationCompletedAchievement::Describe(ClassInfo<LocationCompletedAchievement>& c) {
    c.Base<AchievementNode>();
    FIELDS(c, locationIndex);
}
void BoosterUnlockedAchievement::Describe(ClassInfo<BoosterUnlockedAchievement>& c) {
    c.Base<AchievementNode>();
    FIELDS(c, boosterType);
}
void AchievementsSettings::Describe(ClassInfo<AchievementsSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, googlePlayLeaderboardId, gameCenterLeaderboardId, nodes);
}

// Reaching the number is enough: for level 10, a match3Level of 10 already counts.
bool LevelCompletedAchievement::IsAutoComplete() const { return Save()->Progress()->match3Level >= level; }
bool LocationCompletedAchievement::IsAutoComplete() const {
    const auto& story = QuestSystem::Instance();
    const auto chapter = story ? story->GetCurrentChapter() : nullptr;
    // The current chapter isn't finished yet, hence the strict comparison: in chapter 3, location
    // 2 is complete and 3 is not. Without a story or chapter nothing is.
    return chapter && locationIndex < chapter->locationIndex;
}
bool BoosterUnlockedAchievement::IsAutoComplete() const {
    return !Game()->GameResources()->IsBoosterLocked(boosterType);
}
