#pragma once
#include "analytics/ads/ad_unit.h"
#include "engine/assets/asset.h"

// The places of a scene whose ads are reported when the player comes there.
struct SceneAdsData {
    static void Describe(ClassInfo<SceneAdsData>& c) { FIELDS(c, sceneName, locations); }
    std::string sceneName;
    std::vector<AdLocation> locations;
};

// Who shows ads, where, how often and for what.
class AdsSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<AdsSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, isTimerEnabled, cacheExpireTime, providers, units, sceneAdsDatas);
    }
    bool IsTimerEnabled() const { return isTimerEnabled; }
    std::vector<Ref<IAdsProvider>> GetProviders() const { return Viewed<IAdsProvider>(providers); }
    std::vector<Ref<IAdUnit>> GetUnits() const { return Viewed<IAdUnit>(units); }
    std::vector<AdLocation> GetAdsLocationsOnScene(std::string_view sceneName) const;
    // Whether it is time to ask anew what the player is worth to advertisers.
    bool IsValuableUserCacheExpired() const;

    bool isTimerEnabled = false; // buttons count down to their next ad
    int cacheExpireTime = 0;     // seconds
    std::vector<Shared<Asset>> providers, units;
    std::vector<SceneAdsData> sceneAdsDatas;

private:
    template <class T> static std::vector<Ref<T>> Viewed(const std::vector<Shared<Asset>>& assets) {
        std::vector<Ref<T>> views;
        for (const Shared<Asset>& asset : assets)
            if (const Ref<T> view = Ref<Asset>(asset).As<T>()) views.push_back(view);
        return views;
    }
};
