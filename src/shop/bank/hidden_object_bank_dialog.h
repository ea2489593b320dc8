#pragma once
#include "analytics/ads/ad_unit.h"
#include "economy/booster_type.h"
#include "shop/bank/bank_parameters.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class Text;
}

// What a row that is paid with an ad shows.
struct AdData {
    Ref<IAdUnit> adUnit;
    Action<> OnStartAds, OnEndAds; // one of these for each of those
};

// A thing on the tray that one gets for an ad.
class UIAdItem : public Component {
public:
    static void Describe(ClassInfo<UIAdItem>& c);
    void Init(const AdData& value);
    void OnWatchButtonClick();
    Event<> OnButtonClicked;

private:
    void OnAdClosed();
    void End();

    Ref<SceneObject> rewardRoot;
    Ref<engine::Text> titleText, descriptionText;
    AdData data;
    bool needReward = false;
};

// A helper has run out in a level: here it is to be had. The level's clock stands meanwhile. So far there is only what
// an ad pays for; what costs coins comes with the shop.
class HiddenObjectBankDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<HiddenObjectBankDialog>& c);
    void OnOpen(const Params& param) override;

    // For the level's clock, which doesn't know whether this window will ever be made.
    static inline Event<> OnStartAds, OnEndAds;

private:
    Ref<SceneObject> _raycastBlocker;
    Ref<UIAdItem> adItem;
    Ref<engine::Text> headerText, headerDescription;
    HiddenObjectBankDialogData data{BoosterType::None};
};
