/*
 * Settles a finished ordinary level. A win is gathered into an EndLevelData, from which Pay grants
 * and counts before analytics is told and the result is queued. Leaving and failing both go
 * through EndStreak and differ there only in the result they report, while running out of time
 * just opens a dialog. The isPaid flag, cleared in OnLogicSet, keeps one level from being paid
 * twice.
 */
#include "hidden_object/tasks/standard_ho_task_logic.h"

#include "analytics/analytics_constants.h"
#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "economy/hud_counters.h"
#include "hidden_object/entry/difficulty.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_reward_controller.h"
#include "hidden_object/results/end_level_data.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/tasks/analytics_task_logics.h"
#include "match3/sound/audio_assistant.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void StandardHOTaskLogic::SetupAnalyticsTaskLogic() {
    EventManager::AddHandler(MakeShared<StandardAnalyticsHOTaskLogic>());
}
void CoinModeHOTaskLogic::SetupAnalyticsTaskLogic() {
    EventManager::AddHandler(MakeShared<CoinModeAnalyticsHOTaskLogic>());
}

// ---- Won

void StandardHOTaskLogic::OnSuccessComplete(const FinishData& finishData, const CompleteData& completeData) {
    // exchange returns the old flag and sets it in one step, so a second report of the same win
    // leaves before anything is granted or counted.
    if (std::exchange(isPaid, true)) return;
    const auto result = MakeShared<EndLevelData>();
    result->finishData = finishData;
    result->completeData = completeData;
    // Asked once and kept, because Pay raises the streak: the chest below and the raise itself
    // both go by the answer from before it.
    result->streakCondition = HORewardController::IsStreakOpen();
    int keys = 0;
    if (completeData->reward)
        for (const Products::Product& product : completeData->reward->Products()) {
            // Stars stay out of mainReward only; Pay grants the whole pack, stars included.
            if (product.Type() != RewardType::Star) result->mainReward.push_back(product);
            if (product.Type() == RewardType::Keys && keys == 0) keys = product.Count();
        }
    if (result->streakCondition) result->chestReward = HOEnter().RewardController->CurrentReward();
    for (const UIEventType counter : {HudCounters::Coins, HudCounters::Keys, HudCounters::Energy})
        result->counters.push_back(HudCounters::HoldBack(counter));
    result->starCounter = HudCounters::HoldBack(HudCounters::Stars);

    // Paid ahead of the analytics call, so that its handlers find this win already in the counts.
    Pay(*result, keys);
    EventManager::Call<BaseAnalyticsHOTaskLogic>(
        [&](auto& logic) { logic.TrackHOComplete(finishData, AnalyticsConstants::HO_RESULT_COMPLETE, completeData); });
    if (const auto& difficulty = Game()->HODifficultyController()) difficulty->UpdateDifficultyOnComplete();
    // Pay has counted this win already: after two wins without a star, a third that brings one
    // reports a getStarAttempt of 3, and only then is it set back to 0.
    if (finishData->StarData && finishData->StarData->starRewardCount > 0) {
        TrackStarGet();
        HOEnter().CurrentHOEnterData()->getStarAttempt = 0;
    }
    if (QuestSystem::Instance()->GetCurrentDayNumber() == 1)
        Windows()->GetWindow(UIConstants::DIALOG_PROGRESS_REWARDS_HINT)->OpenInQueue();
    QueueResult(result, keys);
}

// The wins in a row that are only reported. Coins have a row of their own.
template <class F> static void EachReportedRow(F change) {
    // Comparing addresses tells whether the running level keeps its streak in coin mode. If so,
    // both rows change, otherwise trueStreak alone.
    ProgressData& progress = *Save()->Progress();
    change(progress.trueStreak);
    if (HOEnter().HoInitializationData->streak.get() == &progress.coinMode->streak)
        change(progress.coinMode->trueStreak);
}

void StandardHOTaskLogic::Pay(const EndLevelData& result, int keys) {
    HOEnterController& level = HOEnter();
    ProgressData& progress = *Save()->Progress();
    HOEnterData& room = *level.CurrentHOEnterData();
    if (result.streakCondition) level.SetStreak(level.Streak() + 1);
    ++progress.attempt;
    EachReportedRow([](int& wins) { ++wins; });
    // 12 items collected at a multiplier of 2 add 24.
    progress.totalCollectedItemsCount += result.finishData->CollectedItemsCount * result.completeData->multiplier;
    ++room.attempt;
    ++room.successfulEnterenceCount;
    ++room.getStarAttempt;
    room.keysEarnedCount += keys;
    // Without StarData the room's stars stay as they are. With it, starsEarned adds up, while
    // starProgress is replaced.
    if (const Shared<StarProgressData>& stars = result.finishData->StarData) {
        room.starsEarned += stars->starRewardCount;
        room.starProgress = stars->starProgress;
    }
    // Starts from the chest, which is empty when the streak isn't open, and puts the level's own
    // products in front, so a single UseAll covers both.
    std::vector<Products::Product> all = result.chestReward;
    if (const auto& pack = result.completeData->reward)
        all.insert(all.begin(), pack->Products().begin(), pack->Products().end());
    Products::UseAll(all);
}

void StandardHOTaskLogic::TrackStarGet() {
    const HOEnterData& room = *HOEnter().CurrentHOEnterData();
    auto record = AnalyticsUtils::Common<DTOStar>();
    record.HOName = HOEnter().CurrentEnterSO()->Name();
    record.stars = room.starsEarned;
    record.attempt = room.getStarAttempt;
    record.starTeam = AnalyticsUtils::IsStarTeamActive();
    AnalyticsController::Call(&IGeneralAnalyticsHandler::StarGet, record);
}

// ---- Not won

void StandardHOTaskLogic::OnTimeOut(const FinishData& finishData) {
    popups.GetTimesOutDialog<BaseDialog>()->Open({}, {finishData});
}

void StandardHOTaskLogic::OnManualLeave(const FinishData& finishData) {
    EndStreak(finishData, AnalyticsConstants::HO_RESULT_QUIT);
}

void StandardHOTaskLogic::OnLevelFailed(const FinishData& finishData) {
    EndStreak(finishData, AnalyticsConstants::HO_RESULT_FAIL);
    if (const auto& audio = AudioAssistant::Instance()) audio->StopMusic();
}

// The reported rows are zeroed after the analytics call, so its handlers can still read how long
// the lost row was.
void StandardHOTaskLogic::EndStreak(const FinishData& finishData, const char* result) {
    HOEnter().SetStreak(0);
    EventManager::Call<BaseAnalyticsHOTaskLogic>([&](auto& logic) { logic.TrackHOComplete(finishData, result, {}); });
    EachReportedRow([](int& wins) { wins = 0; });
}
