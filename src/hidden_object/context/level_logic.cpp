/*
 * Watches a running level and turns its win or time-out into a finish record, which goes to all
 * IHOTaskLogicHandler listeners. OnContextReady must come first: it keeps the level's data, finds
 * the clock if there is one and subscribes to the events. The base class handles what all levels
 * share, while each kind fills in its own part through Win and picks its tutorial through
 * MakeFueController. Dispose ends the listening.
 */
#include "hidden_object/context/level_logic.h"

#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "core/logs/debug_log.h"
#include "economy/products/products_pack.h"
#include "engine/text/format.h"
#include "events/fair/tournament_points.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/data/configuration_data.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/rules/level_rewards.h"
#include "hidden_object/rules/score.h"
#include "hidden_object/rules/time_restriction.h"
#include "hidden_object/tasks/task_logic.h"
#include "tutorial/steps/room/hidden_object_fue_controllers.h"
#include "tutorial/steps/step_tutorials.h"

// Reads the progress as it stands at the moment of the call. Score, times and stars keep their
// defaults here; the caller adds those its level has.
Shared<HiddenObjectFinishData> MakeFinishData(HiddenObjectResult result, const IHiddenObjectController& controller) {
    const auto finish = MakeShared<HiddenObjectFinishData>();
    finish->Result = result;
    finish->CollectedItemsCount = controller.Progress()->GetCollectedItemsCount();
    finish->TotalItemsCount = controller.Progress()->GetItemsCount();
    finish->NotFoundGoals = controller.Progress()->GetAvailableItems();
    finish->MultiplierValue = HOEnter().MultiplierValue;
    return finish;
}

void AddTimesTo(HiddenObjectFinishData& finish, const TimeRestrictionController& clock) {
    finish.LeftTime = clock.LeftTime();
    finish.TimeObtained = clock.TimeObtained();
    finish.TimeSpendedWithBooster = clock.TimeSpendedWithBooster();
}

// ---- Every level

void IHiddenObjectSceneContextLogic::OnContextReady(const ReadyData& level) {
    readyData = level;
    // A level whose data lacks this interface leaves clock null and gets no time-out listener.
    // Code that also serves such levels has to check clock before using it.
    if (const auto timed = level.As<IHiddenObjectSceneContextRestrictionReadyData>()) {
        clock = timed->RestrictionController;
        listener.On(clock->OnEndEvent, [this](const TimeRestrictionData&) { OnTimeEndEvent(); });
    }
    listener.On(level->Controller->OnHiddenObjectCompleted,
                [this](HiddenObjectResult result) { OnHiddenObjectCompletedEvent(result); });
    // The tutorial controller is made only when this event comes, so until then fueController is
    // null, which Dispose allows for.
    listener.On(HOEnter().OnHOCompletelyStart, [this] { InitializeFue(); });
}

void IHiddenObjectSceneContextLogic::Dispose() {
    // Listening stops first, so that no late event can create a new tutorial controller or report
    // a result while the level is taken down.
    listener.Stop();
    if (fueController) fueController->Dispose();
}

void IHiddenObjectSceneContextLogic::InitializeFue() { fueController = MakeFueController(); }

void IHiddenObjectSceneContextLogic::OnHiddenObjectCompletedEvent(HiddenObjectResult result) {
    // Other results are dropped here; running out of time is reported through the clock's own
    // event instead.
    if (result != HiddenObjectResult::Complete) return;
    const auto finish = MakeFinishData(result, *readyData->Controller);
    // Win writes into the record as well as returning the payment, so it has to run before the
    // handlers receive both.
    const auto complete = Win(*finish);
    EventManager::Call<IHOTaskLogicHandler>([&](auto& logic) { logic.OnSuccessComplete(finish, complete); });
    Game()->SpecialEvents()->TournamentPoints->UploadPoints();
}

void IHiddenObjectSceneContextLogic::OnTimeEndEvent() {
    AnalyticsUtils::IncreaseSequenceNumber();
    const auto finish = MakeFinishData(HiddenObjectResult::Fail, *readyData->Controller);
    AddTimesTo(*finish, *clock);
    EventManager::Call<IHOTaskLogicHandler>([&](auto& logic) { logic.OnTimeOut(finish); });
}

// ---- The buddy event

Shared<HiddenObjectCompleteData> HiddenObjectSceneContextLogic::Win(HiddenObjectFinishData& finish) {
    // Uses clock unchecked: this kind of level must have one. The empty braces below leave the
    // reward out, so only multiplier and streak are told.
    AddTimesTo(finish, *clock);
    return MakeShared<HiddenObjectCompleteData>(
        HiddenObjectCompleteData{{}, finish.MultiplierValue, HOEnter().Streak()});
}

