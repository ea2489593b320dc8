#pragma once
#include "prelude.h"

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
std::string NameOf(AdLocation location); // "EndLevel", as analytics know it

// What a network can show at one place.
struct IAdsPlacement {
    virtual ~IAdsPlacement() = default;
    virtual void CacheAdvertising() {} // prepares the next one
};
struct IAdsBroadcaster : IAdsPlacement {
    virtual bool IsAdAvailable() = 0;
    // False when there was nothing to show; else the network reports to the AdsController how it went.
    virtual bool ShowAdvertising() = 0;
    virtual int GetId() const = 0; // the network's, for analytics: 1 the maker's own, 2 the one that chooses among many
    virtual void Hide() {}
};

// A network. It reports to the controller of the current session, and lives as long as the game.
struct IAdsProvider {
    virtual ~IAdsProvider() = default;
    virtual void Initialize() = 0; // may be asked again
    virtual void Unitialize() = 0;
    virtual void SetCustomerUserId(const std::string& userId) {}
    virtual void OnApplicationPause(bool isPaused) {}
};

// One place's ad: whether there is one now, when there will be one again, and what it earns.
struct IAdUnit {
    virtual ~IAdUnit() = default;
    virtual AdLocation Location() const = 0;
    virtual bool IsAvailable() const = 0;
    virtual bool IsWaiting() const { return false; } // it will be available in so many seconds
    virtual int GetTimeLeft() const { return 0; }
    virtual Ref<IAdsBroadcaster> GetBroadcaster() const { return {}; }
    virtual void ProcessView() {} // it was seen
    // What it earns. The controller grants it, unless the place does that by itself: then there is no reward window,
    // and the pack only says what to promise.
    virtual Shared<Products::ProductsPackAds> GetReward() const { return {}; }
    virtual bool IsShowRewardDialog() const { return true; }

    // ---- Read from the pack
    int GetRewardAmount() const; // of its first product
    std::string GetRewardDialogId() const;
    std::string GetProductTitle() const;
    std::string GetProductDescription() const;
};
