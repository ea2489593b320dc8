/*
 * Reads and writes balances in the save, not in the assets: soft currencies through the progress
 * data, the others through the game resources. AddCurrency only writes a soft balance; Add puts
 * saving and the counter on top of it, and the spending paths call Add with a negative amount once
 * the balance has been checked. Resource currencies are spent through Take, whose answer decides
 * whether a counter is refreshed. Reading without a save gives 0, while changing needs one.
 */
#include "economy/currency/currencies.h"

#include "economy/amounts.h"
#include "economy/hud_counters.h"
#include "persistence/progress/progress_data.h"
#include "persistence/resources/game_resources_block.h"
#include "persistence/storage_controller.h"

void CurrencySO::Describe(ClassInfo<CurrencySO>& c) {
    c.Base<Asset>();
    FIELDS(c, isAccessible);
}

bool CurrencySO::TrySpentCurrency(int, bool) {
    Log::Error(LogName() + ": TrySpentCurrency is not implemented for this currency");
    return false;
}

// ---- Coins, keys, stars

int SoftCurrencySO::GetCurrency() const { return HasSave() ? Save()->Progress()->GetCurrency(type) : 0; }

void SoftCurrencySO::AddCurrency(int value) {
    Save()->Progress()->SetCurrency(SaturatedSum(GetCurrency(), value), type);
}

// A negative value is ignored, since -value would add. With 5 held, taking 7 leaves 5.
void SoftCurrencySO::TakeCurrency(int value) {
    if (value >= 0 && GetCurrency() >= value) AddCurrency(-value);
}

// The balance is written first, so that both the save and the counter get the new one.
void SoftCurrencySO::Add(int value, bool ignoreSave, bool refreshUI) {
    AddCurrency(value);
    if (!ignoreSave) Save()->SaveAll();
    if (refreshUI) HudCounters::Show(counter, GetCurrency());
}

bool SoftCurrencySO::Substract(int amount, const char* what, bool ignoreSave) {
    if (amount < 0) throw std::invalid_argument(what + std::string(" to substract must be greater or equal than zero"));
    if (GetCurrency() < amount) return false;
    Add(-amount, ignoreSave, true);
    return true;
}

// The day's spending is counted before Add, so that a save made there holds it together with the
// new balance.
bool CoinCurrencySO::TrySpendCoins(int amount, bool ignoreSave, bool refreshUI) {
    if (amount < 0 || GetCurrency() < amount) return false;
    int& spentToday = Save()->Progress()->coinsSpendCurrentDay;
    spentToday = SaturatedSum(spentToday, amount);
    Add(-amount, ignoreSave, refreshUI);
    return true;
}

// ---- The others

void ResourceCurrencySO::Describe(ClassInfo<ResourceCurrencySO>& c) {
    c.Base<CurrencySO>();
    // The kind is set through the settings here, whereas soft currencies fix it in their
    // constructors.
    c.Property("crossCurrency", &ResourceCurrencySO::GetCurrent,
               [](ResourceCurrencySO& self, CrossCurrency kind) { self.crossCurrency = kind; });
}

int ResourceCurrencySO::GetCurrency() const {
    return HasSave() ? Save()->SavesData()->gr->GetResourceAmount(crossCurrency) : 0;
}

void ResourceCurrencySO::AddCurrency(int value) { Save()->SavesData()->gr->AddResources(crossCurrency, value); }

// The sign is checked first, so a negative value doesn't reach UseResource.
bool ResourceCurrencySO::Take(int value) {
    return value >= 0 && Save()->SavesData()->gr->UseResource(crossCurrency, value);
}

bool FriendyCurrencySO::TrySpendFrendies(int value) {
    if (!Take(value)) return false;
    UpdateFriendies();
    return true;
}

void FriendyCurrencySO::AddFrendies(int value) {
    AddCurrency(value);
    UpdateFriendies();
}

void FriendyCurrencySO::UpdateFriendies() { HudCounters::Show(HudCounters::Frendies, GetCurrency()); }

bool CustomCurrencySO::TrySpentCurrency(int value, bool) {
    if (!Take(value)) return false;
    HudCounters::Show(UIEventType::Currency, GetCurrency());
    return true;
}
