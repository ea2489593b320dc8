/*
 * Draws the savings: the icon over the garden, the stages of a bank that has several, and the
 * marks and presents on a progress bar. The icon reads the bank itself whenever it is updated. The
 * other views know nothing of the event; a window tells them which state, number, price or reward
 * to show. Only taps start here, and they open a tooltip or the reward details through the window
 * controller.
 */
#include "events/savings/piggy_bank_views.h"

#include "data/language/language.h"
#include "economy/rewards/rewards_list.h"
#include "economy/views/reward_views.h"
#include "events/savings/piggy_bank_event_item.h"
#include "events/special_events/parts/icon_parts.h"
#include "ui/hud/counters.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// ---- Over the garden

void UIPiggyBankSpecialEventIcon::Describe(ClassInfo<UIPiggyBankSpecialEventIcon>& c) {
    c.Base<UISpecialEventIcon>();
    FIELDS(c, uiCoinsBalance, mainView, iconSprites, enableUpdateArt);
}

void UIPiggyBankSpecialEventIcon::UpdateElement() {
    UISpecialEventIcon::UpdateElement();
    const Ref<PiggyBankCoreEventItem> bank = iconPart ? iconPart->EventItem.As<PiggyBankCoreEventItem>() : nullptr;
    if (!bank || !bank->IsAvailable()) return;
    if (uiCoinsBalance) {
        if (bank->IsFull())
            uiCoinsBalance->SetCoinsBalanceFull();
        else
            uiCoinsBalance->SetCoinsBalance(bank->Balance());
    }
    // Stages outside the list take the nearest sprite: with three sprites, stage 5 shows index 2.
    // The list must not be empty, because the clamp would then have an upper bound of -1.
    if (enableUpdateArt && mainView && !iconSprites.empty())
        mainView->SetSprite(iconSprites[size_t(std::clamp(bank->Stage, 0, int(iconSprites.size()) - 1))]);
}

// ---- A stage

void UIPiggyBankHamsterPart::Describe(ClassInfo<UIPiggyBankHamsterPart>& c) {
    c.Base<UIPiggyBankPart>();
    FIELDS(c, priceText, priceTextInactive, buyButton, buyButtonInactive, coinsBubble, bodyView, towerView,
           uiCoinsBalance, bwMaterial, toolTipLocalizationKey, width);
    METHODS(c, OnHamsterClick);
}

void UIPiggyBankHamsterPart::SetGrey(bool grey) {
    // The flag goes with the look, since OnHamsterClick answers only while the hamster is grey.
    isHamsterDisable = grey;
    for (const Ref<engine::Image>& view : {bodyView, towerView}) view->SetMaterial(grey ? bwMaterial : nullptr);
}

void UIPiggyBankHamsterPart::ShowState(bool toBuy, bool toEarn, bool bubble) {
    // Every state starts without grey, so SetNotAvailable has to grey the view after this call and
    // not before it.
    SetGrey(false);
    buyButton->SetActive(toBuy);
    buyButtonInactive->SetActive(toEarn);
    coinsBubble->SetActive(bubble);
}

void UIPiggyBankHamsterPart::SetCollected() {
    // The bubble is handed its own present state, so collecting a stage hides both buttons but
    // leaves the bubble as it was.
    ShowState(false, false, coinsBubble->IsActiveSelf());
    uiCoinsBalance->SetCoinsBalanceFull();
}

void UIPiggyBankHamsterPart::SetNotAvailable() {
    ShowState(false, false, false);
    SetGrey(true);
    uiCoinsBalance->SetOffAllElements();
}

void UIPiggyBankHamsterPart::SetProgressText(int progressValue) { uiCoinsBalance->SetCoinsBalance(progressValue); }
void UIPiggyBankHamsterPart::SetProgressText(int progressValue, int maxValue) {
    uiCoinsBalance->SetCoinsBalance(progressValue, maxValue);
}

void UIPiggyBankHamsterPart::SetPriceText(const std::string& price) {
    // Both buttons carry the price, so switching between them in ShowState needs no new text.
    for (const Ref<engine::Text>& text : {priceText, priceTextInactive}) text->SetText(price);
}

void UIPiggyBankHamsterPart::OnHamsterClick() {
    if (!isHamsterDisable) return;
    const Ref<engine::RectTransform> place = engine::RectTransform::Of(&Object());
    Windows()
        ->GetWindow(UIConstants::DIALOG_TEXT_TOOLTIP)
        ->Open({}, {place, Language::Get(toolTipLocalizationKey, "Common"), width});
}

// ---- On its bar

void UIPiggyBankProgressBarPart::Describe(ClassInfo<UIPiggyBankProgressBarPart>& c) {
    c.Base<UIProgressBarPart>();
    FIELDS(c, minCoinView, mediumCoinView, maxCoinView);
}

// Shows one view and hides the others. An empty reference matches none of them, which is how
// SetOffAllAdditionalViews hides all three; views that are not set are skipped.
void UIPiggyBankProgressBarPart::ShowCoinView(const Ref<SceneObject>& view) {
    for (const Ref<SceneObject>& each : {minCoinView, mediumCoinView, maxCoinView})
        if (each) each->SetActive(each == view);
}

void UIPiggyBankProgressBarGiftPart::Describe(ClassInfo<UIPiggyBankProgressBarGiftPart>& c) {
    c.Base<UIProgressBarPart>();
    METHODS(c, ProductInfoClick);
}

void UIPiggyBankProgressBarGiftPart::SetupPart(Shared<RewardsList> itsReward, const Ref<IUiRewardPrefabGetter>& views) {
    // Kept until a tap, when ProductInfoClick passes both on to the details window. The part
    // therefore has to be set up before it can show what is inside.
    reward = std::move(itsReward);
    viewSource = views;
}

void UIPiggyBankProgressBarGiftPart::ProductInfoClick() {
    const Ref<engine::RectTransform> place = engine::RectTransform::Of(&Object());
    Windows()->GetWindow("DetailRewardDialog")->Open({}, {reward, place, viewSource});
}
