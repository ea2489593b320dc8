#pragma once
#include "analytics/ads/ad_unit.h"
#include "shop/bank/bank_parameters.h"
#include "ui/windows/base_dialog.h"

class UIUpdater;
class UIBaseProduct;
namespace engine {
class Image;
class Text;
} // namespace engine

// What one place's ad earns, or when there will be one again.
class UIAdsContainer : public Component {
public:
    static void Describe(ClassInfo<UIAdsContainer>& c);
    void OpenAdsTab(Ref<IAdUnit> unit, AdLocation location, SourceParameters source, bool isReady);
    void UpdateUiAdsContainer();
    void OnPlayButtonClick();           // in the journal, where it stands on a page
    Event<> updateUiAdsContainerAction; // the wait is over: whoever opened it looks anew

private:
    void UpdateAdsViewParts(bool ready);
    void UpdateTextElement();
    void SetTimerText();
    void ShowReward(bool shown);

    // Keys of the sheet "Common"
    std::string watchAdsKey = "Board.Title", watchAdsNotReadyKey = "Board.AllRead", getNowNotReadyKey = "Board.Next";
    Ref<engine::Text> watchAdsText, _timerText, descriptionText;
    Ref<SceneObject> playButton, rewardSpawnRoot;
    std::vector<Ref<engine::Image>> adsViewParts; // pale while there is none
    Ref<UIUpdater> textUpdater;

    Ref<IAdUnit> _unit;
    AdLocation _location = AdLocation::None;
    SourceParameters _sourceParams;
    bool _isReady = false;
    int waitUpdateSec = 1;
};

// Offers one place's ad. Whoever says no has only closed a window.
class RewardedVideoDialog : public BaseDialog {
public:
    struct Data {
        Ref<IAdUnit> adUnit;
        AdLocation adLocation = AdLocation::None;
        SourceParameters sourceParameters;
        bool isAdReady = false, hideHUD = false;
    };
    static void Describe(ClassInfo<RewardedVideoDialog>& c);
    void OnOpen(const Params& param) override;
    void SetParams(const Data& value);
    void OnYesButtonClick();
    void Close() override;
    Event<> updateUiRewardVideoDialogAction; // refreshes whoever opened it

private:
    Ref<UIAdsContainer> adsContainer;
    Data data;
};
