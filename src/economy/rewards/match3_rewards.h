#pragma once
#include "economy/rewards/base_reward.h"
#include "engine/text/amount.h"

// Rewards that go onto the match-3 board. Without one they grant nothing.
class Match3Reward : public BaseReward {
public:
    std::string GetUIText() const override { return "+" + engine::AmountText(amount); }

protected:
    Match3Reward(int amount, RewardType type, const std::string& name) : BaseReward(amount, type, name, name) {}
};

// Power-ups in the place of chips.
class Match3BoosterReward : public Match3Reward {
public:
    Match3BoosterReward(int radius, RewardType type, int amount)
        : Match3Reward(amount, type, "match3_radius_" + std::to_string(radius)), radius(radius) {}
    void ReceiveReward(const RecieveRewardData& recieveData) override;

private:
    int radius;
};

// Rainbows in the place of chips.
class Match3IceboxReward : public Match3Reward {
public:
    Match3IceboxReward(int amount, RewardType type) : Match3Reward(amount, type, "match3_icebox") {}
    void ReceiveReward(const RecieveRewardData& recieveData) override;
};

class Match3MovesReward : public Match3Reward {
public:
    Match3MovesReward(int amount, RewardType type) : Match3Reward(amount, type, "match3_moves") {}
    void ReceiveReward(const RecieveRewardData& recieveData) override;
};
