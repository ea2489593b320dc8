/*
 * Takes snapshots of the player's balances and stocks and passes them to the analytics handlers. A
 * quest's record is made by RecordOf and sent by QuestGet, so the two can happen at different
 * times; DayBegan gathers and sends in one go.
 */
#include "story/quests/story_analytics.h"

#include "economy/lives/lives_controller.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest.h"

// The balances are those of the moment of this call, so call it before anything that should not
// show in them. The quest is identified by its numeric save id, not by its text id.
DTOQuest StoryAnalytics::RecordOf(const Quest& quest) {
    auto record = AnalyticsUtils::Common<DTOQuest>();
    record.questId = quest.saveId;
    record.keysBalance = AnalyticsUtils::KeysBalance();
    record.starsBalance = AnalyticsUtils::StarsBalance();
    return record;
}

void StoryAnalytics::QuestGet(const DTOQuest& record) {
    AnalyticsController::Call(&IQuestAnalyticsHandler::QuestGet, record);
}

void StoryAnalytics::DayBegan() {
    const SavesData& save = *Save()->SavesData();
    const auto count = [&](const char* name) { return save.sb->GetValueByKey(name); };
    auto record = AnalyticsUtils::Common<DTOLevelUp>();
    record.coins = AnalyticsUtils::CoinsBalance();
    record.energy = save.progress->hearts;
    record.keysBalance = AnalyticsUtils::KeysBalance();
    record.starBalance = AnalyticsUtils::StarsBalance();
    record.magnet = save.GetBoosterCount(BoosterType::Magnet);
    record.radar = save.GetBoosterCount(BoosterType::Radar);
    record.maxCombo = save.GetBoosterCount(BoosterType::MaxCombo);
    record.stamp = save.GetBoosterCount(BoosterType::Stamp);
    record.clock = save.GetBoosterCount(BoosterType::Clock);
    record.flashlight = save.GetBoosterCount(BoosterType::FlashLight);
    const bool isEndless = LivesController::HasInstance() && LivesController::Instance()->IsInfiniteLives();
    // A pack is reported only while infinite lives aren't running: two packs held during infinite
    // lives still give false. Without a lives controller, lives count as limited.
    record.unlimitedEnergyPack = count("UnlimEnergyPack") > 0 && !isEndless;
    record.energy1 = count("EnergyDrink_1");
    record.energy2 = count("EnergyDrink_2");
    record.energy3 = count("EnergyDrink_3");
    record.pinkEnergy1 = count("PinkEnergyDrink_1");
    record.pinkEnergy2 = count("PinkEnergyDrink_2");
    record.pinkEnergy3 = count("PinkEnergyDrink_3");
    AnalyticsController::Call(&ILevelAnalyticsHandler::LevelUp, record);
}
