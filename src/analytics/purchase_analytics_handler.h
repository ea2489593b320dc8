/*
 * Offers a hook for a change of the largest payment; it does nothing unless overridden.
 */
#pragma once

struct DTOMaxPaymentChange {
    int bundleVersion = 0, gameDay = 0;
    double maxPaymanetBefore = 0, maxPaymanet = 0;
};

struct IPurchaseAnalyticsHandler {
    virtual ~IPurchaseAnalyticsHandler() = default;
    virtual void MaxPaymentChange(const DTOMaxPaymentChange& data) {}
};
