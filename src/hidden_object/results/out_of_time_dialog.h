#pragma once
#include "analytics/ads/ads_controller.h"
#include "engine/assets/asset.h"
#include "hidden_object/ho_mode_type.h"
#include "hidden_object/results/level_dialog.h"

class UILoseItemsHOController;
class OrvinaRemark;
struct HiddenObjectFinishData;
namespace engine {
class Slider;
class Text;
} // namespace engine

// The second chance of a level whose time has run out, opened with its finish data: more time for a clock of the
// player's own, for coins if he has none, or for an ad.
// Giving up fails the level and leads to the entry window.
class OutOfTimeDialog : public LevelDialog {
public:
    static void Describe(ClassInfo<OutOfTimeDialog>& c);
    Event<> OnBoosterUsed; // the time has been added

    void BuyTimeButtonClick();
    void ShowAd();
    void ExitButtonClick();
    // None without its settings: time isn't for sale then.
    static std::optional<int> ClockPrefailPrice();
    static bool HasClock();
    Ref<SceneObject> FUELooseItemsRect;

    void OnOpen(const Params& param) override;
    void TryCloseWindowByEscapeButton() override { ExitButtonClick(); }
    void TrackSimpleWindowOpen() override;

protected:
    virtual std::string GetPreviousLocation() const { return "OutOfTimeDialog"; }
    virtual bool IsMoreTimeOfUse() const { return true; }
    virtual void ProcessExitFromHO();
    virtual void ShowLosses(); // by giving up

private:
    bool IsBusy() const { return !IsOpened() || boosterUsed || isAdShowing; }
    void ShowOffers();
    Routine ShowBubble();
    void OpenBank();
    bool AddTime(); // false when the level doesn't take it
    void TellOfMoreTime() const;
    void OnUseBoosterFinished();
    void OnAdEnded();
    void TrackCoinsSpend(int price) const;

    Ref<SceneObject> buyTimeButton, watchAdsBtn, exitButton, againButton, looseRewardsBubble, offer, noOffer, chestTail;
    Ref<SceneObject> coinPrice, clockPrice;
    Ref<OrvinaRemark> remark;
    Ref<engine::Slider> progressBar;
    Ref<engine::Text> priceText, itemsProgressText, boosterDescriptionText, clockTimeText;
    Ref<UILoseItemsHOController> uiLoseItemsHOController;
    AdLocation adLocation = AdLocation::OutOfTime;
    float bubbleDelayShow = 1;

    Shared<HiddenObjectFinishData> finishData;
    Ref<IAdUnit> adUnit;
    bool boosterUsed = false, isAdShowing = false, isNeedRewarded = false;
};
