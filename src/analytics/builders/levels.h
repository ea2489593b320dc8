#pragma once
#include "analytics/records/level_records.h"
#include "sdk/core/level_attempt_info.h"

struct HiddenObjectFinishData;

namespace AnalyticsUtils {
// The maker's own record of a hidden-object level's end. What kind of level it was is left to the caller.
LevelAttemptInfo GetLevelAttemptData(const DTOCompleteHO& data, const HiddenObjectFinishData& finishData, int levelId,
                                     int attempt);
} // namespace AnalyticsUtils
