#pragma once
#include "hidden_object/boosters/booster_controller.h"
#include "hidden_object/classic/booster_config.h"

// What one classic level costs the player.

struct BoostersData {
    OrderedMap<HOBoosterType, int> used;
    void Reset() { used.clear(); }
    void UseBooster(HOBoosterType type, int count) { used[type] += count; }
    int GetUsed(HOBoosterType type) const {
        const auto found = used.find(type);
        return found == used.end() ? 0 : found->second;
    }
    int GetUsedBoostersCount() const; // but for the faster hints
    // In coins, by the first offer of each; those of the second list are chosen before the level.
    int CalculateUsedBoosterCost(const std::vector<HOBoosterConfig>& boosters,
                                 const std::vector<HOBoosterConfig>& pregameBoosters) const;
};

struct HiddenObjectConsumption {
    BoostersData boostersData;
    int Coins = 0, Energy = 0;
    float Usd = 0;
    int PinkEnergy = 0;
    void Reset() { *this = {}; }
};
