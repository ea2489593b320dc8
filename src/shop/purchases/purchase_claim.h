#pragma once
#include "economy/claims/claim.h"
#include "shop/purchases/i_iap_product.h"

// A purchase, from the moment at which the player is asked for the money until it is granted. It knows all that it
// needs for that, so that a pack which isn't sold any more is delivered too.
class PurchaseClaim : public Claim, public IIapProductData {
public:
    static void Describe(ClassInfo<PurchaseClaim>& c);
    PurchaseClaim() = default;
    PurchaseClaim(const IIapProduct& product, const std::string& sourceId, const std::string& promoTrigger);

    void Ask(Action<Answer> answer) override;
    void Pay() override;
    void OnSafe() override;
    bool IsRememberedOutside() const override { return true; } // the store delivers it until that is confirmed

    std::string Key() const override { return product; }
    std::string HistoryKey() const override { return history; }
    float UsdPrice() const override { return price; }
    std::vector<RewardData> CreateRewardsList() const override { return contents; }
    int OfferVersion() const override { return version; }
    bool DontOverrideLastDepositHistory() const override { return keepsLastDeposit; }

    std::string product, history;
    std::vector<RewardData> contents; // with the sum of coins that are saved somewhere
    float price = 0;
    int version = 0;
    bool keepsLastDeposit = false;
    std::string sourceId, promoTrigger;
    std::string transaction; // the store's number of it, once it is paid

private:
    int SavedCoins() const; // of the cat
};
