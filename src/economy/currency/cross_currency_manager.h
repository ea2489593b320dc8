#pragma once
#include "economy/currency/currency_types.h"
#include "engine/assets/asset.h"
#include "prelude.h"

// One currency. Adding and taking here neither save nor tell the counters.
struct ICurrency {
    virtual ~ICurrency() = default;
    virtual CrossCurrency GetCurrent() const = 0;
    virtual void AddCurrency(int value) = 0;
    virtual int GetCurrency() const = 0;
    virtual void SetActiveCurrency(bool status) = 0;
    virtual bool IsAvailable() const = 0;
    virtual void TakeCurrency(int value) = 0; // nothing, when there isn't enough
    // Only coins and the currencies of events; the others are spent through their own faces below.
    virtual bool TrySpentCurrency(int value, bool refreshUI) = 0;
};

// Spending answers false and changes nothing when the balance is short. `ignoreSave`: the caller saves later;
// `refreshUI`: the counters show the new balance at once, instead of when something has flown there.
struct ICoins {
    virtual ~ICoins() = default;
    virtual bool TrySpendCoins(int amount, bool ignoreSave, bool refreshUI) = 0;
    virtual void AddCoins(int addValue, bool earned, bool ignoreSave, bool refreshUI) = 0;
};
struct IKeys {
    virtual ~IKeys() = default;
    virtual void AddKeys(int addValue, bool ignoreSave, bool refreshUI) = 0;
    virtual bool TrySubstractKeys(int keysToSubstract) = 0; // the caller saves, together with what they paid for
};
struct IStars {
    virtual ~IStars() = default;
    virtual void AddStars(int addValue, bool ignoreSave, bool refreshUI) = 0;
    virtual bool TrySubstractStars(int starsToSubstract) = 0; // saves
};
struct IFriendly {
    virtual ~IFriendly() = default;
    virtual bool TrySpendFrendies(int value) = 0;
    virtual void AddFrendies(int value) = 0;
    virtual void UpdateFriendies() = 0;
};

// Every currency in one place, whoever counts it: Game()->CurrencyGetter().
struct ICrossCurrencyManager {
    virtual ~ICrossCurrencyManager() = default;
    virtual int GetCurrency(CrossCurrency currency) = 0;
    virtual void AddCurrency(CrossCurrency currency, int value) = 0;
    virtual void TakeCurrency(CrossCurrency currency, int value) = 0;
    virtual void SetActiveCurrency(CrossCurrency currency, bool status) = 0;
    virtual bool IsAvaliable(CrossCurrency currency) = 0; // in use at the moment
    virtual bool TrySpentCurrency(CrossCurrency currency, int value, bool refreshUI) = 0;
    virtual Ref<ICoins> FindForCoins() = 0;
    virtual Ref<IKeys> FindForKeys() = 0;
    virtual Ref<IStars> FindForStars() = 0;
    virtual Ref<IFriendly> FindForFriendly() = 0;
};

// The list of the currencies' assets. A kind that isn't in it reads as 0; changing it is an error line.
class CrossCurrencyManagerImpl : public engine::Asset, public ICrossCurrencyManager {
public:
    static void Describe(ClassInfo<CrossCurrencyManagerImpl>& c);
    int GetCurrency(CrossCurrency currency) override;
    void AddCurrency(CrossCurrency currency, int value) override;
    void TakeCurrency(CrossCurrency currency, int value) override;
    void SetActiveCurrency(CrossCurrency currency, bool status) override;
    bool IsAvaliable(CrossCurrency currency) override;
    bool TrySpentCurrency(CrossCurrency currency, int value, bool refreshUI) override;
    Ref<ICoins> FindForCoins() override { return Needed(CrossCurrency::Coins).As<ICoins>(); }
    Ref<IKeys> FindForKeys() override { return Needed(CrossCurrency::Keys).As<IKeys>(); }
    Ref<IStars> FindForStars() override { return Needed(CrossCurrency::Stars).As<IStars>(); }
    Ref<IFriendly> FindForFriendly() override { return Needed(CrossCurrency::Frendies).As<IFriendly>(); }

    std::vector<Ref<ICurrency>> SO;

private:
    Ref<ICurrency> Find(CrossCurrency currency) const;
    Ref<ICurrency> Needed(CrossCurrency currency) const;
};
