#pragma once

namespace AnalyticsUtils {

// ---- What the player had when a purchase began
inline int PreEventBoosterMagnetBalance = 0, PreEventBoosterRadarBalance = 0, PreEventBoosterClockBalance = 0;
inline int PreEventBoosterFlashlightBalance = 0, PreEventBoosterMaxComboBalance = 0, PreEventBoosterStampBalance = 0;
inline int PreEventIsUnlimitedEnergyActive = 0;
void SetParamsBeforePurchase();

// ---- The server's offer that was shown last, until a purchase takes them
inline int SegmentId = 0, PackId = 0;

} // namespace AnalyticsUtils
