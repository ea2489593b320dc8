/*
 * Looks up a soft currency's settings in two lists. Find and HasItem use the available ones,
 * FindSprite the additional ones, and FindEffect tries the first list before the second.
 */
#include "economy/currency/currency_settings.h"

// Gives a copy. An unlisted kind gives a default item whose type still reads Coins, so judge it by
// its picture or effect, not by its type.
static CurrencySettings::CurrencySettingsItem
ItemOfType(const std::vector<CurrencySettings::CurrencySettingsItem>& items, SoftCurrencyType type) {
    for (const auto& item : items)
        if (item.type == type) return item;
    return {};
}

void CurrencySettings::Describe(ClassInfo<CurrencySettings>& c) {
    c.Base<Asset>();
    FIELDS(c, availableCurrency, additionalCurrency);
}

Ref<engine::Sprite> CurrencySettings::CurrencySettingsItem::GetSource() { return bundleSprite.GetSource(); }

CurrencySettings::CurrencySettingsItem CurrencySettings::Find(SoftCurrencyType type) const {
    return ItemOfType(availableCurrency, type);
}

bool CurrencySettings::HasItem(SoftCurrencyType type) const { return bool(Find(type).GetSource()); }

Ref<engine::Sprite> CurrencySettings::FindSprite(SoftCurrencyType type) const {
    return ItemOfType(additionalCurrency, type).GetSource();
}

Ref<engine::Layout> CurrencySettings::FindEffect(SoftCurrencyType type) const {
    const Ref<engine::Layout> own = Find(type).effect;
    return own ? own : ItemOfType(additionalCurrency, type).effect;
}
