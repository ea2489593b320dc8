#pragma once
#include "economy/rewards/base_reward.h"

class RewardsList;

// Something that costs real money. The catalogue may make a new one for the same key at any time: keep the key.
class IIapProduct {
public:
    virtual ~IIapProduct() = default;
    virtual std::string Key() const = 0;
    virtual std::string HistoryKey() const = 0; // under which its purchases are counted
    // What it gives, as it would be granted now.
    virtual std::vector<RewardData> Contents() const { return {}; }
    Shared<::RewardsList> GetRewardsList() const;
    int GetTotalCoinsValue() const;

    virtual float PriceUsd() const = 0; // for sorting, history and analytics
    // As the player's store has it; until that knows the product, as its maker does.
    virtual bool IsProductInitialized() const { return true; }
    virtual std::string GetPrice() const;
    virtual std::string GetCurrency() const { return "USD"; }

    virtual int OfferVersion() const = 0; // of the offer that it came from
    // A cheaper purchase leaves the value of the last deposit as it was.
    virtual bool DontOverrideLastDepositHistory() const = 0;
};

// As one writes it in the player's language: "€4.99", "4,99 €".
std::string PriceText(const std::string& price, const std::string& currency);
std::string PriceText(const IIapProduct& product);

// What products are made from: an asset of the game, or a record of its server.
struct IIapProductData {
    virtual ~IIapProductData() = default;
    virtual std::string Key() const = 0;
    virtual std::string ProductType() const { return "Consumable"; } // a StoreProductType by its name
    virtual std::string HistoryKey() const { return Key(); }
    virtual float UsdPrice() const = 0;
    virtual std::string MobileStoreKey() const { return Key(); } // by which the store knows it
    virtual std::vector<RewardData> CreateRewardsList() const = 0;
    virtual bool DontOverrideLastDepositHistory() const { return false; }
    virtual int OfferVersion() const { return 0; }
};
