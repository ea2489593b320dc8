#pragma once
#include "ui/windows/base_dialog.h"

// The windows of the boards. So far only what rewards ask of them: the ids of their anchors, and their counters.

class VorudUruzadeDialog : public BaseDialog {
public:
    static constexpr const char *FireflyAnchor = "candyFireflies", *CoinAnchor = "candyCoins";
    void ConfigFireflyHUDCounters(int itemsCount, float delay) {}
    void StartFireflyHUDCounting() {}
    void ShowCoins(int coins) {}
};

class DiceDialogAlpacas : public BaseDialog {
public:
    static constexpr const char* ToyShopAnchor = "alpacaToyShop";
};
