#pragma once
#include "economy/rewards/base_reward.h"

class CoinsReward;

// Rewards that are shown and granted together, in their order.
class RewardsList {
public:
    RewardsList() = default;
    explicit RewardsList(std::vector<Shared<BaseReward>> rewards) : Rewards(std::move(rewards)) {}
    explicit RewardsList(const std::vector<RewardData>& data);
    explicit RewardsList(const std::vector<RewardDataOldFormat>& data);
    // From a server's JSON array, whose elements name their type in `typeField`. One that makes no sense is left
    // out; broken JSON throws FormatError.
    RewardsList(std::string_view json, std::string_view typeField);

    // Saved as one. The counters aren't told: showing the gain is the caller's business.
    void ReceiveAllRewards(RewardSourceType type = RewardSourceType::Default) { ReceiveAllRewards({}, type); }
    void ReceiveAllRewards(const std::string& sourceTypeId, RewardSourceType type);
    void InvokeAllPostActions();

    Shared<CoinsReward> GetCoinsReward() const; // the first
    int GetCoinsValue() const;                  // of that one
    int GetTotalCoinsValue() const;             // what all are worth
    int GetReceivedCoinsValue() const;
    std::string GetAnalyticsName() const;
    std::string GetFullAnalyticsName() const; // "coins_500,keys_3"

    template <class T> Shared<T> GetRewardByType() const {
        for (const Shared<BaseReward>& reward : Rewards)
            if (const Shared<T> found = reward.As<T>()) return found;
        return {};
    }
    // The amount of the last one that passes.
    template <class T, class F> int GetCount(F predicate) const {
        int count = 0;
        for (const Shared<BaseReward>& reward : Rewards)
            if (const T* one = dynamic_cast<const T*>(reward.get()); one && predicate(*one)) count = one->GetAmount();
        return count;
    }
    template <class T, class F> int GetSourceCount(F countOf) const {
        int sum = 0;
        for (const Shared<BaseReward>& reward : Rewards)
            if (const T* one = dynamic_cast<const T*>(reward.get())) sum += countOf(*one);
        return sum;
    }

    std::vector<Shared<BaseReward>> Rewards;

private:
    int Sum(int (BaseReward::*value)() const) const;
};
