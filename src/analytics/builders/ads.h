#pragma once
#include "analytics/analytics_controller.h"

namespace AnalyticsUtils {
// Of a player; which ad it was is left to the caller.
DTOAds GetAdsData();
} // namespace AnalyticsUtils
