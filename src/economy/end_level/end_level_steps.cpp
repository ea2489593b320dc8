/*
 * Supplies the kinds of steps for the show at a level's end: a test for whether the step applies,
 * and a process that plays it. Setting ties the two together, and AddEndLevelSteps enters each
 * pair under its name. A process commonly calls the base Start, then hands Done() to a row, block
 * or window, which calls it back when its part is over. Where a row or window is missing, the step
 * completes at once, so that the show doesn't wait for it. Handlers and windows are looked up at
 * each use, not kept.
 */
#include "economy/end_level/end_level_steps.h"

#include "analytics/ads/ads_controller.h"
#include "analytics/ads/ads_helper.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "events/bus/event_manager.h"
#include "events/clinic/toy_shop.h"
#include "events/savings/piggy_bank_windows.h"
#include "events/special_events/event_task_logics.h"
#include "events/special_events/special_events_controller.h"
#include "events/special_events/windows/progress_count_dialogs.h"
#include "events/sunflower/line_event.h"
#include "events/sunflower/line_progress_dialog.h"
#include "events/wishes/daily_task_event_item.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/pre_level_booster_controller.h"
#include "hidden_object/results/ad_item_multiply_reward.h"
#include "hidden_object/results/end_level_dialog.h"
#include "ui/windows/ui_main_controller.h"

// Takes the stored dialog, or else looks the window up by name. The result is dereferenced, so one
// of the two must exist while a step runs. The leading :: is needed because the method has the
// same name as the class.
EndLevelDialog& EndLevelDialogAnimationProcess::EndLevelDialog() const {
    return *(endLevelDialog ? endLevelDialog : Windows()->GetWindow<::EndLevelDialog>("EndLevelDialog"));
}

