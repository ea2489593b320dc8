#pragma once
#include "analytics/records/named_records.h"
#include "shop/offers/i_offer.h"
#include "shop/purchases/iap_controller.h"

class PiggyBankCoreEventItem;

// Tells the makers what players do with the shop and its offers.
class OffersAnalytics {
public:
    struct TxnResultString {
        static void Describe(ClassInfo<TxnResultString>& c) { FIELDS(c, result, value, trackNewDepositor); }
        TXN_RESULT result = TXN_RESULT::NoResult;
        std::string value;
        bool trackNewDepositor = false;
    };
    static void Describe(ClassInfo<OffersAnalytics>& c) { FIELDS(c, segmentsMax, offersMax, txnResultStrings); }

    void OnBankOpen(const OfferPacks& packs); // some may be none
    void OnBankOpenMore();
    void OnBankPurchase(const Shared<IIapProduct>& product, TXN_RESULT result, bool isFullBankView);
    void OnOfferShowUp(const IOffer& offer);
    void OnOfferPurchase(const Shared<IIapProduct>& product, TXN_RESULT result, const IOffer& offer);
    void OnPiggyBankShow(const PiggyBankCoreEventItem& event, bool isAuto);
    void OnPiggyBankPurchase(const Shared<IIapProduct>& product, TXN_RESULT result, const PiggyBankCoreEventItem& event,
                             bool isAuto);

    // One that the player may buy now has come.
    static void TrackPromoAvailable(const std::string& name, int segmentId = 0, int packId = 0);
    // Of a pack; 0 without any.
    static int FirstSegment(const IOfferPack& pack);

private:
    std::vector<int> Segments() const;
    template <class Record> Record ShopRecord() const;
    template <class Record> Record OfferRecord(const IOffer& offer) const;
    template <class Record> Record PiggyBankRecord(const PiggyBankCoreEventItem& event, bool isAuto) const;
    template <class Record> static void SetPlayer(Record& record);
    // Null for a result that nobody asks about.
    const TxnResultString* Find(TXN_RESULT result) const;
    template <class Record>
    static void SetResult(Record& record, const TxnResultString& result, const IIapProduct& product);

    int segmentsMax = 4, offersMax = 4;
    std::vector<TxnResultString> txnResultStrings;
};
