#pragma once
#include "core/singletons/mono_singleton.h"
#include "shop/purchases/i_iap_product.h"

enum class TXN_RESULT { Success, Failed };

// Sells for real money. So far the store is closed.
class IapController : public MonoSingleton<IapController> {
public:
    bool IsOpen() const { return false; } // else nobody needs to wait for it
    bool IsInitialized() const { return false; }
    void InitializePaymentSystem() {}
    void BuyProductID(const IIapProduct& product, const Action<const IIapProduct&, TXN_RESULT>& callback) {
        callback(product, TXN_RESULT::Failed);
    }
    // Starts it, once it is paid.
    void BuySubscription(const std::string& productKey, const Action<TXN_RESULT>& callback) {
        callback(TXN_RESULT::Failed);
    }
    Shared<IIapProduct> GetProduct(std::string_view key) const { return {}; } // or none
};
