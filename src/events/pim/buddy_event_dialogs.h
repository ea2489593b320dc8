#pragma once
#include "economy/windows/gift_reward_dialog.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "hidden_object/entry/window/enter_dialog_default.h"
#include "hidden_object/results/end_level_dialog.h"
#include "hidden_object/results/ho_exit_dialog.h"
#include "hidden_object/results/out_of_time_dialog.h"
#include "ui/windows/special_event_dialogs.h"

class BuddyEventItem;
class TMPLocalize;

// The windows of the buddy event. Those round its rooms take the places of the usual ones, know nothing of the ordinary
// streak, and lead back to the event's scene.

// In each of those: how many rooms were won in a row, and what the goal brings.
class BuddyStreakBar : public Component {
public:
    static void Describe(ClassInfo<BuddyStreakBar>& c);
    void Show(int streak);
    void Animate(); // to the present one
    void OnRewardButtonClick();

private:
    Ref<engine::Slider> slider;
    Ref<engine::Text> streakText;
    Ref<SceneObject> rewardButton;
    float sliderMoveTime = 0.5f;
};

class EnterDialogBuddyEvent : public EnterDialogDefault {
public:
    static void Describe(ClassInfo<EnterDialogBuddyEvent>& c);
    void OnAcceptButtonClick() override;
    void ShowRewardButton() override {}
    void TryShowStartCoinModePopup() override {}
    void OnOpen(const Params& param) override;
    void OnDialogStateChanged(DialogState newState) override;

protected:
    Shared<HOInitializationData> GetHOInitializationData(const Params& param) override;
    void ShowLevel() override;
    void ShowChest() override {}
    bool IsNewRoom() const override { return false; }
    bool TryShowEnergyFUE() override { return false; }
    Shared<IFlyEffectPresenter> GetDecreaceEnergyEffect(int lives, int endLives) override;
    Shared<IFlyEffectPresenter> GetUnlimEnergyEffect() override;

private:
    Ref<BuddyStreakBar> streak;
    Ref<TMPLocalize> says;
};

// The place that the win has woken is seen to wake.
class BuddyEventEndLevelDialog : public EndLevelDialog {
public:
    static void Describe(ClassInfo<BuddyEventEndLevelDialog>& c);
    void OnOpen(const Params& param) override;
    void OnDialogStateChanged(DialogState newState) override;
    void TryCloseWindowByEscapeButton() override {}

protected:
    bool HidePlayButton() const override { return true; }
    void ProcessHomeButtonClick() override;
    void TrackTutorialSteps() override {}
    void ShowTopHUDElements() override {}

private:
    Ref<BuddyStreakBar> streak;
    Ref<TMPLocalize> says;
};

class OutOfTimeDialogBuddyEvent : public OutOfTimeDialog {
public:
    static void Describe(ClassInfo<OutOfTimeDialogBuddyEvent>& c);
    void OnOpen(const Params& param) override;
    void TrackWindowOpen() override {}
    void TrackSimpleWindowOpen() override {}

protected:
    std::string GetPreviousLocation() const override { return "VX_OutOfTimeDialog"; }
    bool IsMoreTimeOfUse() const override;
    void ProcessExitFromHO() override;
    void ShowLosses() override {}

private:
    Ref<BuddyStreakBar> streak;
};

class HOExitDialogBuddyEvent : public HOExitDialog {
public:
    static void Describe(ClassInfo<HOExitDialogBuddyEvent>& c);
    void OnOpen(const Params& param) override;

protected:
    bool ShowLosses() override;

private:
    Ref<BuddyStreakBar> streak;
};

// ---- In the garden, and in the event's scene

class StartEventDialogBuddyEvent : public BaseDialogEventDialog {
public:
    void OnPlayButtonClick() override;
    void TrackSimpleWindowOpen() override;
};

class InfoEventDialogBuddyEvent : public SpecialEventDialog {
public:
    void TrackSimpleWindowOpen() override;
};

class BuddyEventStartDialog : public SpecialEventDialog {};

// The time was over before the goal was reached.
class EndDialogBuddyEvent : public SpecialEventDialog {
public:
    static void Describe(ClassInfo<EndDialogBuddyEvent>& c);
    void TryReturnToGarden();
    void TryCloseWindowByEscapeButton() override;
    void TrackSimpleWindowOpen() override;
};

class BuddyEventRewardDialog : public BoxRewardDialog {
public:
    void TrackSimpleWindowOpen() override;
};
