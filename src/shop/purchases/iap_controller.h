#pragma once
#include "core/singletons/mono_singleton.h"
#include "shop/bank/bank_parameters.h"
#include "shop/purchases/iap_products.h"
#include "shop/purchases/payment_systems.h"

class PurchaseClaim;
class PurchaseRewardDialogController;
struct IAPParameters;

// How a purchase stands, as whoever sells sees it.
enum class TXN_RESULT {
    NoResult,
    Completed, // all is granted
    Refused,
    Canceled, // by the player
    Pending,  // it is paid, and the grant follows
    Error,
    Validated, // the grant begins
    InternalError,
    ProductUnavailableToPurchase,
    ProductNotExist,
    UninitializedStore,
    Exception,
    OfferProductNotExist,
};
void Describe(EnumNames<TXN_RESULT>& names);

namespace TXN_RESULT_EXTENTION {
inline bool IsError(TXN_RESULT result) {
    return result != TXN_RESULT::NoResult && result != TXN_RESULT::Completed && result != TXN_RESULT::Pending &&
           result != TXN_RESULT::Validated;
}
} // namespace TXN_RESULT_EXTENTION

class IAPSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<IAPSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, sleepTimeForUpdate);
    }
    int sleepTimeForUpdate = 300; // seconds of pause after which the offers are fetched anew; below 0: never
};

// Ids of purchases that stay the same until they are used.
class IAPInternal {
public:
    std::string GetStoreId() const { return "gp"; }
    std::string GetInternalId(const std::string& productKey) const;
};

// The one way to buy for real money. Where a purchase began, its product, what that holds and its price are in the save
// (PurchaseClaim) before the store is asked; what it gives, the purchase history and the store's own number of it are
// one save; and only when that is safe on the disk is the store told. So each payment is granted exactly once, whenever
// the game ends.
//
// A window that sells says where it stands (SourceParams), asks CanBuyNow and calls BuyProductID. Its callback may come
// up to three times, and the window may be gone by then.
class IapController : public MonoSingleton<IapController> {
public:
    void Init() override;
    void InitializePaymentSystem() { PaymentSystem->InitializePaymentSystem(*this); } // again when products have come
    bool IsInitialized() const { return PaymentSystem && PaymentSystem->IsInitialized(); }
    // Else the player is told why not, and the store is asked to open.
    static bool CanBuyNow();
    void BuyProductID(const Shared<IIapProduct>& product, Action<Shared<IIapProduct>, TXN_RESULT> callback);
    void BuySubscription(const std::string& productKey, Action<TXN_RESULT> callback);
    void RestorePurchases() { PaymentSystem->RestorePurchases(); }
    Shared<IIapProduct> GetProduct(const std::string& key) const { return ProductsStorage.GetItemByProductKey(key); }
    void ShowThankForPurchaseWindow();

    Event<> OnIapSystemInitialized;
    Event<Shared<IIapProduct>> OnProductPurchase; // all of it is granted

    IAPProductsStorage ProductsStorage;
    Shared<IPaymentSystem> PaymentSystem;
    IAPInternal Internal;
    SourceParameters SourceParams; // where the next purchase begins
    Ref<IAPSettings> Settings() const;

    // ---- Payment systems report here.
    void OnPaymentSystemInitialized();
    void OnProductStatusChanged(const Shared<IIapProduct>& product, TXN_RESULT result) { callback(product, result); }
    void OpenClaim(const IIapProduct& product); // throws when the save can't hold it
    // False while there is no session to grant it in; then the store is asked again as soon as there is.
    bool OnPaid(const StoreProduct& sold);
    void OnPurchaseFailed(const StoreProduct& sold, TXN_RESULT result);
    // Without a claim.
    void GrantNow(const IIapProduct& product, const StoreProduct* sold, bool isWaitedFor = true);
    void OnSessionStarted();

private:
    void Grant(const Shared<PurchaseClaim>& claim, const StoreProduct* sold, bool isWaitedFor);
    void Announce(const Shared<IIapProduct>& product, const StoreProduct* sold, IAPParameters& record);

    Action<Shared<IIapProduct>, TXN_RESULT> callback; // of the latest purchase
    Shared<PurchaseRewardDialogController> rewardDialogs;
    bool owesDelivery = false;
};
