/*
 * Leads the player through the league's introduction, opens its window after a level or on
 * request, and tells in a level how many finds count so far. Like the other commands these wait
 * for a model member and raise an event to have it set, but they also wait on tweens, on lessons
 * and on a running scenario. Each keeps at most one tween going and kills it before starting
 * another. What the window shows comes from the model, so it is opened only when the league and
 * its player are there.
 */
#include "data/language/language.h"
#include "data/older_game/data_hanler.h"
#include "engine/text/format.h"
#include "hidden_object/classic/league/league_commands.h"
#include "hidden_object/classic/league/league_window.h"
#include "hidden_object/classic/lessons/tutorial_manager.h"
#include "ui/windows/ui_main_controller.h"

// What of the league's commands the player sees.
namespace SpeedEvents {

using Step = SpeedEventTutorialStep;

static void OpenLeagueWindow() {
    const Ref<BaseDialog> window = Windows()->GetWindow(LeagueWindow::Id);
    if (!window->IsOpened()) window->OpenInQueue(); // an open window follows the model by itself
}

// ---- The introduction

void ProcessTutorialCommandSpeedEvent::Execute(const EventBus::Event& args) {
    const auto* const done = dynamic_cast<const SpeedEventTutorialDoneEvent*>(&args);
    if (!done) return Log::Error("Cannot cast args to event : SpeedEventTutorialDoneEvent");
    Observable<Step>& step = Model().Tutorial;
    if (done->State == Step::Intro) {
        // Each step moves on only from where it is expected, so a late or repeated event cannot
        // throw a finished introduction back.
        if (step.Value() == Step::Intro) step.SetValue(Step::PlayLevel);
    } else if (done->State == Step::Rules) {
        if (step.Value() != Step::Rules && step.Value() != Step::ChooseName) return;
        step.SetValue(Step::ChooseName);
        // With 20 players in the group the displayed place starts at 19.
        Repository().SetDisplayedPlace(Repository().GetPlayerInLeagueGroup() - 1);
        const std::string name = Model().PlayerName.Value();
        // Without a name of their own the player stays at ChooseName until the event for that step
        // arrives. With one, the name is sent and the step is passed at once.
        if (name.empty() || name == GameSettingsData::DefaultName) return;
        EventBus::Raise(NickNameChangedEvent(name));
        ChooseName();
    } else if (done->State == Step::ChooseName) {
        ChooseName();
    }
}

void ProcessTutorialCommandSpeedEvent::ChooseName() {
    // Only ChooseName turns into Done; saving and showing follow from any other step as well.
    if (Model().Tutorial.Value() == Step::ChooseName) Model().Tutorial.SetValue(Step::Done);
    DataHanler::InvokeSaveData(); // else nobody would be paid who ends the game now
    EventBus::Raise(ShowSpeedEventEvent());
}

// ---- Back from a level

void CheckTutorialCommandSpeedEvent::Execute(const EventBus::Event&) {
    // The wait comes before the event, as the start may finish within Raise.
    WhenChanged(Model().IsEventInitialized, [this] {
        Repository().IsBackFromHoEventEnd = false;
        OnCloseLastWindow();
    });
    EventBus::Raise(InitSpeedEventEvent());
}

void CheckTutorialCommandSpeedEvent::OnCloseLastWindow() {
    // Calls in quick succession give one window, half a second after the last: with calls at 0 and
    // 0.3 seconds it comes at 0.8.
    wait.Kill();
    wait = engine::Tween::Sequence()
               .Wait(WindowOpenDelay)
               .Unscaled()
               .Then(this, &CheckTutorialCommandSpeedEvent::ShowWindow);
}

void CheckTutorialCommandSpeedEvent::OnScenarioActiveChanged(bool) { OnCloseLastWindow(); }

void CheckTutorialCommandSpeedEvent::ShowWindow() {
    QZ::Observable<bool>& scenario = DataHanler::Data().scenariosHandler.IsScenarioActive;
    if (!scenario.Value()) return OpenLeagueWindow();
    // During a scenario the window is put off. The next change starts the delay anew, and
    // ShowWindow then looks at the scenario again, so the value passed on does not matter.
    WhenChanged(scenario, [this] { OnScenarioActiveChanged(false); });
}

// ---- A word in a level

void ShowHOTooltipCommandSpeedEvent::Execute(const EventBus::Event&) {
    const SpeedEventModel& model = Model();
    // The comparison relies on the order of the steps: Intro and what comes before it get no
    // message.
    if (!model.IsEventAvailable.Value() || model.IsRewardsAvailable.Value() ||
        !IsBefore(model.EventExpirationTime.Value()) || model.Tutorial.Value() <= Step::Intro)
        return;
    WaitForTurn();
}

void ShowHOTooltipCommandSpeedEvent::Wait(float seconds, void (ShowHOTooltipCommandSpeedEvent::*then)()) {
    // The delay before the message and the time it stays share one tween, so starting either ends
    // the other.
    wait.Kill();
    wait = engine::Tween::Sequence().Wait(seconds).Unscaled().Then(this, then);
}

void ShowHOTooltipCommandSpeedEvent::WaitForTurn() {
    const Ref<TutorialManager>& lessons = TutorialManager::Instance();
    if (!lessons) return wait.Kill();
    // Both are removed first, or coming here again would leave handlers from the round before.
    lessons->ON_TUTOIAL_HIDE.RemoveAll(this);
    lessons->ON_TAP.RemoveAll(this);
    Wait(ShowDelay, &ShowHOTooltipCommandSpeedEvent::Show);
}

void ShowHOTooltipCommandSpeedEvent::Show() {
    const Ref<TutorialManager>& lessons = TutorialManager::Instance();
    if (!lessons) return;
    // Another lesson is on the screen. When it hides, WaitForTurn starts the delay again and this
    // check is repeated, since a further lesson may have followed.
    if (lessons->IsWorking()) return lessons->ON_TUTOIAL_HIDE.Add(this, &ShowHOTooltipCommandSpeedEvent::WaitForTurn);
    const int finds = Repository().GetLocalPlayerScore();
    if (finds == 0) return; // nothing to tell yet
    const std::string count = engine::Format("<color=#FF6600FF>{0}</color>", finds);
    lessons->ShowTutorialAct(TutorialType::SpeedEvent,
                             engine::Format(Language::Get("Older.League.SoFar", "HiddenObject"), count));
    lessons->ON_TAP.Add(this, &ShowHOTooltipCommandSpeedEvent::Hide);
    // Whichever comes first hides the message, a tap or the end of five seconds.
    Wait(ShowDuration, &ShowHOTooltipCommandSpeedEvent::Hide);
}

void ShowHOTooltipCommandSpeedEvent::Hide() {
    // After an early tap the tween would still be running and could hide a later lesson. A window
    // that opens during the delay also ends up here, and the message then does not appear.
    wait.Kill();
    if (!TutorialManager::HasInstance()) return;
    TutorialManager::Instance()->ON_TAP.RemoveAll(this);
    TutorialManager::Instance()->HideTutorial();
}

// ---- The places

void ShowTopScoresCommandSpeedEvent::Execute(const EventBus::Event&) {
    // While a league is on its way further requests are dropped, so one answer opens one window.
    if (isActive || !Repository().IsConnectionAvailable()) return;
    // Waits left by an earlier request are dropped, or they would open the window a second time.
    StopWatching(Model().IsEventInitialized);
    StopWatching(Model().League);
    if (Model().IsEventInitialized.Value()) return StartShowResultsWindow();
    WhenChanged(Model().IsEventInitialized, [this] { StartShowResultsWindow(); });
    EventBus::Raise(InitSpeedEventEvent());
}

void ShowTopScoresCommandSpeedEvent::OnWindowClosed(const std::string&) {
    if (Repository().IsConnectionAvailable()) Execute(ShowSpeedEventEvent());
}

void ShowTopScoresCommandSpeedEvent::StartShowResultsWindow() {
    isActive = true;
    // The model still calls the event available although its end has passed, say an end at 12:00
    // and a clock at 12:01. The league alone would not put that right, so the whole start runs
    // again and judges rewards and event anew.
    const bool hasJustEnded = Model().IsEventAvailable.Value() && !Model().IsRewardsAvailable.Value() &&
                              !IsBefore(Model().EventExpirationTime.Value());
    if (!hasJustEnded) {
        WhenChanged(Model().League, [this] { OnLeagueUpdated(); }); // also after a failure, which leaves no league
        return EventBus::Raise(GetLeaguesEvent());
    }
    WhenChanged(Model().IsEventInitialized, [this] { OnLeagueUpdated(); });
    Repository().SetAllowNextRemoteInit();
    EventBus::Raise(InitSpeedEventEvent());
}

void ShowTopScoresCommandSpeedEvent::OnLeagueUpdated() {
    // Cleared before the checks, so that each way out lets the next request through.
    isActive = false;
    StopWatching(Model().League);
    const std::string event = std::to_string(Model().EventId.Value());
    if (!Model().League.Value()) return Log::Error("OnLeagueUpdatedCallback() League == null for event Id " + event);
    if (Model().Player.Value()) return OpenLeagueWindow();

    Log::Warning("OnLeagueUpdatedCallback() Player == null for event Id " + event);
    // A league without this player has no place to pay for, so the reward is withdrawn and the
    // introduction set back.
    Model().IsRewardsAvailable.SetValue(false);
    if (Repository().IsRewardFresh()) { // this reward must not count as fresh any more
        // The collect time moves just beyond the limit: with an overdue time of 60 seconds it lies
        // 60.001 seconds back.
        DateTime before = Repository().GetDateTimeNow().AddSeconds(-Repository().GetRewardOverdueTime());
        --before.milliseconds;
        Model().RewardCollectTime.SetValue(before);
    }
    // With an event available the player is sent to play a level; otherwise the introduction waits
    // at its beginning.
    Model().Tutorial.SetValue(Model().IsEventAvailable.Value() ? Step::PlayLevel : Step::Initial);
}

} // namespace SpeedEvents
