#pragma once
#include "analytics/analytics_controller.h"
#include "economy/products/product.h"

#include <functional>

class RewardsList;

// Where rewards come from, by the name that the makers know; `note` adds what else they are told of it.
struct RewardSource {
    RewardSource(std::string name, std::function<void(DTOReward&)> note = {})
        : name(std::move(name)), note(std::move(note)) {}
    RewardSource(const char* name) : name(name) {}
    std::string name;
    std::function<void(DTOReward&)> note;
};

namespace AnalyticsUtils {
// With how much of each kind is among them.
DTOReward GetDTOReward(const std::vector<Products::Product>& products);
DTOReward GetDTOReward(const RewardsList& rewards);
// Tells the outlets that the player got them, and where.
void TrackRewards(const std::vector<Products::Product>& products, const RewardSource& source);
} // namespace AnalyticsUtils