// Not without a name: the class table keeps its classes.
namespace EndLevelSteps {

// ---- When they apply

bool Always() { return true; }

// Without a booster controller the answer is no, not an error.
bool TookTheStamp() {
    const auto& boosters = Game()->HOEnterController()->PreLevelBoosterController;
    return boosters && boosters->IsBoosterSelected(BoosterType::Stamp);
}

// The event alone isn't enough: with no running tasks there would be nothing to show.
bool HasDailyTasks() {
    const auto event =
        Game()->SpecialEvents()->GetSpecialItemById<DailyTasks::DailyTaskEventItem>(GameConstants::ID_EVENT_DAILY_TASK);
    return event && !event->RuntimeActiveTasks.empty();
}

bool ShowsToyProgress() {
    const auto logic = EventManager::GetHandler<ItemShop::ItemShopHOTaskLogic>();
    return logic && logic->itemShopEventItem->CanShowProgressBar;
}
// ShowsToyProgress has to come first: it proves that the handler is there, which the second half
// fetches again without a check.
bool WonAToy() {
    return ShowsToyProgress() &&
           EventManager::GetHandler<ItemShop::ItemShopHOTaskLogic>()->itemShopEventItem->CanReceiveItem();
}

bool WonFireflies() {
    const auto logic = EventManager::GetHandler<VorudUruzadeHOTaskLogic>();
    return logic && logic->LastEarnedScores > 0;
}

// Dice and alpacas are served by one handler, so the type of the event's main tournament tells
// whose tickets were won. No handler, fewer than one ticket, no event item and no tournament part
// all answer false.
bool WonTicketsOf(M3TournamentType type) {
    const auto logic = EventManager::GetHandler<DiceTicketHOTaskLogic>();
    if (!logic || logic->LastEarnedScores < 1 || !logic->TournamentEventItemDice) return false;
    const Ref<TournamentPart> part = logic->TournamentEventItemDice->MainTournamentPart();
    return part && part->type == type;
}
// The two dice types share one step and its window; alpacas have their own.
bool WonDice() { return WonTicketsOf(M3TournamentType::_dice) || WonTicketsOf(M3TournamentType::_diceChristmas); }
bool WonAlpacaTickets() { return WonTicketsOf(M3TournamentType::_diceAlpacas); }

// The names of windows are functions because WindowProcess takes them as template arguments.
std::string LineWindow() { return "RevuzuZavidavivProgressCountDialog"; }
// The window must be open already when the show is set up. The id is compared too, so that a line
// event with another id doesn't play its progress here.
bool ShowsLineProgress() {
    const auto logic = EventManager::GetHandler<LineEventHOTaskLogic>();
    return logic && logic->LineEvent && logic->LineEvent->CanShowProgressDialog &&
           logic->LineEvent->id == GameConstants::ID_EVENT_RADIDU_NEIGHBORS && Windows()->IsOpened(LineWindow());
}
// The first half proves the handler and its LineEvent, which the second dereferences.
bool ReachedALineReward() {
    return ShowsLineProgress() && EventManager::GetHandler<LineEventHOTaskLogic>()->LineEvent->IsRewardLevel();
}

// A bank that IsFullByPrewValue reports as full gets neither of the two piggy bank steps.
bool FillsThePiggyBank() {
    const auto logic = EventManager::GetHandler<PiggyBankHOTaskLogic>();
    return logic && logic->IsAvailable() && !logic->IsFullByPrewValue();
}

// With the test as a template argument, each pair of process and test is a type of its own and
// needs no fields. The test runs when the show is set up, not when the step's turn comes, and each
// call makes a new process, so that runs share no state.
template <class Process, bool (*applies)() = Always> struct Setting : AnimationSetting {
    bool Available() const override { return applies(); }
    Shared<AnimationProcess> GetAnimationProcess() const override { return MakeShared<Process>(); }
};

// ---- In the result window

// Asks a row to play; where there is no such row, it is done.
template <class Row, void (Row::*play)(Action<>), void (Row::*skip)(Action<>) = nullptr>
struct RowProcess : EndLevelDialogAnimationProcess {
    void Start() override {
        AnimationProcess::Start();
        Ask(play);
    }
    // Without a skip operation the step is only marked as skipped and still ends through its play.
    // MoveChestProcess, for example, is played in its turn even after a skip.
    void Skip() override {
        AnimationProcess::Skip();
        Ask(skip);
    }
    // The row gets Done() and must call it, or the show stands still at this step.
    void Ask(void (Row::*operation)(Action<>)) {
        if (!operation) return;
        const Ref<Row> row = EndLevelDialog().template GetUIEarnedHOItem<Row>();
        if (row)
            (*row.*operation)(Done());
        else
            Complete();
    }
};

using Scores = UIScoresEarnedHOItem;
using Star = UIStarEarnedHOItem;
using Stamp = UIStampBoosterEarnedHOItem;
using Points = UIEventPointsEarnedHOItem;
using Chest = UIGiftBoxEarnedHOItem;
using Tasks = UIDailyTaskPointsEarnedHOItem;
using ShowHOPointsProcess = RowProcess<Scores, &Scores::ProcessBonusScores, &Scores::ProcessBonusScoresSkip>;
using StarRewardProcess = RowProcess<Star, &Star::ProcessStarReward, &Star::ProcessStarRewardSkip>;
using StampBoosterProcess =
    RowProcess<Stamp, &Stamp::ProcessStampBoosterAnimation, &Stamp::ProcessStampBoosterAnimationSkip>;
using ShowTournamentPointsProcess =
    RowProcess<Points, &Points::SetActiveTournamentPointsRoot, &Points::SetActiveTournamentPointsRoot>;
using MoveChestProcess = RowProcess<Chest, &Chest::MoveGiftBox>;
using OpenChestProcess = RowProcess<Chest, &Chest::OpenChest>;
using UpdateChestProcess = RowProcess<Chest, &Chest::UpgradeGiftBox>;
using DailyTaskShowPointsProcess = RowProcess<Tasks, &Tasks::SpawnDailyTaskItems, &Tasks::SpawnDailyTaskItems>;
using DailyTaskSendPointsProcess = RowProcess<Tasks, &Tasks::SendDailyTaskPoints>;
using SendRewardsProcess = RowProcess<UIProductsEarnedHOItem, &UIProductsEarnedHOItem::SendRewards>;

struct RewardsShowProcess : EndLevelDialogAnimationProcess {
    void Start() override {
        AnimationProcess::Start();
        EndLevelDialog().ActiveRewardBlock(Done(), true);
    }
    // Makes the same call as Start, so the block appears even when the show is skipped before this
    // step's turn. Once Done() has been called, the processor passes over the step.
    void Skip() override {
        AnimationProcess::Skip();
        EndLevelDialog().ActiveRewardBlock(Done(), true);
    }
};

// Skipped, it still waits for its turn.
struct ShowButtonBlockProcess : EndLevelDialogAnimationProcess {
    void Start() override {
        AnimationProcess::Start();
        EndLevelDialog().ActiveButtonBlock(Done(), true);
    }
    void Skip() override {
        AnimationProcess::Skip();
        EndLevelDialog().ActiveButtonBlockSkip(Done());
    }
};

// While it offers a film, the show stands still.
struct ShowAdsPopupProcess : EndLevelDialogAnimationProcess {
    // ShowAdItem gets no Done(), so when an offer is shown, Complete has to come from outside this
    // step. Without an offer, or with one that can't be viewed, the step is over at once.
    void Start() override {
        AnimationProcess::Start();
        const auto& offer = EndLevelDialog().AdUIItem();
        if (offer && offer->CanViewAd())
            EndLevelDialog().ShowAdItem();
        else
            Complete();
    }
};

// ---- In the windows of events

// All that lie beside the result.
template <void (UIEventProgressCountManager::*play)(Action<>)> struct EventsProcess : EndLevelDialogAnimationProcess {
    // The manager is used without a check, so the result window must have its
    // eventUIProgressCountManager set before such a step runs.
    void Start() override {
        AnimationProcess::Start();
        (*EndLevelDialog().eventUIProgressCountManager.*play)(Done());
    }
    // Hurry takes no callback: the step still completes through the Done() given to `play`.
    // Skipped before its turn, it is started all the same when that comes.
    void Skip() override {
        AnimationProcess::Skip();
        EndLevelDialog().eventUIProgressCountManager->Hurry();
    }
};
using ShowEventGainsProcess = EventsProcess<&UIEventProgressCountManager::ShowGains>;
using ShowEventPresentsProcess = EventsProcess<&UIEventProgressCountManager::ShowPresents>;

// Plays one method of a window found by name. The search happens at the start of the step, so the
// window may be opened after the show was set up. There is no Skip of its own: a skip only marks
// the step.
template <class Window, std::string (*id)(), void (Window::*play)(Action<>)> struct WindowProcess : AnimationProcess {
    void Start() override {
        AnimationProcess::Start();
        const Ref<Window> window = Windows()->GetWindow<Window>(id());
        if (window)
            (*window.*play)(Done());
        else
            Complete();
    }
};

std::string ToyWindow() { return "ToyShopProgressCountDialog"; }
std::string FireflyWindow() { return "VorudUruzadeProgressCountDialog"; }
std::string DiceWindow() { return "DiceProgressCountDialog"; }
std::string AlpacaWindow() { return "DiceAlpacasProgressCountDialog"; }
// The handler may name a window of its own; with no handler or an empty name the ordinary one is
// used.
std::string PiggyWindow() {
    const auto logic = EventManager::GetHandler<PiggyBankHOTaskLogic>();
    return logic && !logic->ProgressCountDialogId().empty() ? logic->ProgressCountDialogId()
                                                            : "PiggyBankProgressCountDialog";
}

// Skipped, it plays faster.
template <void (ToyShopProgressDialog::*play)(Action<>)>
struct ToyProcess : WindowProcess<ToyShopProgressDialog, ToyWindow, play> {
    // Doesn't complete the step, which still waits for the window to call Done(). Without the
    // window there is nothing to speed up.
    void Skip() override {
        AnimationProcess::Skip();
        if (const auto window = Windows()->GetWindow<ToyShopProgressDialog>(ToyWindow()))
            window->UseSkipAnimationSpeed();
    }
};

// Fireflies, dice, alpacas and the piggy bank are all reached as a ProgressCountDialog, so only
// the name of the window differs.
template <std::string (*id)()>
using ProgressProcess = WindowProcess<ProgressCountDialog, id, &ProgressCountDialog::StartAnimateView>;
using Line = RevuzuZavidavivProgressCountDialog;
using Piggy = PiggyBankProgressCountDialog;

// ---- An advertisement; however it ends, the show goes on

struct ShowAdsProcess : AnimationProcess {
    explicit ShowAdsProcess(AdLocation location) : location(location), ad(location) {}
    void Start() override {
        AnimationProcess::Start();
        // The unit serves tracking alone; without one the advertisement is started all the same.
        if (const auto unit = Game()->Ads()->GetAvailableUnit(location)) Game()->Ads()->TrackAdAvailable(unit);
        // Both outcomes are bound before StartAds, since one raised inside that call would
        // otherwise be missed and the show would wait on.
        ad.OnAdsViewed.Add(Done());
        ad.OnAdsFailed.Add(Done());
        ad.StartAds();
    }
    AdLocation location;
    // A member and not a local of Start, as it has to outlive that call until one of its events
    // comes.
    AdsHelper ad;
};

// Not for a player who has watched one in this level already.
struct ShowAdsSetting : AnimationSetting {
    static void Describe(ClassInfo<ShowAdsSetting>& c) {
        c.Base<AnimationSetting>();
        FIELDS(c, location);
    }
    // Without the main handler or its result window the answer is false. Availability is asked
    // when the show is set up; should the advertisement fail later, OnAdsFailed ends the step.
    bool Available() const override {
        const auto logic = EventManager::GetHandler<IMainHOTaskLogic>();
        const auto dialog = logic ? logic->HOPopupGetter().GetEndLevelDialog<EndLevelDialog>() : nullptr;
        return dialog && !dialog->IsRewardedVideoShowed && !Game()->HOEnterController()->IsTimesUpAdsWatched &&
               Game()->Ads()->IsAdAvailable(location);
    }
    // Hands the place on to the process, which the Setting template couldn't do, as it makes its
    // processes without arguments.
    Shared<AnimationProcess> GetAnimationProcess() const override { return MakeShared<ShowAdsProcess>(location); }
    AdLocation location = AdLocation::HOInterstitial;
};

// Leaving out the test means Always, so the step is part of each show that lists it.
template <class Process, bool (*applies)() = Always> void Add(const char* name) {
    Classes::Add<Setting<Process, applies>>(name);
}

} // namespace EndLevelSteps

