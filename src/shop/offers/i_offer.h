#pragma once
#include "prelude.h"

class IIapProduct;
struct IOffer;

// One pack of an offer or of the bank: something that costs real money, and how it is shown.
struct IOfferPack {
    virtual ~IOfferPack() = default;
    virtual int Version() const { return 0; }
    virtual Shared<IIapProduct> GetIapProduct() const = 0;                   // as the catalogue has it now, or none
    virtual Shared<IIapProduct> GetPreviousIapProduct() const { return {}; } // at the price before, or none
    virtual int GetPercent() const { return 0; }
    virtual int GetSkinId() const { return 0; } // which of the offer's rows shows it
    virtual std::vector<std::string> GetSegmentIds() const { return {}; }
};
using OfferPacks = std::vector<Shared<IOfferPack>>;

// Leaves some packs of an offer out.
struct IOfferFilter {
    virtual ~IOfferFilter() = default;
    virtual OfferPacks Filter(const IOffer& offer, const OfferPacks& packs) const = 0;
};

// What an offer looks like. Templates: copy them.
struct IOfferAssets {
    virtual ~IOfferAssets() = default;
    virtual const SceneObject* GetNotificationElementPrefab() const = 0; // its icon over the garden, or null
    virtual std::string GetWindowName() const = 0;
    virtual const SceneObject* GetUiElementPrefab(int skinId) const = 0; // a row for one pack, or null
    virtual Ref<IOfferFilter> GetOfferFilter() const = 0;                // or none
};

// Players of one kind.
struct IOfferSegment {
    virtual ~IOfferSegment() = default;
    virtual const std::string& Id() const = 0;
    virtual bool IsActive() const = 0; // the player is one of them
};

// Some packs that are sold together: always (built in), or while the server says so. It never changes, but whether it
// is available does.
struct IOffer {
    virtual ~IOffer() = default;
    virtual std::string Id() const { return "0"; }
    virtual std::string Name() const = 0; // by a piece of it features find it
    virtual int Priority() const = 0;
    virtual int Version() const { return 0; }
    virtual int MaxBuyCount() const { return std::numeric_limits<int>::max(); }
    virtual std::string Localization() const { return {}; }     // the key of its title
    virtual std::vector<std::string> GetPlacements() const = 0; // triggers under which it may open by itself
    virtual Ref<IOfferAssets> GetAssets() const = 0;            // or none
    virtual void RegisterProducts() = 0;
    virtual OfferPacks GetActivePacks() const = 0; // those for this player, now
    virtual OfferPacks GetPacks() const = 0;
    virtual Shared<IOfferPack> GetOfferPackByName(std::string_view name) const = 0; // by a piece of its history key
    virtual bool IsAvailable() const { return true; }
    virtual bool IsTimedOffer() const { return false; }
    virtual bool IsExpired() const { return false; }
    virtual int GetSecondsLeft() const { return 0; } // only of a timed one; below 0 after its end
    virtual void SetFilter(Ref<IOfferFilter> filter) = 0;
};
