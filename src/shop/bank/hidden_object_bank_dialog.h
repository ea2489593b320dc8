#pragma once
#include "analytics/ads/ad_unit.h"
#include "economy/booster_type.h"
#include "shop/bank/bank_parameters.h"
#include "shop/bank/soft_bank_items.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class Text;
}

// What a row that is paid with an ad shows.
struct AdData : ISoftBankData {
    bool IsSpecialOffer() const override { return true; }
    const SceneObject* GetUIAsset() const override { return row; }
    Ref<IAdUnit> adUnit;
    const SceneObject* row = nullptr;
    Action<> OnStartAds, OnEndAds; // one of these for each of those
};

// A thing on the tray that one gets for an ad.
class UIAdItem : public Component, public ISoftBankItem {
public:
    static void Describe(ClassInfo<UIAdItem>& c);
    void Init(const Shared<ISoftBankData>& value) override;
    void OnWatchButtonClick();

private:
    void OnAdClosed();
    void End();

    Ref<SceneObject> rewardRoot;
    Ref<engine::Text> titleText, descriptionText;
    Shared<AdData> data;
    bool needReward = false;
};

// A helper has run out in a level: Teodor reaches in a tray with it. What is free stands first. The level's clock
// stands meanwhile.
class HiddenObjectBankDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<HiddenObjectBankDialog>& c);
    void OnOpen(const Params& param) override;
    void Close() override;
    void OnOpenBankDialog(); // to Captain Rook and back

    bool BuyButtonProcess = false; // something is being bought

    // For the level's clock, which doesn't know whether this window will ever be made.
    static inline Event<> OnStartAds, OnEndAds;

private:
    SoftBankList Wares() const;
    Ref<SceneObject> _raycastBlocker, _container;
    Ref<engine::Text> headerText, headerDescription;
    std::string adItem; // the layout of its row
    HiddenObjectBankDialogData data{BoosterType::None};
};
