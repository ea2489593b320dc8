#pragma once
#include "analytics/analytics_controller.h"
#include "economy/products/product.h"

class RewardsList;

namespace AnalyticsUtils {
// With how much of each kind is among them.
DTOReward GetDTOReward(const std::vector<Products::Product>& products);
DTOReward GetDTOReward(const RewardsList& rewards);
// Tells the outlets that the player got them, and where.
void TrackRewards(const std::vector<Products::Product>& products, std::string source);
} // namespace AnalyticsUtils
