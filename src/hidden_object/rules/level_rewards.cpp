/*
 * Works out what a win pays: products from the configuration, stars from the score, and extra
 * coins. The creator makes the products, StarRewardLogic turns points into stars, and the reward
 * controller multiplies and merges the results by type. InitStarRewardLogic must come before
 * GetAllRewards, which uses the star logic unchecked. Stars show up there only after ProcessPoints
 * has run.
 */
#include "hidden_object/rules/level_rewards.h"

#include "core/logs/debug_log.h"
#include "economy/products/products_pack.h"
#include "engine/text/format.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/rules/score.h"
#include "location/story_state.h"
#include "persistence/progress/ho_enter_data.h"

HiddenObjectRewardsCreator::HiddenObjectRewardsCreator(const GameConfiguration::Configuration& configuration,
                                                       Ref<Products::ProductSourceGetter> productSourceGetter)
    : dependentRewards(configuration.dependentRewards), independentRewards(configuration.independentRewards),
      productSourceGetter(std::move(productSourceGetter)) {}

Products::Product HiddenObjectRewardsCreator::Make(RewardType type, int count) const {
    const auto source = productSourceGetter ? productSourceGetter->GetProductSource(type) : nullptr;
    return source ? Products::Product(count, source) : Products::Of(type, count);
}

// Each mark pairs the progress that unlocks it with a list of one product. Whether it has been
// reached is not decided here.
std::vector<ProgressRewardData> HiddenObjectRewardsCreator::GetDependentRewards() const {
    std::vector<ProgressRewardData> marks;
    for (const auto& reward : dependentRewards)
        marks.push_back({reward.progressToUnlock, {Make(reward.rewardType, reward.amount)}});
    return marks;
}

std::vector<Products::Product> HiddenObjectRewardsCreator::GetIndependentRewards() const {
    constexpr int CoinsForAKey = 20; // once no door is left that takes one
    std::vector<Products::Product> products;
    // Once the story is told, a reward of 3 keys becomes 60 coins. Other rewards keep their type
    // and amount.
    for (const auto& reward : independentRewards)
        products.push_back(reward.rewardType == RewardType::Keys && StoryState::IsTold()
                               ? Make(RewardType::Coins, reward.amount * CoinsForAKey)
                               : Make(reward.rewardType, reward.amount));
    return products;
}

// ---- Stars

void StarRewardLogic::ResetPointsProgress() {
    // ProcessPoints adds to these counts, so they must be cleared before the score is processed
    // again. The list of needed points stays.
    NormalizedStarProgress = 0;
    StarsEarned = StarsReached = 0;
}

// Pays for stars one after another until the points run short. With 100 and 200 needed, a saved
// progress of 0.5 and a score of 80, there are 50 + 80 = 130 points: the first star leaves 30, and
// progress towards the second is 30 / 200 = 0.15. Nothing is written back to `hoData` here.
void StarRewardLogic::ProcessPoints(int multiply) {
    if (starPointsValues.empty()) return;
    const int first = starPointsValues.front();
    const int earned = scoreController->TotalScore() * multiply;
    // The saved progress is a fraction of the first star in the list, so it is turned back into
    // points with that star's price. Rounding makes up for what the float has lost.
    const int carried = int(std::nearbyint(hoData->starProgress * float(first)));
    DebugLog(engine::Format("LOG BEFORE COUNT:     STAR POINT VALUES COEF {0}; EARNED POINTS {1};  STAR PROGRESS SAVED "
                            "{2}; CURRENT STAR POINTS {3}; EARNED POINTS NORMALIZED {4};",
                            first, earned, hoData->starProgress, carried, float(earned) / float(std::max(first, 1))));
    int points = carried + earned;
    for (const int needed : starPointsValues) {
        // Exactly the needed points are enough for the star, and nothing is left over.
        if (points < needed) {
            NormalizedStarProgress = float(points) / float(needed);
            DebugLog(
                engine::Format("LOG AFTER COUNT {3}STAR POINT VALUES COEF {0}; EARNED POINTS TOTAL {1};  NORMALIZED "
                               "STAR PROGRESS {2}",
                               needed, points, NormalizedStarProgress,
                               carried + earned < first ? "ZERO STARS:     " : "HAS STARS:    "));
            return;
        }
        points -= needed;
        ++StarsReached;
        // At the limit a star is still paid for and counted as reached, but no longer as earned.
        if (hoData->starsEarned + StarsEarned < maxStarAvailableCount) ++StarsEarned;
    }
}

