/*
 * Copies the six booster balances and the endless-energy state into the shared PreEvent variables.
 * It has to run before the purchase is granted, or the snapshot would already contain what was
 * bought.
 */
#include "analytics/builders/purchases.h"

#include "analytics/analytics_utils.h"
#include "economy/booster_type.h"

void AnalyticsUtils::SetParamsBeforePurchase() {
    PreEventBoosterMagnetBalance = BoosterBalance(BoosterType::Magnet);
    PreEventBoosterRadarBalance = BoosterBalance(BoosterType::Radar);
    PreEventBoosterClockBalance = BoosterBalance(BoosterType::Clock);
    PreEventBoosterFlashlightBalance = BoosterBalance(BoosterType::FlashLight);
    PreEventBoosterMaxComboBalance = BoosterBalance(BoosterType::MaxCombo);
    PreEventBoosterStampBalance = BoosterBalance(BoosterType::Stamp);
    PreEventIsUnlimitedEnergyActive = IsUnlimitedEnergyActive();
}
