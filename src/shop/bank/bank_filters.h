#pragma once
#include "core/conditions/condition.h"
#include "shop/offers/i_offer.h"

class UiPackElement;
using PackViews = std::vector<Ref<UiPackElement>>;

// Decides which packs a page of the bank shows, and in which order.
struct IBankFilter {
    virtual ~IBankFilter() = default;
    virtual int Weight() const = 0; // of those whose condition holds, the heaviest decides
    virtual PackViews Filter(int capacity, const PackViews& allPacks) const = 0; // below 1: any number
    virtual OfferPacks FilterCoins(const std::string& offerId, int capacity) const = 0;
    virtual bool GetCondition() = 0;
};

// By price, the cheapest first, or the dearest where "BankReverseCondition" holds. A neighbour's parcel comes before
// all.
class DefaultFilter : public engine::Asset, public IBankFilter {
public:
    static void Describe(ClassInfo<DefaultFilter>& c);
    int Weight() const override { return weight; }
    PackViews Filter(int capacity, const PackViews& allPacks) const override;
    OfferPacks FilterCoins(const std::string& offerId, int capacity) const override;
    bool GetCondition() override { return true; }
    int weight = 0;
};

class ProgressionOfferFilterSettings : public engine::Asset {
public:
    struct FilterSettings {
        static void Describe(ClassInfo<FilterSettings>& c) {
            FIELDS(c, condition, offerPacksMaxCount, offerPacks, coinsPacks);
        }
        Ref<Condition> condition;
        int offerPacksMaxCount = 0;
        std::vector<std::string> offerPacks; // of the offer "common"
        std::vector<std::string> coinsPacks; // of the offer "bank_default"
    };
    static void Describe(ClassInfo<ProgressionOfferFilterSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, settings);
    }
    const FilterSettings* GetSettings() const; // the first that holds, or null
    std::vector<FilterSettings> settings;
};

// Named packs, for players of some kind, on the page and in the row of coins that have room for so many.
class ProgressionBankFilter : public DefaultFilter {
public:
    static void Describe(ClassInfo<ProgressionBankFilter>& c);
    PackViews Filter(int capacity, const PackViews& allPacks) const override;
    OfferPacks FilterCoins(const std::string& offerId, int capacity) const override;
    bool GetCondition() override; // also chooses

private:
    bool TryGetOffers(const ProgressionOfferFilterSettings::FilterSettings& now);
    bool TryGetCoins(const ProgressionOfferFilterSettings::FilterSettings& now);
    Ref<ProgressionOfferFilterSettings> settings;
    int pageCapacity = 1, coinsCapacity = 3;
    std::vector<std::string> chosenKeys; // of the history
    OfferPacks chosenCoins;
};

class BankFiltersSO : public engine::Asset {
public:
    static void Describe(ClassInfo<BankFiltersSO>& c) {
        c.Base<Asset>();
        FIELDS(c, filters);
    }
    std::vector<Ref<DefaultFilter>> filters;
};
