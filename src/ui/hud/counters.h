#pragma once
#include "economy/currency/currency_types.h"
#include "economy/lives/lives_controller.h"
#include "engine/ui/control.h"
#include "engine/ui/slider.h"
#include "ui/text/text_formatters.h"
#include "ui/widgets/ui_updater.h"

class UISpecialEventHUDElement;

// A counter on the HUD that can be tapped.
class UIHUDElement : public Component {
public:
    static void Describe(ClassInfo<UIHUDElement>& c);
    // What a tutorial points at.
    engine::RectTransform& FUERect() const { return fueRect ? *fueRect : *engine::RectTransform::Of(&Object()); }
    virtual void UpdateView() {}
    virtual void SetButtonState(bool enabled);
    virtual void ButtonClick() {}
    bool LockButtonClick = false; // then taps do nothing

protected:
    bool IsButtonEnabled() const { return button && button->IsEnabled() && button->Interactable(); }
    Ref<engine::Button> button;

private:
    Ref<engine::RectTransform> fueRect;
};

// The player's energy: how much there is, when more comes, or how long it is endless.
class UIEnergyElement : public UIHUDElement {
public:
    static constexpr const char* SHEET_NAME = "Common";
    static void Describe(ClassInfo<UIEnergyElement>& c);

    void UpdateView() override;
    virtual void UpdateView(int newValue); // while it is still flying in
    void ShowPlus(bool offersMore);        // while energy can run out
    void UpdateLimitValue();
    void OnStarted() override;
    const Ref<engine::Text>& HeartsCountTextElement() const { return heartsCountTextElement; }

protected:
    // The kind of lives that it counts; none while there is no save.
    virtual Ref<BaseLives> Lives() const;
    virtual int RecoveryTimeLeft() const;
    virtual int InfinityTimeLeft() const;
    Ref<SceneObject> defaultHeart, alternativeHeart;

private:
    void ShowEndless();
    void ShowCount(int lives);
    void UpdateRecoveryTime();
    void UpdateEndlessTime();
    Routine FillSlider(float seconds);

    Ref<engine::Text> heartsCountTextElement, heartsTimerTextElement;
    Ref<engine::Slider> energySlider;
    Ref<UIUpdater> timerUpdater;
    Ref<SceneObject> recoveryTimer, heartPlusImg;
    std::string recoveryTextKey;
    Ref<engine::Image> energyView;
    Ref<engine::Sprite> energyDefaultSprite, energyUnlimSprite;
    int cachedMaxLimit = 0;
    RoutineHandle filling;
};

// The same for the energy of the buddy event.
class UIPinkEnergyElement : public UIEnergyElement {
public:
    using UIEnergyElement::UpdateView;
    void UpdateView() override;

protected:
    Ref<BaseLives> Lives() const override;
    int RecoveryTimeLeft() const override;
    int InfinityTimeLeft() const override;
};

// Keys and stars: a tap tells where to get more.
class UIKeysElement : public UIHUDElement {
public:
    static void Describe(ClassInfo<UIKeysElement>& c);
    void UpdateView() override;
    void ButtonClick() override;

protected:
    virtual const char* NotEnoughWindow() const;
    Ref<SceneObject> plus;
};
class UIStarsElement : public UIKeysElement {
protected:
    const char* NotEnoughWindow() const override;
};

// Where events put counters of their own.
class UIAdditionalHUDElement : public UIHUDElement {
public:
    Ref<UISpecialEventHUDElement> GetEventHUDElementInChildren(std::string_view elementId) const;
    std::vector<Ref<UISpecialEventHUDElement>> GetEventHUDElementsInChildren() const;
};

// The counter of an event's currency.
class CrossCurrencyUpdater : public Component {
public:
    static void Describe(ClassInfo<CrossCurrencyUpdater>& c);
    void InitCC();
    void ShowEvent();
    CrossCurrency Currency = CrossCurrency::Unknown;

private:
    Ref<engine::Text> Value;
    Ref<SceneObject> ThisObject;
};

// Leads from one location to the other, once the first is restored far enough.
namespace Palmcrest::UI::HUD::Elements {
class UISceneSwitchButton : public Component {
public:
    static void Describe(ClassInfo<UISceneSwitchButton>& c);
    void OnSceneSwitchButtonClick();
    void UpdateVisibility() { Object().SetActive(CanSwitchSceneButtonBeShown()); }
    static bool CanSwitchSceneButtonBeShown();
    void OnFrame() override { UpdateVisibility(); }
};
} // namespace Palmcrest::UI::HUD::Elements

// "3" bars of energy as the energy that they hold.
class BarsOfEnergyToEnergyAmount : public engine::Asset, public ITextFormatter {
public:
    static void Describe(ClassInfo<BarsOfEnergyToEnergyAmount>& c);
    std::string FormatString() const override { return format; }
    std::string Format(const std::vector<int>& args) const override;

private:
    std::string format;
};

// How many coins something holds; or that it is full.
class UICoinsBalanceDisplay : public Component {
public:
    static void Describe(ClassInfo<UICoinsBalanceDisplay>& c);
    void SetCoinsBalance(int value);
    void SetCoinsBalance(int value, int maxValue);
    void SetCoinsBalanceFull() { Show(false, true); }
    void SetOffAllElements() { Show(false, false); }
    const Ref<engine::Text>& CoinsText() const { return coinsText; }

private:
    void Show(bool count, bool full);
    Ref<SceneObject> coinsCountTextObj, coinsViewObj, coinsFullTextObj;
    Ref<engine::Text> coinsText;
};

// A piece of a path on a map.
class UITrackElement : public Component {
public:
    static void Describe(ClassInfo<UITrackElement>& c);
    void SetTrack(const Ref<engine::Sprite>& trackPicture, const Ref<engine::Sprite>& background);
    void FlipTrack(float x, float y, float z);

private:
    Ref<engine::Image> trackBG, track;
};
