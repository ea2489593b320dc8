#pragma once
#include "engine/assets/asset.h"
#include "network/server/server_records.h"
#include "shop/offers/i_offer.h"

// What an offer looks like and for whom it is.
struct IOfferFilter {
    virtual ~IOfferFilter() = default;
};
struct IOfferAssets {
    virtual ~IOfferAssets() = default;
    virtual Ref<IOfferFilter> GetOfferFilter() const = 0;
};

// One that the server told of. So far its pictures are nowhere, so that none is shown.
class OfferServerImpl : public IOffer {
public:
    OfferServerImpl(const ServerOfferDto& dto, const std::vector<SegmentDto>& segments) {}
    Ref<IOfferAssets> GetAssets() const { return {}; }
    void RegisterProducts() override {}
    void SetFilter(Ref<IOfferFilter> filter) override {}
    std::string GetWindowName() const override { return {}; }
    const SceneObject* GetNotificationTemplate() const override { return nullptr; }
    bool IsTimedOffer() const override { return false; }
    int GetSecondsLeft() const override { return 0; }
};

class IOfferManager {
public:
    virtual ~IOfferManager() = default;
    virtual void Init() = 0;
    virtual void UpdateOfferPlacements() = 0;
    virtual void OnPause(bool paused) = 0;
};

// Knows all offers. So far it shows none.
class OfferManagerImpl : public engine::Asset, public IOfferManager {
public:
    void Init() override {}
    void UpdateOfferPlacements() override {}
    void OnPause(bool paused) override {}

    std::vector<Shared<IOffer>> StaticOffers() const { return {}; } // of the game's settings
    std::vector<Shared<IOffer>>& GetOffers() { return offers; }
    void SetSegments(std::vector<SegmentDto> value) { segments = std::move(value); }

private:
    std::vector<Shared<IOffer>> offers;
    std::vector<SegmentDto> segments;
};

struct CachedOffersData {
    std::string hash;
    ServerOffersDto data;
};

// The offers that the server told last, for players who are offline. So far it forgets them.
class CachedOffers {
public:
    Shared<CachedOffersData> Load() const { return {}; }
    void Save(const CachedOffersData& data) {}
    std::string CalculateHash(const std::string& text) const { return {}; }
    std::string Hash() const { return {}; }
};
