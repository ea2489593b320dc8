#pragma once
#include "analytics/ads/ad_unit.h"
#include "analytics/analytics_handlers.h"
#include "engine/assets/asset.h"

// Starts the network in which the maker's games speak of one another, and tells the ads controller what it reports.
class TavrixAdsProvider : public engine::Asset,
                          public IAdsProvider,
                          public IPurchaseAnalyticsHandler,
                          public IEnterAnalyticsHandler {
public:
    static void Describe(ClassInfo<TavrixAdsProvider>& c);
    void Initialize() override;
    void Unitialize() override;
    // For the network. The hub doesn't know it.
    void Purchase(const StoreProduct* product, const IAPParameters& data) override;

    std::string androidAppKey;
    int providerType = 1;
    std::vector<Ref<IAdsPlacement>> placements; // to be prepared at once

private:
    bool initialized = false;
};

class TavrixAdsBroadcaster : public engine::Asset, public IAdsBroadcaster {
public:
    static void Describe(ClassInfo<TavrixAdsBroadcaster>& c);
    int GetId() const override { return 1; }
    bool IsAdAvailable() override;
    bool ShowAdvertising() override;
    void CacheAdvertising() override;

    std::string androidPlacementId;
};
