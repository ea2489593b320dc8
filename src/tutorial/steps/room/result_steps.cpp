// The steps on the windows with which a search ends.
#include "hidden_object/results/end_level_dialog.h"
#include "hidden_object/results/out_of_time_dialog.h"
#include "tutorial/steps/room/room_step.h"
#include "tutorial/steps/step_classes.h"
#include "tutorial/steps/step_window.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// Null both when the window isn't among the active ones and when it is there but not opened. It is
// looked up anew at each call, so a closed window isn't held on to.
template <class Window> Ref<Window> OpenResultWindow() {
    const Ref<Window> window = Windows()->GetWindowFromActive<Window>();
    return window && window->IsOpened() ? window : nullptr;
}

// It ends with its window, and leaves the level behind that alone.
template <class Window, class Data> class FueResultAction : public FUEStep<FueHiddenObjectAction, Data> {
public:
    static void Describe(ClassInfo<FueResultAction>& c) {
        c.template Base<FUEStep<FueHiddenObjectAction, Data>>();
        FIELDS(c, actionEndAnalytics);
    }
    FueResultAction() { this->delay = 0.5f; }
    // Replaces the base's test, which asks for a search that is still going on and would fail here
    // once the last thing was found or the time had run out.
    bool IsAtHome() const override { return bool(OpenResultWindow<Window>()); }
    void OnFinished() override { this->SendAnalytics(actionEndAnalytics); }

protected:
    // The wait for the window comes before the base's delay, so the half second counts from the
    // moment at which the window is revealed.
    Routine Approach() override {
        while (!IsRevealed(*OpenResultWindow<Window>())) co_await NextFrame();
        co_await FueHiddenObjectAction::Approach();
    }
    // Without a Hold there is also no cleanup that would switch the room or its clock at the end
    // of the step.
    void Begin() override {}

private:
    // The overload is chosen by the type of window, so a result step on another window needs its
    // own IsRevealed. This window counts once its button exists, the other one once its state is
    // Open.
    static bool IsRevealed(const EndLevelDialog& window) { return bool(window.HomeButton()); }
    static bool IsRevealed(const OutOfTimeDialog& window) { return window.State() == DialogState::Open; }
    DTOAnalyticsTutorial actionEndAnalytics;
};

// The part is a pointer to a member, fixed at compile time. Element reads that field at each call,
// so it follows a change in the window.
template <class Window, Ref<SceneObject> Window::*part> class FueSearchWindowPartData : public FUESearchItemStepData {
    Ref<SceneObject> Element() const override {
        const Ref<Window> window = OpenResultWindow<Window>();
        return window ? (*window).*part : nullptr;
    }
};

class FueStreakWinAction
    : public FueResultAction<EndLevelDialog, FueSearchWindowPartData<EndLevelDialog, &EndLevelDialog::FUEItemRect>> {};

// It shows what is at stake; whether to give up stays the player's choice.
class FueStreakLostAction
    : public FueResultAction<OutOfTimeDialog,
                             FueSearchWindowPartData<OutOfTimeDialog, &OutOfTimeDialog::FUELooseItemsRect>> {
    // With a gate, SendAnalytics sends a record only if ReplaceId accepts it.
    std::string AnalyticsGate() const override { return "StreakLostId"; }
};

class FueSearchDoneButtonData : public FUESearchItemStepData {
    Ref<SceneObject> Element() const override {
        const auto window = OpenResultWindow<EndLevelDialog>();
        return window ? window->HomeButton() : nullptr;
    }
};

// The way back to the garden, with the first key.
class FueEarnKeyAction : public FueResultAction<EndLevelDialog, FueSearchDoneButtonData> {
public:
    FueEarnKeyAction() { beginsBright = true; } // the window's first star is to be seen while it comes
    static void Describe(ClassInfo<FueEarnKeyAction>& c) {
        // Describing from FueResultAction and not from the step below it keeps actionEndAnalytics
        // among the fields.
        c.Base<FueResultAction>();
        FIELDS(c, loadingStartedAnalytics, loadingCompletedAnalytics);
    }

protected:
    void Begin() override {
        // A tap on the mask stands in for the button. Listening has to start before the click, or
        // the opening of the loading screen could be missed.
        listener.On(Popup().onMaskClick, [this] {
            InitSendAnalytics();
            OpenResultWindow<EndLevelDialog>()->HomeButtonClick();
        });
    }

private:
    void InitSendAnalytics() {
        // Follows one passage of the loading screen: the start is sent at its OpenAnimation and
        // the completion at its CloseAnimation, and states between them send nothing. Stopping at
        // the end keeps later loading screens from being reported as this one.
        loadingScreen.On(Windows()->GetWindow("HOLoadingScreen")->OnStateChanged, [this](DialogState state) {
            if (state == DialogState::OpenAnimation) SendAnalytics(loadingStartedAnalytics);
            if (state != DialogState::CloseAnimation) return;
            SendAnalytics(loadingCompletedAnalytics);
            loadingScreen.Stop();
        });
    }

    DTOAnalyticsTutorial loadingStartedAnalytics, loadingCompletedAnalytics;
    EventListener loadingScreen; // listens on after the step has ended
};

} // namespace

void AddResultTutorialSteps() {
    Classes::Add<FueStreakWinAction>("FueStreakWinAction");
    Classes::Add<FueStreakLostAction>("FueStreakLostAction");
    Classes::Add<FueEarnKeyAction>("FueEarnKeyAction");
}