// These strings are the names in the class table and needn't match the types:
// "StampBoosterAnimationSetting" makes a StampBoosterProcess. The order of a show comes from the
// list in AnimationQueuedSettings, not from the order here.
void AddEndLevelSteps() {
    using namespace EndLevelSteps;
    using Toys = ToyShopProgressDialog;
    Add<RewardsShowProcess>("RewardsShowSettings");
    Add<ShowHOPointsProcess>("ShowHOPointsSetting");
    Add<StarRewardProcess>("StarRewardProcessSetting");
    Add<StampBoosterProcess, TookTheStamp>("StampBoosterAnimationSetting");
    Add<ShowTournamentPointsProcess>("ShowTournamentPointsSetting");
    Add<MoveChestProcess>("MoveChestSetting");
    Add<OpenChestProcess>("OpenChestSetting");
    Add<UpdateChestProcess>("UpdateChestSetting");
    Add<DailyTaskShowPointsProcess, HasDailyTasks>("DailyTaskShowPointsSettings");
    Add<DailyTaskSendPointsProcess, HasDailyTasks>("DailyTaskSendPointsSettings");
    Add<SendRewardsProcess>("SendRewardsSetting");
    Add<ShowButtonBlockProcess>("ShowButtonBlockSettings");
    Add<ShowAdsPopupProcess>("ShowAdsPopupSetting");

    Add<ShowEventGainsProcess>("ShowEventGainsSetting");
    Add<ShowEventPresentsProcess>("ShowEventPresentsSetting");
    // The bar needs only ShowsToyProgress; showing the toy and sending it off also need
    // CanReceiveItem, so without a toy won the bar may play alone.
    Add<ToyProcess<&Toys::ProcessProgressBarAnimation>, ShowsToyProgress>("ToyShopProgressBarSetting");
    Add<ToyProcess<&Toys::ProcessShowToy>, WonAToy>("ToyShopShowToySetting");
    Add<ToyProcess<&Toys::ProcessRewardFlyAnimanion>, WonAToy>("ToyShopSendRewardSetting");
    Add<ProgressProcess<FireflyWindow>, WonFireflies>("VorudUruzadeAddFireflySettings");
    Add<ProgressProcess<DiceWindow>, WonDice>("DiceAddRollSettings");
    Add<ProgressProcess<AlpacaWindow>, WonAlpacaTickets>("DiceAlpacasAddRollSettings");
    // These two play methods of the line window itself, so they name it as their type instead of
    // using ProgressProcess.
    Add<WindowProcess<Line, LineWindow, &Line::AnimateProgress>, ShowsLineProgress>(
        "RevuzuZavidavivShowProgressSetting");
    Add<WindowProcess<Line, LineWindow, &Line::ProcessReward>, ReachedALineReward>(
        "RevuzuZavidavivProcessRewardSetting");
    // Both piggy bank steps have the same test and find their window through PiggyWindow, so a
    // name given by the handler counts for both.
    Add<ProgressProcess<PiggyWindow>, FillsThePiggyBank>("PiggyBankAnimateViewSetting");
    Add<WindowProcess<Piggy, PiggyWindow, &Piggy::StartFlyCoins>, FillsThePiggyBank>("PiggyBankFlyCoinsSetting");
    // Added without Setting, as it has a field to describe and a test that depends on it.
    Classes::Add<ShowAdsSetting>("ShowAdsSetting");
}
