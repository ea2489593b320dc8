#pragma once
#include "economy/currency/currency_types.h"
#include "prelude.h"

// Every currency in one place, whoever counts it.
struct ICrossCurrencyManager {
    virtual ~ICrossCurrencyManager() = default;
    virtual int GetCurrency(CrossCurrency currency) = 0;
    virtual bool IsAvaliable(CrossCurrency currency) = 0; // in use at the moment
};

// So far it only knows what the player's progress counts.
class CrossCurrencyManager : public Watched, public ICrossCurrencyManager {
public:
    int GetCurrency(CrossCurrency currency) override;
    bool IsAvaliable(CrossCurrency currency) override;
};
