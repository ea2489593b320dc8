#pragma once
#include "analytics/analytics_settings.h"
#include "hidden_object/results/level_dialog.h"
#include "hidden_object/results/rows/earned_rows.h"

class AnimationQueuedSettings;
class AnimationsProcessor;
class HalfFigure;
class OrvinaRemark;
class UIAdItemMultiplyReward;
class UIEventProgressCountManager;
enum class RewardType : int;

// The result of a won level, opened with its EndLevelData. One queue of animations reveals it, and a tap skips to its
// end; a second one sends the rewards to their counters before the player goes home or on to the next level.
class EndLevelDialog : public LevelDialog {
public:
    static void Describe(ClassInfo<EndLevelDialog>& c);

    // ---- Buttons; of home and play only the first counts
    void HomeButtonClick() { Leave(&EndLevelDialog::ProcessHomeButtonClick); }
    void PlayButtonClick() { Leave(&EndLevelDialog::ProcessPlayButtonClick); }
    void HomeButtonClickSimple() { ProcessHomeButtonClick(); } // at once, for tutorials
    virtual void Skip();

    // ---- For the steps of the queues
    template <class T> Ref<T> GetUIEarnedHOItem() const { return uiEarnedItemsHOController->GetItem<T>(); }
    void ActiveRewardBlock(Action<> onComplete, bool isEnable);
    virtual void ActiveButtonBlock(Action<> onComplete, bool isEnable);
    virtual void ActiveButtonBlockSkip(Action<> onComplete) { skipButtonGO->SetActive(false); } // doesn't call back
    const Ref<UIAdItemMultiplyReward>& AdUIItem() const { return adUIItem; }
    void ShowAdItem();
    bool IsRewardedVideoShowed = false; // in this result

    // ---- For events and tutorials
    const Shared<EndLevelData>& Data() const { return endLevelData; }
    Ref<UIEventProgressCountManager> eventUIProgressCountManager;
    Ref<SceneObject> homeButtonRect, FUEItemRect;
    Ref<SceneObject> HomeButton() const; // none until all is revealed

    void OnCreateDialog() override;
    void OnOpen(const Params& param) override;
    void OnDialogStateChanged(DialogState newState) override;
    void TryCloseWindowByEscapeButton() override;

protected:
    virtual bool HidePlayButton() const;
    virtual void ProcessHomeButtonClick();
    virtual void ProcessPlayButtonClick();
    virtual void TrackTutorialSteps();
    virtual void ShowTopHUDElements(); // over the window
    static bool IsFirstCompletedLevel();

    Shared<EndLevelData> endLevelData;

private:
    void Congratulate();
    void Play(const AnimationQueuedSettings& queue);
    void Leave(void (EndLevelDialog::*where)());
    void GotAdReward(int rewardCount, RewardType rewardType);

    Ref<SceneObject> skipButtonGO, completeButtonBlockGO, mainRewardRoot, playButton, onlyHomeButton, confettiObj;
    Ref<SceneObject> keysSuffice; // on the way home
    Ref<SceneObject> firstKeyWords;
    Ref<OrvinaRemark> remark;
    Ref<engine::Text> title;
    Ref<HalfFigure> orvina;
    std::vector<std::string> titleKeys, looks; // they take turns
    Ref<AnimationsProcessor> animationsProcessor;
    Ref<AnimationQueuedSettings> animationSettingsOpen, animationSettingsClose;
    Ref<UIEarnedItemsHOController> uiEarnedItemsHOController;
    Ref<UIAdItemMultiplyReward> adUIItem;
    std::vector<AnalyticsTutorialTrackData> firstHOCompleteAnalyticsData;
    bool isLeaving = false, isSkipped = false;
};
