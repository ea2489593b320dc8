/*
 * Finds the payment tier that a sum falls into, and works out when the daily reload comes next.
 */
#include "shop/purchases/max_payment_settings.h"

#include "data/time/date_time_utils.h"

#include <cstdio>

const MaxPaymentSettings::Config* MaxPaymentSettings::GetConfig(double maxPayment) const {
    for (const Config& config : configs)
        if (config.segment.IsInclude(maxPayment)) return &config;
    return nullptr;
}

int64_t MaxPaymentSettings::GetNextUpdateTime() const {
    int hours = 0, minutes = 0, seconds = 0;
    if (std::sscanf(reloadTime.c_str(), "%2d:%2d:%2d", &hours, &minutes, &seconds) != 3)
        Log::Error("MaxPaymentSettings: '" + reloadTime + "' isn't a time of day");
    const int64_t now = DateTimeUtils::GetServerTime();
    // Midnight plus the time of day: at 90000 with "01:00:00" it is 86400 + 3600 = 90000, not yet
    // past, so it is returned.
    const int64_t today = now - now % 86400 + hours * 3600 + minutes * 60 + seconds;
    return now > today ? today + 86400 : today;
}
