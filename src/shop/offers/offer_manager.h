#pragma once
#include "core/startup/schedule.h"
#include "shop/offers/built_in_offers.h"
#include "shop/offers/offers_analytics.h"
#include "shop/offers/server_offers.h"

template <class T> struct GameServerResponse;

struct CachedOffersData {
    static void Describe(ClassInfo<CachedOffersData>& c) { FIELDS(c, hash, data); }
    std::string hash; // of the whole answer
    ServerOffersDto data;
};

// The offers that the server told last, for players who are offline.
class CachedOffers {
public:
    const Shared<CachedOffersData>& Load(); // none when there is no such file, or it can't be read
    void Save(const CachedOffersData& data);
    static std::string CalculateHash(const std::string& text);
    std::string Hash();

private:
    Shared<CachedOffersData> cachedOffersData;
};

class IOfferManager {
public:
    virtual ~IOfferManager() = default;
    virtual const std::vector<Shared<IOffer>>& GetOffers() const = 0;
    // Of the available ones whose name holds that text, the one with the highest priority; or none.
    virtual Shared<IOffer> GetOfferByName(std::string_view name) const = 0;
    virtual Shared<IOffer> GetOfferById(std::string_view id) const = 0;
    virtual Shared<IOffer> GetOfferByName(std::string_view placement, bool checkAvailable) const = 0; // the first
    virtual Shared<IIapProduct> GetProductByKey(const std::string& key) const = 0;
    virtual Shared<IOfferPack> GetOfferPack(const std::string& productKey) const = 0; // among the active ones
    virtual void Init() = 0;
    virtual void UpdateOfferPlacements() = 0; // something may have changed: the server is asked
    virtual void OnPause(bool paused) = 0;
    virtual OffersAnalytics& GetAnalytics() = 0;
    virtual const std::string& GetMainScenePlacement() const = 0;
    virtual OfferSegments GetActiveSegemtns() const = 0;
    virtual const OfferSegments& GetSegments() const = 0;
};

// Knows all offers: first those of the game, then those of the server's last list. It shows none itself. What has to
// wait for fresh offers after the start stands behind it in the schedule.
class OfferManagerImpl : public engine::Asset, public IOfferManager, public ISchedule {
public:
    static void Describe(ClassInfo<OfferManagerImpl>& c);
    const std::vector<Shared<IOffer>>& GetOffers() const override { return offers; }
    Shared<IOffer> GetOfferByName(std::string_view name) const override;
    Shared<IOffer> GetOfferById(std::string_view id) const override;
    Shared<IOffer> GetOfferByName(std::string_view placement, bool checkAvailable) const override;
    Shared<IIapProduct> GetProductByKey(const std::string& key) const override;
    Shared<IOfferPack> GetOfferPack(const std::string& productKey) const override;
    void Init() override;
    void UpdateOfferPlacements() override;
    void OnPause(bool paused) override;
    OffersAnalytics& GetAnalytics() override { return analytics; }
    const std::string& GetMainScenePlacement() const override { return mainScenePlacementName; }
    OfferSegments GetActiveSegemtns() const override;
    const OfferSegments& GetSegments() const override { return segments; }

    std::string_view Id() const override { return "OfferManager"; }
    bool IsReady() const override { return isReady; }
    void Schedule() override;
    void Start() override {}

    // All offers anew: the game's, and those of a list.
    void Rebuild(const ServerOffersDto& data);
    void RebuildFromCache();
    // The answer of the server, or none. Also at the start, which waits for it.
    void OnGotOffers(const Shared<GameServerResponse<ServerOffersDto>>& response);

private:
    void UpdateOffers();
    void WaitForStore();

    std::string mainScenePlacementName;
    std::vector<Shared<OfferScriptableImpl>> staticOffers;
    OffersAnalytics analytics;

    std::vector<Shared<IOffer>> offers;
    OfferSegments segments;
    CachedOffers cachedOffers;
    int requestTimer = -1;
    int64_t pauseTime = 0; // seconds of the real clock
    bool isReady = false;
};

// None before its bundle is there.
Ref<IOfferManager> Offers();
