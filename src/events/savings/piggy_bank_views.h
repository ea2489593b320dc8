#pragma once
#include "events/special_events/hud/special_event_icons.h"
#include "ui/progress/progress_bars.h"

class RewardsList;
class UICoinsBalanceDisplay;
struct IUiRewardPrefabGetter;

// What the windows of the piggy bank are put together from.

// The piggy bank over the garden, with the coins in it.
class UIPiggyBankSpecialEventIcon : public UISpecialEventIcon {
public:
    static void Describe(ClassInfo<UIPiggyBankSpecialEventIcon>& c);
    void UpdateElement() override;

private:
    Ref<UICoinsBalanceDisplay> uiCoinsBalance;
    Ref<engine::Image> mainView;
    std::vector<Ref<engine::Sprite>> iconSprites; // one a stage, the last for all that follow
    bool enableUpdateArt = false;
};

// One stage of a piggy bank that has several.
class UIPiggyBankPart : public Component {
public:
    static void Describe(ClassInfo<UIPiggyBankPart>& c) { c.Base<Component>(); }
    virtual void SetAvailableToEarn() {}
    virtual void SetAvailableToBuy() {}
    virtual void SetNotAvailable() {}
    virtual void SetCollected() {}
    virtual void SetProgressText(int progressValue) {}
    virtual void SetProgressText(int progressValue, int maxValue) {}
    virtual void SetPriceText(const std::string& price) {}
};

// Grey until its turn comes; a tap says why.
class UIPiggyBankHamsterPart : public UIPiggyBankPart {
public:
    static void Describe(ClassInfo<UIPiggyBankHamsterPart>& c);
    void SetAvailableToEarn() override { ShowState(false, true, true); }
    void SetAvailableToBuy() override { ShowState(true, false, true); }
    void SetNotAvailable() override;
    void SetCollected() override;
    void SetProgressText(int progressValue) override;
    void SetProgressText(int progressValue, int maxValue) override;
    void SetPriceText(const std::string& price) override;
    void OnHamsterClick();

private:
    void ShowState(bool toBuy, bool toEarn, bool bubble);
    void SetGrey(bool grey);

    Ref<engine::Text> priceText, priceTextInactive;
    Ref<SceneObject> buyButton, buyButtonInactive, coinsBubble;
    Ref<engine::Image> bodyView, towerView;
    Ref<UICoinsBalanceDisplay> uiCoinsBalance;
    Ref<engine::Material> bwMaterial;
    std::string toolTipLocalizationKey = "HamsterBank.Description";
    float width = 480; // of the tooltip
    bool isHamsterDisable = false;
};

// A mark on its bar, with few, some or many coins.
class UIPiggyBankProgressBarPart : public UIProgressBarPart {
public:
    static void Describe(ClassInfo<UIPiggyBankProgressBarPart>& c);
    void SetMinAdditionalImage() { ShowCoinView(minCoinView); }
    void SetMediumAdditionalImage() { ShowCoinView(mediumCoinView); }
    void SetMaxAdditionalImage() { ShowCoinView(maxCoinView); }
    void SetOffAllAdditionalViews() { ShowCoinView({}); }

private:
    void ShowCoinView(const Ref<SceneObject>& view);
    Ref<SceneObject> minCoinView, mediumCoinView, maxCoinView;
};

// A present on it. A tap shows what is inside.
class UIPiggyBankProgressBarGiftPart : public UIProgressBarPart {
public:
    static void Describe(ClassInfo<UIPiggyBankProgressBarGiftPart>& c);
    void SetupPart(Shared<RewardsList> reward, const Ref<IUiRewardPrefabGetter>& viewSource);
    void SetActiveGiftView(bool active) { Image()->Object().SetActive(active); }
    void ProductInfoClick();

private:
    Shared<RewardsList> reward;
    Ref<IUiRewardPrefabGetter> viewSource;
};
