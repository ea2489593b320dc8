#pragma once
#include "core/conditions/condition.h"
#include "network/server/server_records.h"
#include "shop/offers/i_offer.h"
#include "shop/purchases/i_iap_product.h"

enum class UISpecialEventIconAnchor;

// What the server's list of offers becomes in the game.

class OfferSegmentOfServer : public Watched, public IOfferSegment {
public:
    explicit OfferSegmentOfServer(const SegmentDto& dto) : dto(dto) {}
    const std::string& Id() const override { return dto.id; }
    bool IsActive() const override;

private:
    // A bound of 0 is none.
    bool CheckLastDepositTime() const;
    bool CheckLastDepositValue() const;
    bool CheckMaxDepositValue() const;
    bool CheckMaxPayment() const;
    bool CheckBuildVersion() const;
    bool CheckPlatform() const;
    bool CheckRegDays() const;
    SegmentDto dto;
};
using OfferSegments = std::vector<Shared<IOfferSegment>>;

// Nothing when there are no ids: then it is for everybody. Unknown ids are passed over.
std::optional<OfferSegments> LinkSegments(const std::vector<std::string>& ids, const OfferSegments& all);
bool IsAnyActive(const OfferSegments& segments);

class ServerOfferPack : public Watched, public IIapProductData, public IOfferPack {
public:
    ServerOfferPack(const ServerProductDto& dto, const OfferSegments& all)
        : dto(dto), segments(LinkSegments(dto.segmentsIds, all)) {}
    // Whether an honest list could say so: a price, and not much more for it than others give.
    static bool IsSound(const ServerProductDto& dto);

    std::string Key() const override { return dto.key; }
    std::string ProductType() const override { return dto.type; }
    float UsdPrice() const override { return dto.androidPrice; }
    std::string MobileStoreKey() const override { return dto.android; }
    std::vector<RewardData> CreateRewardsList() const override;
    int OfferVersion() const override { return dto.ver; }

    int Version() const override { return dto.ver; }
    Shared<IIapProduct> GetIapProduct() const override;
    Shared<IIapProduct> GetPreviousIapProduct() const override;
    int GetPercent() const override { return dto.percent; }
    int GetSkinId() const override { return dto.position; }
    std::vector<std::string> GetSegmentIds() const override { return dto.segmentsIds; }
    bool CheckSegments() const { return !segments || IsAnyActive(*segments); }
    bool ContainsSegment(std::string_view id) const;

private:
    ServerProductDto dto;
    std::optional<OfferSegments> segments;
};

class OfferServerImpl : public Watched, public IOffer {
public:
    OfferServerImpl(const ServerOfferDto& dto, const OfferSegments& all);
    std::string Id() const override { return dto.id; }
    std::string Name() const override { return dto.name; }
    int Priority() const override { return dto.priority; }
    int Version() const override { return dto.ver; }
    int MaxBuyCount() const override { return dto.maxBuy; }
    std::string Localization() const override { return dto.localization; }
    std::vector<std::string> GetPlacements() const override { return dto.placements; }
    Ref<IOfferAssets> GetAssets() const override;
    void RegisterProducts() override;
    OfferPacks GetActivePacks() const override;
    OfferPacks GetPacks() const override { return {packs.begin(), packs.end()}; }
    Shared<IOfferPack> GetOfferPackByName(std::string_view name) const override;
    bool IsAvailable() const override;
    bool IsTimedOffer() const override { return endTime > 0; }
    bool IsExpired() const override;
    int GetSecondsLeft() const override;
    void SetFilter(Ref<IOfferFilter> value) override { filter = value; }

private:
    ServerOfferDto dto;
    int64_t endTime; // Unix seconds
    std::vector<Shared<ServerOfferPack>> packs;
    std::optional<OfferSegments> segments;
    Ref<IOfferFilter> filter;
};

// How a family of the server's offers shows itself over the garden.
class ServerOfferSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<ServerOfferSettings>& c);
    bool GetCondition() const { return IsMet(condition); }

    std::string offerName;               // a piece of the offers' names
    std::vector<std::string> placements; // HUDs with its icon
    Ref<Condition> condition;
    UISpecialEventIconAnchor anchor{};
    int iconPriority = 0;
};

// ---- The older form of segments, read one by one from JSON. The server's list doesn't use it.
class OfferSegment : public Watched, public IOfferSegment {
public:
    static void Describe(ClassInfo<OfferSegment>& c) { FIELDS(c, id); }
    static Shared<OfferSegment> CreateSegmentByJSON(std::string_view json);
    const std::string& Id() const override { return id; }
    virtual bool IsDepositor() const = 0;
    std::string id;
};
class NonDepositorSegment : public OfferSegment {
public:
    static void Describe(ClassInfo<NonDepositorSegment>& c) { c.Base<OfferSegment>(); }
    bool IsDepositor() const override { return false; }
    bool IsActive() const override;
};
class DepositorSegment : public OfferSegment {
public:
    static void Describe(ClassInfo<DepositorSegment>& c) {
        c.Base<OfferSegment>();
        FIELDS(c, ldtmin, ldtmax, ldvmin, ldvmax, mdvmin, mdvmax);
    }
    bool IsDepositor() const override { return true; }
    bool IsActive() const override;
    int ldtmin = 0, ldtmax = 0;                           // days since the last deposit
    float ldvmin = 0, ldvmax = 0, mdvmin = 0, mdvmax = 0; // the last and the largest one, in US dollars
};
