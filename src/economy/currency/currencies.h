/*
 * Gives each currency asset its kind and its way to a balance. CurrencySO holds the kind and the
 * availability flag; below it, SoftCurrencySO counts in the player's progress and
 * ResourceCurrencySO in the game resources. Coins, keys, stars and frendies also carry a face of
 * their own, which CrossCurrencyManagerImpl gets by casting the asset it found by kind. Both ways
 * reach the same balance, but differ in whether they save and refresh a counter.
 */
#pragma once
#include "economy/currency/cross_currency_manager.h"
#include "ui/windows/ui_events.h"

// A currency as a settings asset: it knows its kind and where in the save its balance lives.
class CurrencySO : public engine::Asset, public ICurrency {
public:
    static void Describe(ClassInfo<CurrencySO>& c);
    CrossCurrency GetCurrent() const override { return crossCurrency; }
    void SetActiveCurrency(bool status) override { isAccessible = status; }
    bool IsAvailable() const override { return isAccessible; }
    bool TrySpentCurrency(int value, bool refreshUI) override;

protected:
    // The manager finds the asset by this, so while it is Unknown a search for a real kind passes
    // it over.
    CrossCurrency crossCurrency = CrossCurrency::Unknown;

private:
    bool isAccessible = true; // an event switches its currency off when it ends
};

// ---- Those that the player's progress counts

class SoftCurrencySO : public CurrencySO {
public:
    void AddCurrency(int value) override;
    int GetCurrency() const override;
    void TakeCurrency(int value) override;

protected:
    // `kind` is what the manager searches by, `type` picks the balance in the progress. Both must
    // mean the same currency, or a change would land on another balance.
    SoftCurrencySO(CrossCurrency kind, SoftCurrencyType type, UIEventType counter) : type(type), counter(counter) {
        crossCurrency = kind;
    }
    // Doesn't check the balance: whoever passes a negative value must have done so.
    void Add(int value, bool ignoreSave, bool refreshUI);
    // A negative amount is a mistake of the caller: it throws.
    bool Substract(int amount, const char* what, bool ignoreSave);

private:
    SoftCurrencyType type;
    UIEventType counter;
};

class CoinCurrencySO : public SoftCurrencySO, public ICoins {
public:
    CoinCurrencySO() : SoftCurrencySO(CrossCurrency::Coins, SoftCurrencyType::Coins, UIEventType::CoinsUpdated) {}
    // Takes the coins' own path with ignoreSave false, so this general call saves and counts
    // towards the day's spending.
    bool TrySpentCurrency(int value, bool refreshUI) override { return TrySpendCoins(value, false, refreshUI); }
    bool TrySpendCoins(int amount, bool ignoreSave, bool refreshUI) override;
    void AddCoins(int addValue, bool earned, bool ignoreSave, bool refreshUI) override {
        Add(addValue, ignoreSave, refreshUI);
    }
};

class KeyCurrencySO : public SoftCurrencySO, public IKeys {
public:
    KeyCurrencySO() : SoftCurrencySO(CrossCurrency::Keys, SoftCurrencyType::Keys, UIEventType::KeysUpdated) {}
    void AddKeys(int addValue, bool ignoreSave, bool refreshUI) override { Add(addValue, ignoreSave, refreshUI); }
    bool TrySubstractKeys(int keysToSubstract) override { return Substract(keysToSubstract, "keys", true); }
};

class StarCurrencySO : public SoftCurrencySO, public IStars {
public:
    StarCurrencySO() : SoftCurrencySO(CrossCurrency::Stars, SoftCurrencyType::Stars, UIEventType::StarsUpdated) {}
    void AddStars(int addValue, bool ignoreSave, bool refreshUI) override { Add(addValue, ignoreSave, refreshUI); }
    bool TrySubstractStars(int starsToSubstract) override { return Substract(starsToSubstract, "stars", false); }
};

// ---- Those among the player's game resources

class ResourceCurrencySO : public CurrencySO {
public:
    static void Describe(ClassInfo<ResourceCurrencySO>& c);
    void AddCurrency(int value) override;
    int GetCurrency() const override;
    // Drops the answer of Take, so a caller that must know whether it was paid needs a spending
    // call.
    void TakeCurrency(int value) override { Take(value); }

protected:
    // True when the resource was used. Counters are left to the spending calls.
    bool Take(int value);
};

class FriendyCurrencySO : public ResourceCurrencySO, public IFriendly {
public:
    bool TrySpendFrendies(int value) override;
    void AddFrendies(int value) override;
    void UpdateFriendies() override;
};

// The currency of an event.
class CustomCurrencySO : public ResourceCurrencySO {
public:
    bool TrySpentCurrency(int value, bool refreshUI) override;
};