Shared<BaseHiddenObjectFueController> HiddenObjectSceneContextLogic::MakeFueController() const {
    return MakeShared<HiddenObjectFueController>(readyData->Controller, readyData->InitializationData);
}

// ---- With a score

void HiddenObjectSceneContextLogicNoTime::OnContextReady(const ReadyData& level) {
    // The base call sets readyData, clock and the shared listeners; the lines below add to them.
    IHiddenObjectSceneContextLogic::OnContextReady(level);
    playTime.CountUp();
    // One handler serves both events, so the latest of them decides whether the play time runs, be
    // it the level being enabled or the tutorial holding the time.
    const auto run = [this](bool enabled) { playTime.Run(enabled); };
    listener.On(level->Controller->OnEnable, run);
    listener.On(Match3Engine::FUEController::OnEnableTimeRestriction, run);
}

void HiddenObjectSceneContextLogicNoTime::Dispose() {
    // The listeners go first; otherwise an event could set the timer running again after Cancel.
    IHiddenObjectSceneContextLogic::Dispose();
    playTime.Cancel();
}

Shared<HiddenObjectCompleteData> HiddenObjectSceneContextLogicNoTime::Win(HiddenObjectFinishData& finish) {
    const auto scored = readyData.As<IHiddenObjectSceneContextScoreController>();
    const int multiplier = finish.MultiplierValue;
    // Must precede GetStarProgressData, which reads the stars reached and the progress from this
    // same object.
    scored->StarRewardLogic->ProcessPoints(multiplier);
    const auto complete = MakeShared<HiddenObjectCompleteData>(HiddenObjectCompleteData{
        readyData->HiddenObjectRewardController->GetAllProductsPack(), multiplier, HOEnter().Streak()});
    // Score and time bonus are multiplied separately: 1200 and 300 with a multiplier of 2 give
    // 2400 and 600.
    finish.ScoresEarned = multiplier * scored->ScoreController->Score();
    finish.TimeBonusScoresEarned = multiplier * scored->ScoreController->TimeBonusScore();
    finish.StarData = GetStarProgressData(*complete, *scored->StarRewardLogic);
    // The fraction is cut off, so 83.9 counts as 83.
    finish.TimeSpent = int(playTime.Time());
    // With an endless clock, or none, LeftTime keeps its default.
    if (clock && !clock->IsInfinity) finish.LeftTime = clock->LeftTime();
    DebugLog(engine::Format("SCORE {0}\tTIME BONUS {1}", finish.ScoresEarned, finish.TimeBonusScoresEarned));
    return complete;
}

Shared<StarProgressData>
HiddenObjectSceneContextLogicNoTime::GetStarProgressData(const HiddenObjectCompleteData& complete,
                                                         const StarRewardLogic& earned) const {
    const HOEnterData& before = *HOEnter().CurrentHOEnterData();
    const int most = readyData->Configurations->GameDataHelper->Configuration().maxStarAvailableCount;
    int stars = 0;
    // Stays 0 when the pack holds no stars. Counts aren't summed: a later star product would
    // replace an earlier one.
    for (const Products::Product& product : complete.reward->Products())
        if (product.Type() == RewardType::Star) stars = product.Count();
    // Full looks at the stars held on entry, the last star at what this win adds. With a maximum
    // of 3, entering with 2 and winning 1 gives full false and last true; entering with 3 and
    // winning none gives the reverse.
    return MakeShared<StarProgressData>(
        StarProgressData{.starRewardCount = stars,
                         .starsReached = earned.StarsReached,
                         .starProgress = earned.NormalizedStarProgress,
                         .prevStarProgress = before.starProgress,
                         .starProgressFull = before.starsEarned >= most,
                         .lastEarnedStar = stars > 0 && before.starsEarned + stars >= most});
}

Shared<BaseHiddenObjectFueController> HiddenObjectSceneContextLogicNoTime::MakeFueController() const {
    return MakeShared<HiddenObjectFueControllerNoTime>(readyData->Controller, readyData->InitializationData);
}

// ---- The standard level

void HiddenObjectSceneContextLogicTime::OnContextReady(const ReadyData& level) {
    HiddenObjectSceneContextLogicNoTime::OnContextReady(level);
    // Counts of 0 and 1 get the endless clock. It was already initialized with its normal time
    // when the level was built, hence the forced update after the flag changes.
    if (HOEnter().GlobalSuccessfulEnterenceCount() > 1) return;
    clock->IsInfinity = true;
    clock->ForceUpdateTime();
}

// Hands over clock and miss-click controller by dereferencing them, so both must exist by the time
// the tutorial starts.
Shared<BaseHiddenObjectFueController> HiddenObjectSceneContextLogicTime::MakeFueController() const {
    return MakeShared<HiddenObjectFueControllerTime>(readyData->Controller, readyData->InitializationData, *clock,
                                                     *readyData->MissClickController);
}
