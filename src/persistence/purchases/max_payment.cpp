/*
 * Keeps a payment value that purchases raise and quiet periods lower. Update counts a cycle each
 * time the server's clock passes the set time, and steps down when there were too many; a purchase
 * starts the count again. The settings asset says how many cycles are allowed, how far to step
 * down and when the next cycle begins. Both kinds of change are reported to analytics, rounded to
 * cents.
 */
#include "persistence/purchases/max_payment.h"

#include "analytics/analytics_controller.h"
#include "data/time/date_time_utils.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "shop/purchases/max_payment_settings.h"

#include <cmath>

namespace {

double ToCents(double value) { return std::nearbyint(value * 100) / 100; }

Ref<MaxPaymentSettings> Settings() {
    if (!AssetBundlesLoader::HasInstance()) return {};
    return AssetBundlesLoader::Instance()->GetBundleAssetByName<MaxPaymentSettings>("settings", "MaxPaymentSettings",
                                                                                    true);
}

} // namespace

double MaxPayment::AnaliticsValue() const { return ToCents(value); }

void MaxPayment::Update() {
    const Ref<MaxPaymentSettings> settings = Settings();
    if (!settings) return;
    const MaxPaymentSettings::Config* config = settings->GetConfig(value);
    if (!config) {
        // Without a config for this value no cycle is counted, but the time still moves on.
        nextUpdateTime = settings->GetNextUpdateTime();
    } else if (CheckNewCycle()) {
        ++cycle;
        nextUpdateTime = settings->GetNextUpdateTime();
        // The cycle is counted before the comparison: with 2 allowed, the first and second change
        // nothing and the third steps down.
        if (cycle > config->downShiftCycles) DownShift(config->downShiftValue);
    }
}

bool MaxPayment::CheckNewCycle() const { return DateTimeUtils::GetServerTime() > nextUpdateTime; }

void MaxPayment::DownShift(double downShiftValue) {
    cycle = 0;
    TrackChangeValue(value, downShiftValue);
    value = downShiftValue;
}

void MaxPayment::OnProductPurchased(double price) {
    // It is kept even if the price doesn't raise the value, so it tells what held just before the
    // latest purchase.
    beforePurchaseValue = value;
    if (value < price) {
        TrackChangeValue(value, price);
        value = price;
    }
    cycle = 0;
}

void MaxPayment::TrackChangeValue(double oldValue, double newValue) const {
    const DTOMaxPaymentChange change{AnalyticsUtils::Common<DTOBase>(), ToCents(oldValue), ToCents(newValue)};
    AnalyticsController::Call<IPurchaseAnalyticsHandler>([&](auto& handler) { handler.MaxPaymentChange(change); });
}
