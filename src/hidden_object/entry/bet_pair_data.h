#pragma once
#include "story/conditions/condition_node.h"

// Which multiples of a level's cost and rewards the player may bet: the fuller the energy, the higher.

// Those for one stretch of energy, in percent of its maximum.
struct SuperBetPair {
    static void Describe(ClassInfo<SuperBetPair>& c) {
        FIELDS(c, energyLimitPercentMin, energyLimitPercentMax, availableMultipliers);
    }
    bool IsPairAvailable(int energy, int maximum) const;
    const std::vector<int>& AvailableMultipliers() const { return availableMultipliers; }

    int energyLimitPercentMin = 0, energyLimitPercentMax = 0; // without the first, with the last
    std::vector<int> availableMultipliers;                    // rising
};

// Those for players who meet the conditions.
class BetPairData : public engine::Asset {
public:
    static void Describe(ClassInfo<BetPairData>& c) {
        c.Base<Asset>();
        FIELDS(c, conditions, betPairs);
    }
    bool IsAvailable() const {
        return std::ranges::all_of(conditions, [](const auto& condition) { return condition->Ask(); });
    }
    const std::vector<SuperBetPair>& BetPairs() const { return betPairs; }

    std::vector<Shared<ConditionNode>> conditions;
    std::vector<SuperBetPair> betPairs;
};
