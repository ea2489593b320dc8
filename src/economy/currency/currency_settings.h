#pragma once
#include "economy/currency/currency_types.h"
#include "engine/assets/asset.h"
#include "prelude.h"

// The soft currencies of the game and what a new player has of them.
class CurrencySettings : public engine::Asset {
public:
    struct CurrencySettingsItem {
        SoftCurrencyType type = SoftCurrencyType::Coins;
        int startValue = 0;

        static void Describe(ClassInfo<CurrencySettingsItem>& c) { FIELDS(c, type, startValue); }
    };
    std::vector<CurrencySettingsItem> availableCurrency;

    static void Describe(ClassInfo<CurrencySettings>& c) {
        c.Base<engine::Asset>();
        FIELDS(c, availableCurrency);
    }
};
