/*
 * Shows what a purchase gave and, after the first one, the gift that came with it.
 * ShowRewardProcessDialog opens a window of thanks, its callback presents the rewards, and closing
 * those leads on to the window for the first purchase. The settings asset picks the reward window
 * by the product's key and holds the first gift, which GrantFirstPurchaseReward gives apart from
 * any window. The small dialogs at the end stand alone.
 */
#include "shop/purchases/purchase_reward_dialogs.h"

#include "analytics/analytics_constants.h"
#include "analytics/builders/rewards.h"
#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "data/experiments/ab_helper.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/gifts.h"
#include "economy/hud_counters.h"
#include "economy/lives/lives_controller.h"
#include "economy/streams/reward_anim_controller.h"
#include "economy/views/reward_strip.h"
#include "engine/ui/image.h"
#include "journal/belongings/shop_element.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

void PurchaseRewardDialogSettings::Describe(ClassInfo<PurchaseRewardDialogSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, customDialogs, defaultDialogId, firstPurchaseReward);
}

Ref<PurchaseRewardDialogSettings> PurchaseRewardDialogSettings::Get() {
    return AssetBundlesLoader::Instance()->GetBundleAssetByName<PurchaseRewardDialogSettings>(
        "settings", "PurchaseRewardDialogSettings");
}

// Gives the gift and opens nothing; the claim calls it while it pays, and the window comes later
// from ShowFirstPurchaseRewardDialog. Without settings or a gift in them, nothing happens.
void PurchaseRewardDialogSettings::GrantFirstPurchaseReward() {
    if (const auto settings = Get(); settings && settings->firstPurchaseReward) settings->firstPurchaseReward->Use();
}

// The first entry with this key wins. The result refers to a string inside the asset, so a caller
// that keeps it for later needs a copy, as ShowRewardProcessDialog makes.
const std::string& PurchaseRewardDialogSettings::GetRewardDialogId(const std::string& rewardId) const {
    const auto custom = std::ranges::find(customDialogs, rewardId, &RewardDialogData::rewardId);
    return custom == customDialogs.end() ? defaultDialogId : custom->dialogId;
}

// ---- One window after the other

bool PurchaseRewardDialogController::ShouldGiveFirstPurchaseReward() { return !Save()->IAPHistory()->IsDepositor(); }

static std::vector<Products::Product> AsProducts(const std::vector<RewardData>& contents) {
    std::vector<Products::Product> products;
    for (const RewardData& each : contents) {
        const Shared<BaseReward> reward = BaseReward::CreateRewardByRewardData(each);
        // Saved coins are shown as ordinary coins, with the sum that the contents carry.
        if (each.type == RewardType::DynamicCoinReward)
            products.push_back(Products::Of(RewardType::Coins, each.amount));
        else
            products.push_back(Products::Of(reward->ShownType(), reward->ShownAmount()));
    }
    // What has no Source is dropped, so the list can end up empty although the contents were not.
    // The caller checks for that.
    std::erase_if(products, [](const Products::Product& product) { return !product.Source(); });
    return products;
}

void PurchaseRewardDialogController::ShowRewardProcessDialog(const Shared<IIapProduct>& product,
                                                             const std::vector<RewardData>& contents,
                                                             bool isWaitedFor) {
    const auto settings = PurchaseRewardDialogSettings::Get();
    // Without settings the name stays empty, and the reward window is then skipped further down.
    const std::string window = settings ? settings->GetRewardDialogId(product->Key()) : std::string();
    // Takes the flag and clears it in one step, so that the next purchase doesn't show the first
    // gift again. The callbacks hold the value taken here.
    const bool isFirst = std::exchange(shouldGiveFirstPurchaseReward, false);
    const Action<> thenFirst([isFirst] {
        if (!isFirst) return;
        ShowFirstPurchaseRewardDialog();
        TrackFirstPurchase();
    });
    // Holds copies of everything, because it may run long after this method has returned, when the
    // contents passed by reference may be gone.
    const auto show = [products = AsProducts(contents), window, key = product->Key(),
                       thenFirst](PopupCallbackParameters) {
        // With nothing to present the chain still goes on, or the first gift would never be shown.
        if (window.empty() || products.empty()) return thenFirst();
        // The window for the first purchase waits until this one is closed; the tracking below
        // doesn't wait.
        Gifts::Present(products, {.window = window, .closed = [thenFirst](PopupCallbackParameters) { thenFirst(); }});
        AnalyticsUtils::TrackRewards(products, key);
    };
    // Opens the thanks at once and leaves the queue out of it. Both ways lead into the same
    // callback.
    if (isWaitedFor) return Windows()->GetWindow("SuccessDialog")->Open(show, {TypeMessage::IAPSuccessful});
    const Action<Ref<BaseDialog>> open(
        [show](const Ref<BaseDialog>& thanks) { thanks->OpenInQueue(show, {TypeMessage::IAPSuccessful}); });
    // The queue decides when the thanks appear, and calls open with the dialog at that moment.
    Game()->GardenSceneGameEventsQueue()->Enqueue(
        MakeShared<ShowPopupGameEvent<BaseDialog>>("SuccessDialog", open, GameEventsPriority::High, product->Key()));
}

