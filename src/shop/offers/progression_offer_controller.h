#pragma once
#include "core/conditions/condition.h"
#include "events/special_events/parts/icon_parts.h"
#include "shop/offers/i_offer.h"
#include "shop/offers/i_offer_controller.h"

struct IAPOfferHistory;

// One parcel on the ladder: how long it stays, and what comes after it. Times are seconds.
class OfferConfiguration : public Watched {
public:
    static void Describe(ClassInfo<OfferConfiguration>& c);
    const std::string& Name() const { return _name; } // of its pack, and in the save
    int ActiveTime() const;
    bool GetNextOfferCondition() const; // all nodes hold, whatever the condition itself wants

    std::string _name, _localizationKey;
    int _firstActiveTime = 0, _activeTime = 0; // the first time that the player sees it, and later
    int _cycles = 1;                           // after so many times comes the next
    int _coolDown = 0, _cooldownAfterPurchase = 0;
    Ref<Condition> _nexOfferCondition;
    int _increment = 1;
    std::string _offerIcon, _dialogId; // a layout, a window
};

class StarterPackConfiguration : public OfferConfiguration {
public:
    static void Describe(ClassInfo<StarterPackConfiguration>& c);
    std::string _offerAfterBought;
};

class ProgressionOfferConfiguration : public engine::Asset {
public:
    static void Describe(ClassInfo<ProgressionOfferConfiguration>& c);
    std::vector<Shared<OfferConfiguration>> StandartOffers() const {
        return {_standartOffers.begin(), _standartOffers.end()};
    }

    std::string _starterOfferName, _professionalOfferName; // the server's two groups
    std::string _offerAfterFirstAdditionalBuy;
    float _priceWithoutCooldown = 0;
    std::vector<std::string> _placements; // HUDs with its icon
    Ref<Condition> _condition;            // from when on there are any
    UISpecialEventIconAnchor anchor{};
    int iconPriority = 0;
    std::vector<Shared<StarterPackConfiguration>> _standartOffers;
    std::vector<Shared<OfferConfiguration>> _professionalOffers;
};

// The neighbours' parcels: one at a time, for some days, then none for a while. Who has bought gets larger ones.
class ProgressionOfferController : public Watched, public IOfferController {
public:
    static constexpr int Announced = 1; // the version under which a parcel is seen once its window has opened
    explicit ProgressionOfferController(Ref<ProgressionOfferConfiguration> configuration);
    ~ProgressionOfferController() override;
    void Initialize();

    std::string Name() const override { return "ProgressionOffer"; }
    bool CanShow(const std::string& trigger) override;
    using IOfferController::ShowOffer;
    void ShowOffer(const std::string& trigger) override;
    void Update() override;
    void OnProductPurchased(const Shared<IIapProduct>& product) override;

    bool IsCooldown() const;
    bool IsOfferActiveByTime() const;
    int GetSecondsLeft() const; // of the one that is there
    struct Parcel {
        Shared<IOffer> offer;
        Shared<IOfferPack> pack;
    };
    std::optional<Parcel> GetOffer(const std::string& offerId) const; // whether it is on sale now or not
    std::optional<float> GetOfferPriceUsd(const std::string& offerId) const;
    template <class T = OfferConfiguration> Shared<T> GetOfferConfiguration(const std::string& id) const {
        return Find(id).As<T>();
    }
    bool IsPromoOffer(const std::string& id) const;
    bool IsStarterOffer(const std::string& id) const;
    bool IsProfessionalOffer(const std::string& id) const;
    bool IsOfferValid(const std::string& id) const;
    std::vector<std::string> GetOffers() const;
    void SetActiveOffer(const std::string& id);
    void Reset();

private:
    static constexpr const char* ICON_ID = "ProgressionOfferIcon";
    using Ladder = std::vector<Shared<OfferConfiguration>>;
    struct Next {
        Shared<OfferConfiguration> offer;
        int64_t launch = 0;
    };
    Shared<OfferConfiguration> Find(const std::string& id) const;
    static IAPOfferHistory* Saved(); // null without a save
    bool HasBegun() const;
    void ListenToStory();
    bool Restart();
    void GoOn(const Ladder& ladder);
    void Begin(const std::string& id);
    Next AfterStarter(const IIapProduct& product, int64_t now) const;
    Next AfterProfessional(const IIapProduct& product, int64_t now) const;
    void ProcessNextOffer(const Next& next, int64_t now);
    void AddIcon();
    void RemoveIcon();

    Ref<ProgressionOfferConfiguration> _configuration; // none: it is off
    Ladder starters, professionals;
    std::string shownIcon; // the parcel that the icon is of
    bool _inited = false;
};

// Of the two groups only the parcel that is there now is on sale.
class ProgressionOfferFilter : public engine::Asset, public IOfferFilter {
public:
    OfferPacks Filter(const IOffer& offer, const OfferPacks& packs) const override;
};
struct BaseOfferFilter : IOfferFilter {
    OfferPacks Filter(const IOffer&, const OfferPacks& packs) const override { return packs; }
};
