#pragma once
#include "core/game/game_unit.h"
#include "shop/bank/bank_parameters.h"

namespace Products {
class ProductsPackAds;
}

// Where an ad may be offered.
enum class AdLocation {
    GameUI = 48,
    OutOfTime = 64,
    BankClosed = 80,
    TaskManager = 112,
    LobbyCoins = 128,
    BankEnergy = 144,
    Flashlight,
    Magnet,
    Clock,
    BuildingTimer,
    EndLevel,
    DailyBonus,
    Banner,
    HOInterstitial,
    DiceRoll,
    DiceAlpacasRoll,
    VorudUruzadeRoll,
    None,
};
void Describe(EnumNames<AdLocation>& names);

// The network that shows an ad.
struct IAdsBroadcaster {
    virtual ~IAdsBroadcaster() = default;
    virtual bool IsAdAvailable() const = 0;
    virtual void ShowAdvertising() = 0;
    virtual int GetId() const = 0; // for analytics
    virtual void Hide() {}
    virtual void CacheAdvertising() {} // prepares the next one
};

// What one place has to show.
struct IAdUnit {
    virtual ~IAdUnit() = default;
    virtual AdLocation Location() const = 0;
    virtual bool IsAvailable() const = 0;
    virtual bool IsWaiting() const { return false; } // it will be available in so many seconds
    virtual int GetTimeLeft() const { return 0; }
    virtual Shared<IAdsBroadcaster> GetBroadcaster() const { return {}; }
    virtual void ProcessView() {} // it was seen
    // What watching it earns; a copy, which nobody changes any more.
    virtual Shared<Products::ProductsPackAds> GetReward() const { return {}; }
};

// Decides which ads the player may see. So far none.
class AdsController : public BaseGameUnit {
public:
    virtual Ref<IAdUnit> GetAvailableUnit(AdLocation location) const { return {}; }
    bool IsAdAvailable(AdLocation location) const { return bool(GetAvailableUnit(location)); }
    void TrackAdAvailable(const Ref<IAdUnit>& unit) {}
    virtual void ShowAd(const Ref<IAdUnit>& unit, const SourceParameters& source) {}
    void ShowAd(const Ref<IAdUnit>& unit); // with its place as the source
    void HideAd(AdLocation location) {}
    // Of the ad that is on the screen.
    Event<> OnAdViewedEvent, OnAdClosedEvent, OnAdFailedEvent;
    Event<> OnAdsUpdated; // other ads may be on offer now
    Event<bool> OnBannerActiveChanged;
    void RemoveListener(const Watched* listener);

    bool Initialized() const { return false; }
    enum class AdsType { IRON_SOURCE, TAVRIX };
    friend void Describe(EnumNames<AdsType>& names);
    // Anywhere; from that network, if one is given.
    bool HasAvailableUnit(std::optional<AdsType> network) const { return false; }

    int livesViewsBeforeLevel = 0; // watched for energy since the last match-3 level
    void UpdateAds() {}
    void OnAppPause(bool paused) {}
    bool IsWatchingAd() const { return false; }
    static void SetCustomerUserId(std::string userId) {}
};

// Keeps the location's picture free of the banner.
class CameraBannerSafeArea : public Component {
public:
    static void UpdateSubscribtions() {}
};
