/*
 * Gathers the numbers of a won room from its finish and complete data and from what HOEnter holds,
 * so a Harvest has to be made while that room is still the current one.
 */
#include "hidden_object/tasks/harvest.h"

#include "analytics/analytics_utils.h"
#include "core/game/game_controller.h"
#include "economy/products/products_pack.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/entry/ho_complete_data.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "hidden_object/rules/time_restriction.h"

// The first product of the type decides; without a reward or a match it is 0.
static int Paid(const HiddenObjectCompleteData& complete, RewardType type) {
    if (complete.reward)
        for (const Products::Product& product : complete.reward->Products())
            if (product.Type() == type) return product.Count();
    return 0;
}

static Shared<TimeRestrictionController> ClockOfRoom() {
    const auto level = HOEnter().SceneContextReadyData.As<IHiddenObjectSceneContextRestrictionReadyData>();
    return level ? level->RestrictionController : nullptr;
}

// 15 things with complete.multiplier 2 make 30, while keys and coins are taken as the reward lists
// them. Without a clock secondsLeft is empty and secondsSpent 0, so a secondsLeft of 0 still means
// a room with a clock.
Harvest::Harvest(const HiddenObjectFinishData& finish, const HiddenObjectCompleteData& complete)
    : multiplier(finish.MultiplierValue), things(finish.CollectedItemsCount * complete.multiplier),
      parts(PartsOf(*HOEnter().HoInitializationData)), keys(Paid(complete, RewardType::Keys)),
      coins(Paid(complete, RewardType::Coins)), score(finish.ScoresEarned), timeBonus(finish.TimeBonusScoresEarned),
      stars(finish.StarData ? finish.StarData->starsReached : 0),
      secondsLeft(ClockOfRoom() ? std::optional(int(ClockOfRoom()->ActiveTime())) : std::nullopt),
      secondsSpent(ClockOfRoom() ? ClockOfRoom()->TimeSpendedWithBooster() : 0),
      attempt(HOEnter().CurrentHOEnterData()->failAttempt), mode(HOEnter().CurrentMode) {}

// A cost of 3 gives 1, a cost of 4 gives 2.
int Harvest::PartsOf(const HOInitializationData& level) {
    constexpr int Much = 4;
    return level.EnergyCost() >= Much ? 2 : 1;
}

// Counts as 1 while no level is selected.
int Harvest::PartsOfNext() {
    const auto& next = Game()->HOSelectorController()->Selected;
    return next ? PartsOf(*next) : 1;
}

int Harvest::Used(BoosterType helper) { return AnalyticsUtils::GetUsedBoosterCount(helper); }
