#pragma once
#include "economy/products/product.h"
#include "economy/rewards/base_reward.h"
#include "engine/assets/asset.h"

// Settings that give new rewards each time that they are asked. One that draws nothing gives none.
class BaseRewardPack : public engine::Asset {
public:
    virtual std::vector<Shared<BaseReward>> GetRewards() const = 0;
};

class SimpleRewardPack : public BaseRewardPack {
public:
    static void Describe(ClassInfo<SimpleRewardPack>& c);
    std::vector<Shared<BaseReward>> GetRewards() const override;
    std::vector<RewardData> rewardsData;
};

struct WeightedRewardsData {
    static void Describe(ClassInfo<WeightedRewardsData>& c) { FIELDS(c, weight, rewardsData); }
    int weight = 0;
    std::vector<RewardData> rewardsData;
};

// One of several sets, each as likely as its weight.
class WeightedRewardPack : public BaseRewardPack {
public:
    static void Describe(ClassInfo<WeightedRewardPack>& c);
    std::vector<Shared<BaseReward>> GetRewards() const override;
    int chance = 0; // within a PercentageRewardPack
    std::vector<WeightedRewardsData> elements;
};

// One of several weighted packs by their chances; the first has one chance more than it says.
class PercentageRewardPack : public BaseRewardPack {
public:
    static void Describe(ClassInfo<PercentageRewardPack>& c);
    std::vector<Shared<BaseReward>> GetRewards() const override;
    static Ref<WeightedRewardPack> SelectPack(const std::vector<Ref<WeightedRewardPack>>& list);
    Ref<WeightedRewardPack> GetPack(int index) const;
    std::vector<Ref<WeightedRewardPack>> weightedRewardPacks;
};

// What products name, as rewards; kinds that no reward has are left out.
class ProductSourceRewardPack : public BaseRewardPack {
public:
    static void Describe(ClassInfo<ProductSourceRewardPack>& c);
    std::vector<Shared<BaseReward>> GetRewards() const override;
    const std::vector<Products::Product>& GetProductSources() const { return productSources; }
    std::vector<Products::Product> productSources;
};
