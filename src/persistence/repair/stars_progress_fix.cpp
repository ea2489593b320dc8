/*
 * Rebuilds the player's star balance from what the save shows as done, instead of correcting the
 * old number. When the fix is due, Fix looks up the progress table for the current global day,
 * CountStars writes each scene's stars and sets the new balance, and CompensateBoosterClock then
 * trades clocks for coins. The two counting functions work just on what they are given, so they
 * can be used apart from the fix.
 */
#include "persistence/repair/stars_progress_fix.h"

#include "core/logs/debug_log.h"
#include "core/settings/game_settings.h"
#include "data/experiments/ab_helper.h"
#include "location/buildings/buildings_xml_reader.h"
#include "persistence/progress/progress_data.h"
#include "persistence/repair/one_time_fix.h"
#include "persistence/storage_controller.h"
#include "story/quests/quests_xml_reader.h"

namespace {

constexpr OneTimeFix starsFix{"ISP26", 131, 141};
constexpr int coinsPerClock = 1000;

} // namespace

void StarsProgressFix::Fix() {
    DebugLog("Try recount stars v26");
    if (starsFix.IsDue(ResourceManager::GetGameSettings()->isStarProgressCountAvailablev26)) {
        const auto progress = AbHelper::GetAbConfigByName<PlayerProgressSO>("ho_configs", "PlayerHOStarsProgress");
        // A day that nobody foresaw leaves the player's stars as they are.
        if (const auto* day =
                progress ? progress->GetGameDayProgress(Save()->SavesData()->qb->currentGlobalDay) : nullptr)
            CountStars(*day);
        // Clocks are exchanged even when no table fits the day and the stars stay untouched.
        CompensateBoosterClock();
    }
    starsFix.Done();
}

void StarsProgressFix::CountStars(const PlayerProgressSO::GameDayProgress& day) {
    int stars = 0;
    for (const PlayerProgressSO::HOProgress& scene : day.hoProgresses) {
        // Replaces what the scene had earned and doesn't add to it, so nothing of the old count
        // lingers.
        Save()->Progress()->GetHOEnterData(scene.hoId)->starsEarned = scene.starProgress;
        stars += scene.starProgress;
    }
    const int renovations = GetRennovationStars(*GardenBlock(), BuildingsXMLReader::ReadConfig("buildings"));
    const int days = GetDayUnlockStars(*Save()->SavesData()->qb, QuestsXMLReader::ReadXml("quests").chapters);
    DebugLog("progress stars = " + std::to_string(stars) + " | rennovation stars = " + std::to_string(renovations) +
             " | day unlock stars = " + std::to_string(days));
    // Held at 0 when days have cost more than the rest adds up to: 40 from scenes and 15 from
    // renovations against 60 spent would give -5.
    Save()->Progress()->SetStars(std::max(0, stars + renovations - days));
}

int StarsProgressFix::GetRennovationStars(const LocationBlock& location,
                                          const OrderedMap<int, Shared<Building>>& buildings) {
    const LocationSubBlock* group = location.FindSubBlock(Building::State::Customizeable);
    if (!group || !group->buildings) return 0;
    int stars = 0;
    for (const LocationSaveItem2& item : *group->buildings) {
        const auto building = buildings.find(item.saveId);
        if (building == buildings.end()) continue;
        // A skin that is both bought and shown passes this test once, so its reward isn't doubled.
        // The shown one counts even without its bought bit.
        for (const auto& [name, option] : building->second->skinOptions)
            if (item.boughtSkins & SkinBit(*option) || item.currentSkin == option->index) stars += option->starsReward;
    }
    return stars;
}

int StarsProgressFix::GetDayUnlockStars(const QuestBlock& quests,
                                        const OrderedMap<std::string, Shared<Chapter>>& chapters) {
    int stars = 0;
    // Quests of all chapters count, not just those of the current one.
    for (const auto& [id, chapter] : chapters)
        for (const Shared<Day>& day : chapter->days)
            for (const Shared<Quest>& quest : day->quests)
                if (quests.IsQuestSaved(quest->saveId, QuestState::Complete)) stars += quest->priceStars;
    return stars;
}

void StarsProgressFix::CompensateBoosterClock() {
    // Read once, since the last line takes the same number away: 3 clocks give 3000 coins and
    // leave 0.
    const int clocks = Save()->SavesData()->GetBoosterCount(BoosterType::Clock);
    Save()->Progress()->AddCurrency(clocks * coinsPerClock, SoftCurrencyType::Coins);
    Save()->SavesData()->AddBooster(BoosterType::Clock, -clocks);
}
