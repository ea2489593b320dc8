/*
 * Offers boosters of one kind for an ad or for coins. OnOpen keeps the data it is given, lets
 * Wares gather the goods and makes a row for each, which gets its goods through Init. A click on a
 * row switches on the raycast blocker, and the next OnOpen switches it off. The ad row closes the
 * window before it shows the ad; its two actions, made in Wares, keep one hold from the start of
 * the ad until End.
 */
#include "shop/bank/hidden_object_bank_dialog.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "economy/products/products_pack.h"
#include "economy/views/product_view.h"
#include "engine/scene/layout.h"
#include "engine/text/amount.h"
#include "engine/ui/text.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "shop/bank/coin_purchase.h"
#include "ui/hud/hud_manager.h"
#include "ui/hud/hud_window.h"
#include "ui/windows/ui_main_controller.h"

// ---- For an ad

void UIAdItem::Describe(ClassInfo<UIAdItem>& c) {
    c.Base<Component>();
    FIELDS(c, rewardRoot, titleText, descriptionText);
    METHODS(c, OnWatchButtonClick);
}

void UIAdItem::Init(const Shared<ISoftBankData>& value) {
    data = value.As<AdData>();
    needReward = false;
    titleText->SetText(Language::Get(data->adUnit->GetProductTitle(), "Common"));
    descriptionText->SetText(engine::AmountText(data->adUnit->GetRewardAmount()));
    while (rewardRoot->ChildCount()) rewardRoot->Child(0).DestroyNow();
    const auto reward = data->adUnit->GetReward();
    if (!reward || reward->products.empty()) return;
    if (const Ref<UIBaseProduct> view = reward->products.front().MakeView(rewardRoot.Get()))
        view->SetActiveAmountText(false);
}

void UIAdItem::OnWatchButtonClick() {
    // The ad may have gone since the row was made, so it is asked again.
    if (!data || !data->adUnit || !data->adUnit->IsAvailable()) return;
    Windows()->GetWindow("HiddenObjectBankDialog")->Close();
    data->OnStartAds();
    AdsController& ads = *Game()->Ads();
    needReward = false;
    // All four are added before ShowAd, so that an ad that fails at once still reaches End.
    ads.OnAdsViewed.Add(this, [this] { needReward = true; });
    ads.OnAdsClosed.Add(this, &UIAdItem::OnAdClosed);
    ads.OnAdsFailed.Add(this, &UIAdItem::End);
    ads.OnRewardProcessDone.Add(this, &UIAdItem::End);
    ads.ShowAd(data->adUnit);
    OnButtonClicked.Raise();
}

// After a card that was read, the window with what it earned comes first.
void UIAdItem::OnAdClosed() {
    // Once the ad was viewed, End waits for OnRewardProcessDone instead.
    if (!needReward) End();
}

void UIAdItem::End() {
    // Comes first, so that no later event of the ads reaches End a second time.
    Game()->Ads()->RemoveListener(this);
    data->OnEndAds();
}

// ---- The window

void HiddenObjectBankDialog::Describe(ClassInfo<HiddenObjectBankDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _raycastBlocker, _container, adItem, headerText, headerDescription);
}

SoftBankList HiddenObjectBankDialog::Wares() const {
    SoftBankList wares;
    const auto* adRow = engine::FindAsset<engine::Layout>(adItem);
    if (data.adUnit && adRow && adRow->Template()) {
        // Both actions share this hold, so that the end releases what the start took; neither of
        // them needs the window itself.
        const auto room = MakeShared<Hold>();
        const auto ad = MakeShared<AdData>();
        ad->adUnit = data.adUnit;
        ad->row = adRow->Template();
        ad->OnStartAds = [room] {
            *room = StandStill();
            // The window's static event, not the row's action of the same name.
            OnStartAds.Raise();
        };
        ad->OnEndAds = [room] {
            room->Release();
            OnEndAds.Raise();
        };
        wares.push_back(ad);
    }
    // While the shop is closed, the ad can be the only row.
    const auto items = Shop::IsOpen() ? SoftBankItemsContainer::Named("HiddenObjectBoosterOffers") : nullptr;
    if (items)
        std::ranges::copy_if(items->softBankItems, std::back_inserter(wares),
                             [this](const auto& item) { return item->IsProductsContainsBooster(data.boosterType); });
    return wares;
}

void HiddenObjectBankDialog::OnOpen(const Params& param) {
    BuyButtonProcess = false;
    BaseDialog::OnOpen(param);
    // Without data, as when GoToBank reopens the window, the last booster and ad stay.
    if (const auto* given = param.Get<HiddenObjectBankDialogData>(0)) data = *given;
    _raycastBlocker->SetActive(false);
    // The printed value becomes part of both keys: one that prints as "X" looks up "HO.Bank.X" and
    // "Booster.X.Text".
    const std::string booster = engine::PrintValue(engine::TypeOf<BoosterType>(), &data.boosterType);
    headerText->SetText(Language::Get("HO.Bank." + booster, "Common"));
    headerDescription->SetText(Language::Get("Booster." + booster + ".Text", "Common"));

    while (_container->ChildCount()) _container->Child(0).DestroyNow();
    for (const Shared<ISoftBankData>& ware : Wares()) {
        if (!ware->GetUIAsset()) continue;
        const auto row = Clone(*ware->GetUIAsset(), _container.Get())->GetInChildren<ISoftBankItem>(true);
        if (!row) continue;
        row->Init(ware);
        row->OnButtonClicked.Add(this, [this] { _raycastBlocker->SetActive(true); });
    }
    // With the shop closed nothing here costs coins, so the HUD and its coins button are left
    // alone.
    if (!Shop::IsOpen()) return;
    HudRoom::Of(*this) = HUDWindow::Away(TopHUDConstraints::COINS, BotHUDConstrains::ALL);
    Windows()->HUDManager->SetOnCoinsButtonClickAction({this, &HiddenObjectBankDialog::OnOpenBankDialog});
}

void HiddenObjectBankDialog::OnOpenBankDialog() {
    if (IsOpened() && !BuyButtonProcess) Shop::GoToBank(nameId, {"default", "none"});
}

void HiddenObjectBankDialog::Close() {
    // Asked before the base closes, while IsOpened can still tell whether there is an action to
    // take off.
    if (IsOpened() && Shop::IsOpen()) Windows()->HUDManager->SetOnCoinsButtonClickAction({});
    BaseDialog::Close();
    BuyButtonProcess = false;
}
