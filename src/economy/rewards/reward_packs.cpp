/*
 * Turns the settings of reward packs into lists of rewards. Each GetRewards builds its list anew:
 * a simple pack hands all its data to RewardsList, a weighted one draws one of its sets first, and
 * a percentage pack draws a weighted pack, which then makes its own draw. Product sources are
 * converted one by one instead.
 */
#include "economy/rewards/reward_packs.h"

#include "economy/rewards/rewards_list.h"

void SimpleRewardPack::Describe(ClassInfo<SimpleRewardPack>& c) {
    c.Base<BaseRewardPack>();
    FIELDS(c, rewardsData);
}

std::vector<Shared<BaseReward>> SimpleRewardPack::GetRewards() const { return RewardsList(rewardsData).Rewards; }

void WeightedRewardPack::Describe(ClassInfo<WeightedRewardPack>& c) {
    c.Base<BaseRewardPack>();
    FIELDS(c, chance, elements);
}

std::vector<Shared<BaseReward>> WeightedRewardPack::GetRewards() const {
    int total = 0;
    for (const WeightedRewardsData& element : elements) total += element.weight;
    // The upper end is left out. Weights 2 and 3 draw 0 to 4: 0 and 1 go below zero at the first
    // set, 2 to 4 at the second. A set of weight 0 can't be drawn.
    int left = Random::Range(0, total);
    for (const WeightedRewardsData& element : elements)
        if ((left -= element.weight) < 0) return RewardsList(element.rewardsData).Rewards;
    return {};
}

void PercentageRewardPack::Describe(ClassInfo<PercentageRewardPack>& c) {
    c.Base<BaseRewardPack>();
    FIELDS(c, weightedRewardPacks);
}

std::vector<Shared<BaseReward>> PercentageRewardPack::GetRewards() const {
    const Ref<WeightedRewardPack> pack = SelectPack(weightedRewardPacks);
    return pack ? pack->GetRewards() : std::vector<Shared<BaseReward>>();
}

Ref<WeightedRewardPack> PercentageRewardPack::SelectPack(const std::vector<Ref<WeightedRewardPack>>& list) {
    int sum = 0;
    for (const Ref<WeightedRewardPack>& pack : list) sum += pack->chance;
    // Chances 2 and 3 draw 0 to 5: 0, 1 and 2 take the first pack, 3, 4 and 5 the second.
    int left = Random::Range(0, sum + 1);
    for (const Ref<WeightedRewardPack>& pack : list)
        if ((left -= pack->chance) <= 0) return pack;
    return {};
}

Ref<WeightedRewardPack> PercentageRewardPack::GetPack(int index) const {
    // A negative index turns into a huge size_t, so one comparison guards both ends.
    return size_t(index) < weightedRewardPacks.size() ? weightedRewardPacks[size_t(index)] : nullptr;
}

void ProductSourceRewardPack::Describe(ClassInfo<ProductSourceRewardPack>& c) {
    c.Base<BaseRewardPack>();
    FIELDS(c, productSources);
}

std::vector<Shared<BaseReward>> ProductSourceRewardPack::GetRewards() const {
    std::vector<Shared<BaseReward>> rewards;
    for (const Products::Product& product : productSources) {
        const bool isEndless =
            product.Type() == RewardType::UnlimEnergy || product.Type() == RewardType::UnlimEnergyPink;
        // Whole minutes: 90 seconds become 1.
        const int amount = isEndless ? product.Count() / 60 : product.Count(); // rewards count minutes
        rewards.push_back(BaseReward::CreateRewardByType(product.Type(), amount));
    }
    return rewards;
}
