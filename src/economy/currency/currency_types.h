/*
 * Defines the two sets of currencies and the text name of each value. Their numbers differ: Coins
 * is 0 in SoftCurrencyType but 3 in CrossCurrency, so one can't be cast to the other.
 */
#pragma once
#include "prelude.h"

// The currencies that the player's progress counts itself.
enum class SoftCurrencyType { Coins, Keys, Stars };
inline void Describe(EnumNames<SoftCurrencyType>& names) {
    names.Add("Coins", SoftCurrencyType::Coins)
        .Add("Keys", SoftCurrencyType::Keys)
        .Add("Stars", SoftCurrencyType::Stars);
}

// Every currency there is, whoever counts it.
enum class CrossCurrency { Unknown, Frendies, SilverKeys, Coins, Keys, Christmas, ThanksgivingDay, Stars };
// A new kind needs its name here too; the currency manager's error line prints kinds by this type.
inline void Describe(EnumNames<CrossCurrency>& names) {
    names.Add("Unknown", CrossCurrency::Unknown)
        .Add("Frendies", CrossCurrency::Frendies)
        .Add("SilverKeys", CrossCurrency::SilverKeys)
        .Add("Coins", CrossCurrency::Coins)
        .Add("Keys", CrossCurrency::Keys)
        .Add("Christmas", CrossCurrency::Christmas)
        .Add("ThanksgivingDay", CrossCurrency::ThanksgivingDay)
        .Add("Stars", CrossCurrency::Stars);
}
