/*
 * Compares each new score with the marks and remembers the indices of those reached. One jump can
 * reach several, raised in table order, and a mark stays reached if the score falls.
 */
#include "hidden_object/rules/progress_rewards.h"

#include "hidden_object/rules/score.h"

ProgressRewardsController::ProgressRewardsController(IScoreController& score, std::vector<ProgressRewardData> rewards)
    : allRewards(std::move(rewards)) {
    listener.On(score.OnScoreChange, [this](int points) { OnScoreChange(points); });
}

void ProgressRewardsController::OnScoreChange(int score) {
    for (size_t i = 0; i < allRewards.size(); ++i) {
        if (score < allRewards[i].Value || std::ranges::count(reachedRewards, i) > 0) continue;
        reachedRewards.push_back(i);
        OnRewardAvailable.Raise(allRewards[i]);
    }
}

std::vector<Products::Product> ProgressRewardsController::GetCurrentProgressRewardsData() const {
    if (reachedRewards.empty()) return {};
    int count = 0;
    // Rewards of 50 and 100 become one product of 150. Each needs a first product, since at(0)
    // throws without one.
    for (const size_t reached : reachedRewards) count += allRewards[reached].Products.at(0).Count();
    return {allRewards[reachedRewards.front()].Products.at(0).Clone(count)};
}
