#pragma once
#include "analytics/ads/ad_unit.h"
#include "engine/assets/asset.h"
#include "services/ads/iron_source.h"

// Starts the network that chooses among many, and tells the ads controller what it reports.
class IronSourceAdsProvider : public engine::Asset, public IAdsProvider {
public:
    static void Describe(ClassInfo<IronSourceAdsProvider>& c);
    void SetCustomerUserId(const std::string& userId) override;
    void Initialize() override; // not before it knows who plays
    void Unitialize() override;
    void OnApplicationPause(bool isPaused) override { IronSource::Agent::OnApplicationPause(isPaused); }

    std::string ironSourceAndroidAppKey;
    int providerType = 2;

private:
    void Subscribe();
    bool initialized = false, isUserIdSet = false;
    Ref<SceneObject> events;
};

// Films that pay.
class IronSourceAdsBroadcaster : public engine::Asset, public IAdsBroadcaster {
public:
    static void Describe(ClassInfo<IronSourceAdsBroadcaster>& c);
    int GetId() const override { return 2; }
    bool IsAdAvailable() override { return IronSource::Agent::IsRewardedVideoAvailable(); }
    bool ShowAdvertising() override;

    std::string placementId;
};

// Pictures between two scenes. Asking for one that isn't there sends for it.
class IronSourceInterstitialAdsBroadcaster : public engine::Asset, public IAdsBroadcaster {
public:
    int GetId() const override { return 2; }
    bool IsAdAvailable() override;
    bool ShowAdvertising() override;
    void CacheAdvertising() override;

private:
    void OnLoaded();
    bool waitForLoad = false;
};

// A strip at the lower edge of the screen.
class IronSourceBannerAdsBroadcaster : public engine::Asset, public IAdsBroadcaster {
public:
    int GetId() const override { return 2; }
    bool IsAdAvailable() override { return true; }
    bool ShowAdvertising() override;
    void Hide() override;

private:
    void OnLoadEnded(bool success);
    bool isLoaded = false, waitForLoad = false, hideBanner = false;
};
