#pragma once
#include "economy/currency/currency_types.h"
#include "persistence/bundles/references/asset_kinds.h"

// The soft currencies of the game: what a new player has of them, their pictures and their effects.
class CurrencySettings : public engine::Asset {
public:
    struct CurrencySettingsItem {
        static void Describe(ClassInfo<CurrencySettingsItem>& c) { FIELDS(c, type, startValue, bundleSprite, effect); }
        Ref<engine::Sprite> GetSource();

        SoftCurrencyType type = SoftCurrencyType::Coins;
        int startValue = 0;
        AssetBundleSprite bundleSprite;
        Ref<engine::Layout> effect;
    };
    static void Describe(ClassInfo<CurrencySettings>& c);

    CurrencySettingsItem Find(SoftCurrencyType type) const;      // an empty one when it isn't available
    bool HasItem(SoftCurrencyType type) const;                   // and its picture is there
    Ref<engine::Sprite> FindSprite(SoftCurrencyType type) const; // among the additional ones
    Ref<engine::Layout> FindEffect(SoftCurrencyType type) const;

    std::vector<CurrencySettingsItem> availableCurrency, additionalCurrency;
};
