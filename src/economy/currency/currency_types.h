#pragma once

// The currencies that the player's progress counts itself.
enum class SoftCurrencyType : int { Coins = 0, Keys = 1, Stars = 2 };

// Every currency there is, whoever counts it.
enum class CrossCurrency : int {
    Unknown = 0,
    Frendies = 1,
    SilverKeys = 2,
    Coins = 3,
    Keys = 4,
    Christmas = 5,
    ThanksgivingDay = 6,
    Stars = 7,
};
