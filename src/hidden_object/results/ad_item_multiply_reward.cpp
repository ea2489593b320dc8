/*
 * Runs one offer from choice to payout. UpdateAdItem picks the reward and an ad, ShowElement
 * displays them, and WatchButtonClick starts the ad, which ends in OnViewed or OnEndedUnseen.
 * ResetElement also clears this element's own events, so listeners must subscribe after
 * UpdateAdItem.
 */
#include "hidden_object/results/ad_item_multiply_reward.h"

#include "core/game/game_controller.h"
#include "engine/text/amount.h"
#include "engine/ui/text.h"
#include "network/server/game_server.h"
#include "persistence/storage_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

void UIAdItemMultiplyReward::Describe(ClassInfo<UIAdItemMultiplyReward>& c) {
    c.Base<Component>();
    FIELDS(c, rewardBeforeText, rewardAfterText, watchAdBlock, adLocation, rewardType, rewardMultiplier);
    METHODS(c, WatchButtonClick);
}

void UIAdItemMultiplyReward::UpdateAdItem(const std::vector<Products::Product>& products) {
    HideAdsBlock();
    ResetElement();
    const auto its = std::ranges::find(products, rewardType, &Products::Product::Type);
    // Leaves adUnit null, so ShowElement will keep the block hidden.
    if (its == products.end() || !GameServer::Instance().IsOnline()) return;
    rewardToMultiply = *its;
    adUnit = Game()->Ads()->GetAvailableUnit(adLocation);
    if (adUnit) Game()->Ads()->TrackAdAvailable(adUnit);
}

void UIAdItemMultiplyReward::ShowElement() {
    watchAdBlock->SetActive(CanViewAd());
    if (rewardBeforeText) rewardBeforeText->SetText(engine::AmountText(rewardToMultiply.Count()));
    if (rewardAfterText) rewardAfterText->SetText(engine::AmountText(rewardToMultiply.Count() * rewardMultiplier));
}

void UIAdItemMultiplyReward::ResetElement() {
    adUnit = nullptr;
    rewardToMultiply = {};
    Game()->Ads()->RemoveListener(this);
    OnApplyReward.Clear();
    OnAdsViewed.Clear();
}

void UIAdItemMultiplyReward::WatchButtonClick() {
    if (!GameServer::Instance().IsOnline()) {
        const Ref<BaseDialog> message = Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION);
        message->Open({}, {TypeMessage::ActionRequireNetwork});
        return message->OnDialogCompletelyClose.Add([] { GameServer::Instance().TryCheckServer(true); });
    }
    if (!CanViewAd()) return;
    AdsController& ads = *Game()->Ads();
    // Subscribed before ShowAd, so that an ad which ends at once is still noticed.
    ads.OnAdsViewed.Add(this, &UIAdItemMultiplyReward::OnViewed);
    ads.OnAdsClosed.Add(this, &UIAdItemMultiplyReward::OnEndedUnseen);
    ads.OnAdsFailed.Add(this, &UIAdItemMultiplyReward::OnEndedUnseen);
    HideAdsBlock();
    ads.ShowAd(adUnit);
}

void UIAdItemMultiplyReward::OnViewed() {
    // Adds just the difference: with 50 coins and a multiplier of 3, 50 * 2 = 100 are given here,
    // which makes the 150 shown as the amount after.
    const Products::Product extra = rewardToMultiply.Clone(rewardToMultiply.Count() * (rewardMultiplier - 1));
    extra.Use();
    OnApplyReward.Raise(extra.Count(), extra.Type());
    OnAdsViewed.Raise();
    // Comes after both events, which it clears. It also drops the ad unit, so the offer can't be
    // taken twice.
    ResetElement();
}

void UIAdItemMultiplyReward::OnEndedUnseen() {
    // The reward and the ad unit stay, so the player may try again; removing the listener keeps
    // the next try from subscribing twice.
    Game()->Ads()->RemoveListener(this);
    watchAdBlock->SetActive(CanViewAd());
}
