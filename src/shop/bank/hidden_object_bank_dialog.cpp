#include "shop/bank/hidden_object_bank_dialog.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "economy/products/products_pack.h"
#include "economy/views/product_view.h"
#include "engine/ui/text.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "ui/windows/ui_main_controller.h"

// ---- For an ad

void UIAdItem::Describe(ClassInfo<UIAdItem>& c) {
    c.Base<Component>();
    FIELDS(c, rewardRoot, titleText, descriptionText);
    METHODS(c, OnWatchButtonClick);
}

void UIAdItem::Init(const AdData& value) {
    data = value;
    needReward = false;
    titleText->SetText(Language::Get(data.adUnit->GetProductTitle(), "Common"));
    descriptionText->SetText(std::to_string(data.adUnit->GetRewardAmount()));
    while (rewardRoot->ChildCount()) rewardRoot->Child(0).DestroyNow();
    const auto reward = data.adUnit->GetReward();
    if (!reward || reward->products.empty()) return;
    if (const Ref<UIBaseProduct> view = reward->products.front().MakeView(rewardRoot.Get()))
        view->SetActiveAmountText(false);
}

void UIAdItem::OnWatchButtonClick() {
    if (!data.adUnit || !data.adUnit->IsAvailable()) return;
    Windows()->GetWindow("HiddenObjectBankDialog")->Close();
    data.OnStartAds();
    AdsController& ads = *Game()->Ads();
    needReward = false;
    ads.OnAdsViewed.Add(this, [this] { needReward = true; });
    ads.OnAdsClosed.Add(this, &UIAdItem::OnAdClosed);
    ads.OnAdsFailed.Add(this, &UIAdItem::End);
    ads.OnRewardProcessDone.Add(this, &UIAdItem::End);
    ads.ShowAd(data.adUnit);
    OnButtonClicked.Raise();
}

// After a card that was read, the window with what it earned comes first.
void UIAdItem::OnAdClosed() {
    if (!needReward) End();
}

void UIAdItem::End() {
    Game()->Ads()->RemoveListener(this);
    data.OnEndAds();
}

// ---- The window

void HiddenObjectBankDialog::Describe(ClassInfo<HiddenObjectBankDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _raycastBlocker, adItem, headerText, headerDescription);
}

void HiddenObjectBankDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    if (const auto* given = param.Get<HiddenObjectBankDialogData>(0)) data = *given;
    _raycastBlocker->SetActive(false);
    const std::string booster = engine::PrintValue(engine::TypeOf<BoosterType>(), &data.boosterType);
    headerText->SetText(Language::Get("HO.Bank." + booster, "Common"));
    headerDescription->SetText(Language::Get("Booster." + booster + ".Text", "Common"));
    adItem->Object().SetActive(bool(data.adUnit));
    if (!data.adUnit) return;
    const auto enable = [](bool enabled) { HOEnter().HiddenObjectController->Enable(enabled); };
    adItem->Init({data.adUnit,
                  [enable] {
                      enable(false);
                      OnStartAds.Raise();
                  },
                  [enable] {
                      enable(true);
                      OnEndAds.Raise();
                  }});
    adItem->OnButtonClicked.Add(this, [this] { _raycastBlocker->SetActive(true); });
}
