#pragma once
#include "economy/rewards/base_reward.h"

// The prize for one place in a match-3 tournament.
struct M3TournamentReward {
    std::vector<RewardData> rewards;
};