void PurchaseRewardDialogController::ShowFirstPurchaseRewardDialog() {
    const auto settings = PurchaseRewardDialogSettings::Get();
    // Shows the same products that GrantFirstPurchaseReward uses, so window and gift can't drift
    // apart.
    if (settings && settings->firstPurchaseReward)
        Gifts::Present(settings->firstPurchaseReward->products, {.window = UIConstants::DIALOG_FIRST_PURCHASE_REWARD});
}

void PurchaseRewardDialogController::TrackFirstPurchase() {
    const auto settings = PurchaseRewardDialogSettings::Get();
    if (settings && settings->firstPurchaseReward)
        AnalyticsUtils::TrackRewards(settings->firstPurchaseReward->products,
                                     AnalyticsConstants::REWARD_COLLECT_SOURCE_FIRST_PURCHASE_REWARD);
}

int FirstPurchaseRewardDialog::GetEnergyRewardCount() const {
    // The first energy product with a Source decides, and without one the count is 0.
    for (const Products::Product& product : rewardDialogData->products)
        if (product.Source() && product.Type() == RewardType::Energy) return product.Count();
    return 0;
}

Shared<IFlyEffectPresenter> UIFlightElementFirstPurchase::Fly(Vector3 from, int) {
    const auto window = Windows()->GetWindow<FirstPurchaseRewardDialog>(UIConstants::DIALOG_FIRST_PURCHASE_REWARD);
    // The gift is in the total already, so the counter has to start lower to be seen rising: with
    // 8 now and 3 in the gift it runs from 5 to 8. Without the window it would run from 8 to 8.
    const int energy = LivesController::Instance()->GetLivesAmount<StandardLives>();
    return MainScreenEffects::Instance()->IncreaseEnergy(from, energy - (window ? window->GetEnergyRewardCount() : 0),
                                                         energy);
}

// ---- Others

void ConfirmPurchaseDialog::Describe(ClassInfo<ConfirmPurchaseDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _lotImage);
}

void ConfirmPurchaseDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const auto element = param.SharedObject<ShopElement>(0);
    const bool* byCoins = param.Get<bool>(1);
    // Both parameters are needed, the element at 0 and the flag at 1. If one is missing, the
    // dialog opens without taking over either.
    if (!element || !byCoins) return;
    _shopElement = element;
    _buyByCoins = *byCoins;
    _lotImage->SetSprite(element->Sprite());
}

void ConfirmPurchaseDialog::Close() {
    BaseDialog::Close();
    // The dialog shares ownership of the element, so it lets go here and doesn't keep it alive
    // while closed.
    _shopElement = nullptr;
}

void ReceivePurchaseAnimationDialog::Describe(ClassInfo<ReceivePurchaseAnimationDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _reward);
}

void ReceivePurchaseAnimationDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // The player may have closed the dialog within that second, so it is checked again before the
    // animation starts. The end of the animation closes the dialog.
    CallLater(1, [this] {
        if (IsOpened() && _reward)
            _reward->PlayRewardAnimation(*RewardAnimController::Instance(), {this, [this] { Close(); }});
    });
}

void ReceivePurchaseAnimationDialog::Close() {
    BaseDialog::Close();
    // Stands in Close and not in the animation's callback, so the coins are brought up to date as
    // well when the dialog is closed early.
    HudCounters::ShowBalance(HudCounters::Coins);
}
