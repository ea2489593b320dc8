#pragma once
#include "shop/purchases/iap_controller.h"

class RewardsList;
struct IOffer;

// One pack of an offer or of the bank.
struct IOfferPack {
    virtual ~IOfferPack() = default;
    virtual const IIapProduct& GetIapProduct() const = 0;
    virtual const IIapProduct* GetPreviousIapProduct() const = 0; // at the price before, or null
    virtual const RewardsList& GetRewardsList() const = 0;
    virtual int GetPercent() const = 0;
};

// Hears of purchases. So far nobody listens.
namespace OffersAnalytics {
inline void OnOfferPurchase(const IIapProduct& product, TXN_RESULT result, const IOffer& offer) {}
inline void OnBankPurchase(const IIapProduct& product, TXN_RESULT result, bool fullPage) {}
} // namespace OffersAnalytics
