#pragma once
#include "services/store/canvas_payments.h"
#include "services/store/store.h"
#include "shop/purchases/iap_products.h"

class IapController;

// The store behind the purchases.
class IPaymentSystem {
public:
    virtual ~IPaymentSystem() = default;
    virtual void InitializePaymentSystem(IapController& controller) = 0; // with the products that there are now
    virtual bool IsInitialized() const = 0;
    virtual void BuyProduct(const Shared<IIapProduct>& product) = 0;
    virtual bool IsRestorePurchasesRequired() const { return false; }
    virtual void RestorePurchases() = 0;
    virtual Shared<IIapProduct> CreateProductByData(const IIapProductData& data) = 0;
    // The player is asked for the money; the save knows of it.
    virtual void StartPurchase(const std::string& productKey, const std::string& claimId) {}
    virtual void ConfirmPurchase(const std::string& transactionId) {}              // what it gives is safe in the save
    virtual bool IsOnItsWay(const std::string& productKey) const { return false; } // paid, and not here yet
};

// The store of a mobile device. It tells of each purchase once more at every initialisation until that is confirmed.
class MobileStorePaymentSystem : public Watched, public IPaymentSystem, public IStoreListener {
public:
    virtual std::string GetStoreName() const = 0;
    virtual std::string GetInternalTxnId(const std::string& externalTxnId) const = 0;

    void InitializePaymentSystem(IapController& controller) override;
    bool IsInitialized() const override { return bool(storeController); }
    void BuyProduct(const Shared<IIapProduct>& product) override;
    void RestorePurchases() override;
    Shared<IIapProduct> CreateProductByData(const IIapProductData& data) override;
    void StartPurchase(const std::string& productKey, const std::string& claimId) override;
    void ConfirmPurchase(const std::string& transactionId) override;
    bool IsOnItsWay(const std::string& productKey) const override;

    void OnInitialized() override;
    void OnInitializeFailed(const std::string& reason) override;
    void ProcessPurchase(const StoreProduct& product) override;
    void OnPurchaseFailed(const StoreProduct& product, PurchaseFailureReason reason) override;
    void OnPurchaseDeferred(const StoreProduct& product) override;

protected:
    Ref<IapController> controller;

private:
    static inline Ref<RehearsalStore> storeController; // of the whole process
    std::vector<std::string> receipts;                 // of this run
};

class GoogleSStorePaymentSystem : public MobileStorePaymentSystem {
public:
    std::string GetStoreName() const override { return "GooglePlay"; }
    std::string GetInternalTxnId(const std::string& externalTxnId) const override { return "gp." + externalTxnId; }
};

class AppStorePaymentSystem : public MobileStorePaymentSystem {
public:
    std::string GetStoreName() const override { return "AppleAppStore"; }
    std::string GetInternalTxnId(const std::string& externalTxnId) const override { return "gc." + externalTxnId; }
};

// Gives everything at once.
class MockPaymentSystem : public GoogleSStorePaymentSystem {
public:
    void BuyProduct(const Shared<IIapProduct>& product) override;
};

// The social network's, for a game on one of its pages.
class FBPaymentSystem : public Watched, public IPaymentSystem {
public:
    enum class FBPaymentStatus { NotConsumed, ConsumedOnClient, WaitingForServer, ConsumedOnServer };
    struct FBPayment {
        std::string Id;
        FBPaymentStatus Status = FBPaymentStatus::NotConsumed;
    };
    void InitializePaymentSystem(IapController& controller) override;
    bool IsInitialized() const override { return bool(controller); }
    void BuyProduct(const Shared<IIapProduct>& product) override;
    void RestorePurchases() override {}
    Shared<IIapProduct> CreateProductByData(const IIapProductData& data) override;
    bool AddPayment(const std::string& id); // false for one that it knows
    std::string GetProductIdFromUrl(std::string url) const;

private:
    void OnPaid(const Shared<IIapProduct>& product, const CanvasPayments::Result& result);
    static std::string Address();
    Ref<IapController> controller;
    OrderedMap<std::string, FBPayment> payments;
};
