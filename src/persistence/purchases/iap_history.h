#pragma once
#include "persistence/purchases/max_payment.h"
#include "persistence/purchases/soft_bank_data.h"
#include "shop/offers/offer_histories.h"

class IIapProduct;

// The purchases of one product.
struct IAPHistoryItem {
    std::string productKey;
    int purchaseCount = 0;
    int64_t lastPurchaseUnixTime = 0;
    int offerVersion = 0; // the highest that was bought

    void AddPurchase(int count, int64_t time, int version);

    static void Describe(ClassInfo<IAPHistoryItem>& c) {
        c.Field("ProductKey", &IAPHistoryItem::productKey).Key("key");
        c.Field("PurchaseCount", &IAPHistoryItem::purchaseCount).Key("count");
        c.Field("LastPurchaseUnixTime", &IAPHistoryItem::lastPurchaseUnixTime).Key("lasttime");
        c.Field("OfferVersion", &IAPHistoryItem::offerVersion).Key("ov");
    }
};

struct IAPHistoryViewedOffer {
    std::string id;
    int offerVersion = 0; // the highest that was seen

    static void Describe(ClassInfo<IAPHistoryViewedOffer>& c) {
        c.MayBeNone();
        c.Field("Id", &IAPHistoryViewedOffer::id).Key("id");
        c.Field("OfferVersion", &IAPHistoryViewedOffer::offerVersion).Key("ov");
    }
};

// What the player bought for real money, and which offers were shown. Times are Unix seconds.
class IAPHistory {
public:
    IAPHistory();

    // After the rewards were granted.
    void AddNewPurchase(const IIapProduct& product);
    void WritePurchase(const std::string& key, int count, int64_t time, int offerVersion);
    bool IsProductPurchased(const IIapProduct* product) const;
    int GetPurchaseCount(const std::string& key) const;
    std::vector<Shared<IAPHistoryItem>> GetItems() const;
    Shared<IAPHistoryItem> GetItemByHistoryKey(const std::string& key) const;

    void AddOfferView(const std::string& offerId, int version);
    bool IsOfferViewed(const std::string& offerId, int version) const;
    std::vector<Shared<IAPHistoryViewedOffer>> GetViewedOffers() const;
    void RemoveAllOfferViews() { viewedOffers.clear(); }

    // What the store calls each purchase that was granted, so that none is granted twice.
    void AddTransaction(const std::string& id);
    bool KnowsTransaction(const std::string& id) const;

    bool IsDepositor() const { return !items.empty(); }
    int GetTotalDepositsCount() const;
    float GetAverageDepositValue() const;
    int GetTotalMoneySpentCeil() const { return int(std::ceil(totalMoneySpent)); }
    int GetDaysFromRegistration() const;
    int GetDaysWithoutPurchase() const;

    int64_t FirstLaunchUnixTime() const { return firstLaunchUnixTime; }
    void SetFirstLaunchUnixTime(int64_t time) {
        if (time > 0) firstLaunchUnixTime = time;
    }
    int64_t FirstPurchaseUnixTime() const { return firstPurchaseUnixTime; }
    void SetFirstPurchaseUnixTime(int64_t time) {
        if (firstPurchaseUnixTime == 0) firstPurchaseUnixTime = time;
    }
    int64_t LastPurchaseUnixTime() const { return lastPurchaseUnixTime; }

    // The payment tier of a new player begins at the highest price paid so far.
    void Fix();

    Shared<IAPOfferHistory> activeOffer = MakeShared<IAPOfferHistory>();
    Shared<IAPServerOfferHistory> serverActiveOffer = MakeShared<IAPServerOfferHistory>();
    Shared<IAPMultiOfferHistory> multiActiveOffer = MakeShared<IAPMultiOfferHistory>();
    Shared<SoftBankData> softBank = MakeShared<SoftBankData>();
    float totalMoneySpent = 0, lastDepositValue = 0, maxDepositValue = 0; // US dollars
    bool isBankFUEShowed = false;
    Shared<::MaxPayment> maxPayment = MakeShared<::MaxPayment>();

    // Of the level that is played; its analytics read and clear them.
    int depositsBeforeLevel = 0;
    bool newDepositOnLevel = false;
    float grossOnLevel = 0;
    void ClearBeforeLevels();

    static void Describe(ClassInfo<IAPHistory>& c);

private:
    void OnSerialize();
    void OnDeserialize();
    void Recalculate();

    SavedList<Shared<IAPHistoryItem>> itemsSerializationContainer; // the maps below as the save holds them
    SavedList<Shared<IAPHistoryViewedOffer>> viewedOffersSerializationContainer;
    SavedList<std::string> transactions; // the last ones
    OrderedMap<std::string, Shared<IAPHistoryItem>> items;
    OrderedMap<std::string, Shared<IAPHistoryViewedOffer>> viewedOffers;
    int64_t firstLaunchUnixTime, firstPurchaseUnixTime = 0, lastPurchaseUnixTime = 0;
};
