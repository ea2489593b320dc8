/*
 * Totals a level's used boosters, as a number and as a price, from the tally in `used`; one that
 * was not used counts as 0.
 */
#include "hidden_object/classic/consumption.h"

int BoostersData::GetUsedBoostersCount() const {
    int count = 0;
    for (const auto& [type, times] : used)
        if (type != HOBoosterType::increaseSpeedHintLoading) count += times;
    return count;
}

int BoostersData::CalculateUsedBoosterCost(const std::vector<HOBoosterConfig>& boosters,
                                           const std::vector<HOBoosterConfig>& pregameBoosters) const {
    using enum HOBoosterType;
    int cost = 0;
    // A booster without shop offers adds nothing; 3 uses at a first offer of 50 add 150.
    const auto add = [&](const HOBoosterConfig& booster) {
        if (!booster.shopItemData.empty()) cost += GetUsed(booster.type) * booster.shopItemData.front().cost;
    };
    // Each list is asked only for its own types, so a row that stands in both is not charged
    // twice.
    for (const HOBoosterConfig& booster : boosters)
        if (booster.type != fullSpeedBonusBar && booster.type != increaseSpeedHintLoading) add(booster);
    for (const HOBoosterConfig& booster : pregameBoosters)
        if (booster.type == fullSpeedBonusBar) add(booster);
    return cost;
}
