#pragma once

// What analytics records tell of the player. So far a new player's values.
namespace AnalyticsUtils {
inline int BundleVersion() { return 0; }
inline int GameDay() { return 0; }
} // namespace AnalyticsUtils
