#pragma once
#include "analytics/records/player_records.h"

namespace AnalyticsUtils {
inline bool WasRegistered = false; // when the account's windows opened
// What became of the account meanwhile.
DTOQuillonLogin GetQuillonIdLoginData();
} // namespace AnalyticsUtils
