#pragma once
#include "services/store/store.h"
#include "shop/purchases/i_iap_product.h"

class IPaymentSystem;

// The usual product; the others know more of their store.
class IapProduct : public IIapProduct {
public:
    explicit IapProduct(const IIapProductData& data);
    std::string Key() const override { return key; }
    std::string HistoryKey() const override { return historyKey; }
    std::vector<RewardData> Contents() const override { return contents; }
    float PriceUsd() const override { return priceUsd; }
    virtual double GetPriceDouble() const { return priceUsd; }
    int OfferVersion() const override { return offerVersion; }
    bool DontOverrideLastDepositHistory() const override { return dontOverrideLastDeposit; }
    // Besides all else, the coins that the save will hold under this key when it is bought. Empty: none.
    void SetDynamicCoins(const std::string& savedUnder);

private:
    std::string key, historyKey;
    std::vector<RewardData> contents;
    float priceUsd;
    int offerVersion;
    bool dontOverrideLastDeposit;
};

// One of the store on the player's device.
class IAPMobileProduct : public IapProduct {
public:
    explicit IAPMobileProduct(const IIapProductData& data);
    bool IsProductInitialized() const override { return MobileProductData.has_value(); }
    std::string GetPrice() const override;
    double GetPriceDouble() const override;
    std::string GetCurrency() const override;

    const std::string MobileKey;
    StoreProductType ProductType = StoreProductType::Consumable;
    std::optional<StoreProduct> MobileProductData; // once the store has told of it
};

// One of the social network's pages.
class FBProduct : public IapProduct {
public:
    explicit FBProduct(const IIapProductData& data) : IapProduct(data), FBKey(data.MobileStoreKey()) {}
    const std::string FBKey;
};

// All that can be bought for real money in this run, by its key.
class IAPProductsStorage {
public:
    // In the place of one with its key; made by that payment system.
    Shared<IIapProduct> AddProduct(const IIapProductData& data, IPaymentSystem& system);
    void AddProduct(const Shared<IIapProduct>& product); // unless its key is taken
    void AddAdditionalProduct(const Shared<IIapProduct>& product) { AddProduct(product); }
    void Remove(const std::string& key) { products.erase(key); }
    Shared<IIapProduct> GetItemByProductKey(const std::string& key) const; // or none
    std::vector<Shared<IIapProduct>> GetProducts() const;
    Shared<FBProduct> GetFbProductByFBKey(std::string_view fbKey) const;

private:
    OrderedMap<std::string, Shared<IIapProduct>> products;
};
