#pragma once
#include "economy/currency/currency_types.h"
#include "prelude.h"

struct ICoins {
    virtual ~ICoins() = default;
    virtual void AddCoins(int addValue, bool earned, bool ignoreSave, bool refreshUI) = 0;
    virtual bool TrySpendCoins(int price, bool ignoreSave, bool refreshUI) { return false; }
};

// Every currency in one place, whoever counts it.
struct ICrossCurrencyManager {
    virtual ~ICrossCurrencyManager() = default;
    virtual int GetCurrency(CrossCurrency currency) = 0;
    virtual bool IsAvaliable(CrossCurrency currency) = 0; // in use at the moment
    virtual Ref<ICoins> FindForCoins() = 0;
};

// So far it only knows what the player's progress counts.
class CrossCurrencyManager : public Watched, public ICrossCurrencyManager {
public:
    int GetCurrency(CrossCurrency currency) override;
    bool IsAvaliable(CrossCurrency currency) override;
    Ref<ICoins> FindForCoins() override { return {}; }
};
