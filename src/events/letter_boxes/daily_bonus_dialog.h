#pragma once
#include "events/letter_boxes/daily_bonus_controller.h"
#include "ui/progress/progress_bars.h"
#include "ui/windows/base_dialog.h"

class UIAnimatedItem;

// A letter box: shut, open with today's present in it, or open with what lay there.
class UIDailyBonusElement : public Component {
public:
    enum class ElementState { None, Taken, Current, Locked };
    static void Describe(ClassInfo<UIDailyBonusElement>& c);
    void Show(int day);
    bool IsCurrentDayElement() const { return state == ElementState::Current; }
    const Ref<UIAnimatedItem>& Gift() const { return gift; }
    void TellReward(); // what lies in it

private:
    std::vector<Products::Product> presents;
    Ref<engine::Text> dayText;
    Ref<SceneObject> defaultPassed, defaultCurrent, defaultLocked; // one of them is seen
    std::vector<Ref<engine::Sprite>> lockedDoors, passedDoors; // in turn, from the first day of a week; none: all alike
    Ref<SceneObject> rewardsRoot, checkMark;
    Ref<UIAnimatedItem> gift;
    std::string rewardBoxIdleAnimationName;
    ElementState state = ElementState::None;
};

// This week's letter boxes, and how much of the month is opened. The present of the day is the player's before its box
// has left the porch; a look for the garden is shown there instead.
class DailyBonusDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<DailyBonusDialog>& c);
    void ButtonClick();
    void OnOpen(const Params& param) override;

private:
    void FillRewards();
    void SetupProgressBar();

    Ref<UIDailyBonusElement> simpleElementTemplate, advancedElementTemplate; // of most days, and of a week's last
    Ref<SceneObject> simpleRewardsRoot, advancedRewardRoot;
    std::vector<Ref<UIDailyBonusElement>> elements;
    Ref<UIProgressBarWithCustomParts> rewardProgressBar;
    Ref<SceneObject> tapToCollectButtonGo;
};

// Today's letter box among the wares of a shop, for who didn't open it on the porch. A tap leads there.
class UIDailyBonusContainer : public Component {
public:
    static void Describe(ClassInfo<UIDailyBonusContainer>& c);
    void OnEnabled() override { UpdateContainer(); }
    void UpdateContainer();
    void OnClick();

private:
    Ref<UIDailyBonusElement> today;
    Ref<SceneObject> free;         // the words below its door
    Ref<SceneObject> noConnection; // seen while the game's server can't be asked for the date, and with Pim
};
