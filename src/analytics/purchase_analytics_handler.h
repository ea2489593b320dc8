#pragma once
#include "analytics/analytics_handlers.h"

struct DTOMaxPaymentChange {
    int bundleVersion = 0, gameDay = 0;
    double maxPaymanetBefore = 0, maxPaymanet = 0;
};

class IPurchaseAnalyticsHandler : public virtual IAnalyticsHandler {
public:
    virtual void MaxPaymentChange(const DTOMaxPaymentChange& data) = 0;
};
