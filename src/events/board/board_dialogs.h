#pragma once
#include "engine/ui/control.h"
#include "ui/windows/base_dialog.h"

// The windows of the boards. So far only what rewards and tutorials ask of them.

class BoardEventDialog : public BaseDialog {
public:
    Ref<engine::Button> CurrencyButton; // starts a roll, whose outcome is settled at once
    Ref<SceneObject> fueRollButton;
    Event<> OnStartRollEvent, OnFinishRollEvent;
};

class VorudUruzadeDialog : public BoardEventDialog {
public:
    static constexpr const char *FireflyAnchor = "candyFireflies", *CoinAnchor = "candyCoins";
    void ConfigFireflyHUDCounters(int itemsCount, float delay) {}
    void StartFireflyHUDCounting() {}
    void ShowCoins(int coins) {}

    Ref<SceneObject> fueFirefly;
    bool IsFueActive = false; // it offers no tickets as it opens
};

class DiceDialog : public BoardEventDialog {
public:
    void ClearOldRank() {}

    Ref<SceneObject> fueTickets;
    Event<int> OnPostPointsFinish;
    Holds OnPostRoutineCompleted; // a roll doesn't finish while there is one
};

class DiceDialogAlpacas : public DiceDialog {
public:
    static constexpr const char* ToyShopAnchor = "alpacaToyShop";
    void OpenToysDialog() {}

    Ref<SceneObject> AlpacaToyShopButton;
};
