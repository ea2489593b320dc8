#pragma once
#include <string>

// Something that costs real money.
class IIapProduct {
public:
    virtual ~IIapProduct() = default;
    virtual std::string Key() const = 0;
    virtual std::string HistoryKey() const = 0; // under which its purchases are counted
    virtual float PriceUsd() const = 0;
    // As the player's store has it.
    virtual float GetPrice() const { return PriceUsd(); }
    virtual std::string GetCurrency() const { return "USD"; }
    virtual int OfferVersion() const = 0;
    // A cheaper purchase leaves the value of the last deposit as it was.
    virtual bool DontOverrideLastDepositHistory() const = 0;
};
