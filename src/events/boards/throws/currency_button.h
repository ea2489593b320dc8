#pragma once
#include "engine/animation/tween.h"
#include "engine/ui/control.h"
#include "events/boards/throws/currency_logic.h"

namespace Currency {

// One of the looks of a button that pays: a picture and its price.
class CurrencyButtonView : public Component {
public:
    static void Describe(ClassInfo<CurrencyButtonView>& c);
    void Initialize(int cost);
    ::RewardType rewardType = ::RewardType::Coins;

private:
    Ref<engine::Text> costText; // none: it says only what
};

// Pays for a throw with what the event's presenter offers now. When that becomes something else the button turns over
// to its other look, and takes no press meanwhile: a quick thumb would pay coins.
class CurrencyButton : public Component {
public:
    struct ButtonView {
        static void Describe(ClassInfo<ButtonView>& c) { FIELDS(c, rewardType, buttonBgSprite); }
        ::RewardType rewardType = ::RewardType::Coins;
        Ref<engine::Sprite> buttonBgSprite;
    };
    static void Describe(ClassInfo<CurrencyButton>& c);
    Event<bool, ::RewardType> OnButtonClick; // whether it was paid, and with what
    Question<bool> OnCanSpendCurrency;
    Event<::RewardType> OnCurrencyViewChange;

    void Initialize(const Shared<ISpendCurrencyPresenter>& presenter);
    void ButtonClick();
    void UpdateView();
    void SetButtonActive(bool active);                          // looks as if it worked
    std::optional<::RewardType> GetCurrentCurrencyType() const; // that it shows

    void OnEnabled() override { isFirstOpenDice = true; }
    void OnDisabled() override;

private:
    void ShowCurrent();
    void Turn();

    std::vector<ButtonView> buttonViews;
    float turnSeconds = 0.3f;
    Shared<ISpendCurrencyPresenter> spendCurrencyPresenter;
    std::optional<CurrencyData> current; // that it shows
    bool isFirstOpenDice = true;         // it doesn't turn over before somebody has seen it
    engine::Tween turning;
};

} // namespace Currency