// ---- All that a win pays

HiddenObjectRewardControllerNoTime::HiddenObjectRewardControllerNoTime(Shared<IProgressRewardsController> rewards,
                                                                       HiddenObjectRewardsCreator creator,
                                                                       Shared<IGameDataHelper> helper,
                                                                       Shared<IScoreController> score)
    : rewardsController(std::move(rewards)), rewardsCreator(std::move(creator)), gameDataHelper(std::move(helper)),
      scoreController(std::move(score)) {}

// Takes the star limit and prices as they are at this moment. It processes no points, so the new
// logic starts with no stars.
void HiddenObjectRewardControllerNoTime::InitStarRewardLogic(Shared<HOEnterData> hoData) {
    StarRewardLogic = MakeShared<::StarRewardLogic>(scoreController, std::move(hoData),
                                                    gameDataHelper->Configuration().maxStarAvailableCount);
    StarRewardLogic->SetNewPointsList(gameDataHelper->StarPoints());
}

// The list is taken by value, so the caller's products keep their counts.
auto HiddenObjectRewardControllerNoTime::GetMultipliedRewards(ProductList products) const -> ProductList {
    for (Products::Product& product : products) product.count *= Multiply;
    return products;
}

auto HiddenObjectRewardControllerNoTime::GetDependentRewards() const -> ProductList {
    return GetMultipliedRewards(rewardsController->GetCurrentProgressRewardsData());
}

auto HiddenObjectRewardControllerNoTime::GetIndependentRewards() const -> ProductList {
    return GetMultipliedRewards(rewardsCreator.GetIndependentRewards());
}

// Adds up everything of one type before making products. With Multiply 2, rewards of 50 and 20
// coins give 140; a score of 1050 at 100 points a coin adds 10 * 2 = 20, so a single product of
// 160 coins comes out.
auto HiddenObjectRewardControllerNoTime::GetAllRewards() const -> ProductList {
    OrderedMap<RewardType, int> counts;
    for (const ProductList& list : {GetDependentRewards(), GetIndependentRewards()})
        for (const Products::Product& product : list) counts[product.Type()] += product.Count();
    // Multiply is left out, as ProcessPoints has its own factor, applied to the points.
    if (StarRewardLogic->StarsEarned > 0 && gameDataHelper->CanRewardStar())
        counts[RewardType::Star] += StarRewardLogic->StarsEarned;
    const int pointsForACoin = gameDataHelper->Configuration().extraCoinsCoefficient;
    // A coefficient of 0 means no extra coins and must not reach the division. The division drops
    // the remainder before multiplying: 1050 points give 20 coins at double pay, not 21.
    const int extraCoins = pointsForACoin == 0 ? 0 : scoreController->TotalScore() / pointsForACoin * Multiply;
    if (extraCoins >= 1) counts[RewardType::Coins] += extraCoins;

    ProductList all;
    // The sums hold only type and count, so Make has to find the source of each product again.
    for (const auto& [type, count] : counts) all.push_back(rewardsCreator.Make(type, count));
    return all;
}

// Each call builds a new pack from the current score, so an earlier pack does not follow later
// changes.
Shared<Products::ProductsPack> HiddenObjectRewardControllerNoTime::GetAllProductsPack() const {
    const auto pack = MakeShared<Products::ProductsPack>();
    pack->products = GetAllRewards();
    return pack;
}
