/*
 * Runs the rooms played for crowns and decides when they take the place of the ordinary ones. The
 * static methods look up the available event at each call and switch its windows on or off. In a
 * level OnLogicSet clears the state, and a win sorts the reward, pays it, raises the counters,
 * queues the result and reports. Leaving and failing go through EndRow, which sets both the streak
 * of HOEnter and the event's TrueStreak to 0.
 */
#include "hidden_object/tasks/royal_rush_ho_task_logic.h"

#include "analytics/analytics_constants.h"
#include "core/conditions/condition.h"
#include "core/game/game_controller.h"
#include "events/special_events/parts/ho_event_save_part.h"
#include "events/special_events/parts/presentation_parts.h"
#include "hidden_object/entry/difficulty.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_reward_controller.h"
#include "hidden_object/results/end_level_data.h"
#include "hidden_object/results/level_dialog.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/tasks/analytics_task_logics.h"
#include "match3/sound/audio_assistant.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/progress/ho_last_session_data.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

void RoyalRushHOTaskLogic::Describe(ClassInfo<RoyalRushHOTaskLogic>& c) {
    c.Base<TournamentHOTaskLogicBase>();
    FIELDS(c, squeezeOutStandardLogic);
}

void RoyalRushHOTaskLogic::SetupAnalyticsTaskLogic() {
    EventManager::AddHandler(MakeShared<RoyalRushAnalyticsHOTaskLogic>());
}

// Without this reset isPaid would keep the next win from paying, and points gathered for the last
// level would still be in the manager.
void RoyalRushHOTaskLogic::OnLogicSet(const IHiddenObjectSceneContextReadyData&, const InitializationData&) {
    isPaid = false;
    eventPoints = {};
}

// The condition is loaded at the first call and then kept, but whether it is met is worked out
// anew each time. If the load gives null, the next call tries again.
bool RoyalRushHOTaskLogic::IsStreakOpen() {
    if (!streakCondition)
        streakCondition =
            AssetBundlesLoader::Instance()->GetBundleAssetByName<Condition>("settings", "RRStreakCondition");
    return IsMet(streakCondition);
}

// ---- Which rooms

// The windows around its rooms, which take the place of the usual ones.
static Ref<ReskinEventPart> CrownsWindows() {
    // Null if no event is available or if it has no ReskinEventPart; the callers below check for
    // both at once.
    const Shared<SpecialEventItem> event = HOEnterController::AvailableRoyalRush();
    return event ? event->GetPart<ReskinEventPart>() : nullptr;
}

bool RoyalRushHOTaskLogic::IsJoined() {
    const Shared<SpecialEventItem> event = HOEnterController::AvailableRoyalRush();
    return event && event->IsJoined();
}

void RoyalRushHOTaskLogic::ChooseItsRooms(bool does) {
    if (const auto windows = CrownsWindows()) windows->Wear(does);
}

// Also true when there are no such windows, so it doesn't tell whether an event is available.
bool RoyalRushHOTaskLogic::AreItsRoomsChosen() { return !CrownsWindows() || CrownsWindows()->IsWorn(); }

void RoyalRushHOTaskLogic::OnPopupAction() {
    // The player opened the Crown from a level's result, and goes back there.
    if (Windows()->GetWindowFromActive<LevelDialog>()) return;
    // Comes before the dialog opens, so that the event's windows are already chosen by then.
    ChooseItsRooms(true);
    Windows()->HUDManager->OpenEnterDialog();
}

// ---- Won

void RoyalRushHOTaskLogic::OnSuccessComplete(const FinishData& finishData, const CompleteData& completeData) {
    // Lets only the first win of a level pay; a repeated call would give the rewards and crowns
    // again.
    if (std::exchange(isPaid, true)) return;
    const auto result = MakeShared<EndLevelDataRoyalRush>();
    result->finishData = finishData;
    result->completeData = completeData;
    result->streakCondition = IsStreakOpen();
    // Parts the crowns from the rest, as they are credited through AddScores and not used like
    // products. A reward of 50 coins and 3 crowns leaves the coins in mainReward and 3 in
    // rewardCrownAmount. Without a reward the loop runs over an empty vector.
    for (const Products::Product& product :
         completeData->reward ? completeData->reward->Products() : std::vector<Products::Product>())
        if (product.Type() != RewardType::RoyalRushCrown)
            result->mainReward.push_back(product);
        else if (result->rewardCrownAmount == 0)
            result->rewardCrownAmount = product.Count();

    HOEnterController& level = HOEnter();
    // The chest that the window has promised.
    if (result->streakCondition) result->chestReward = level.RewardController->CurrentReward();

    HOEnterData& room = *level.CurrentHOEnterData();
    const Ref<HOEventSavePart> row = level.CurrentEventHOData(); // also when its time has run out meanwhile
    // Has to follow the choice of the chest above, so that the raised streak has no say in it.
    // This streak grows only while the condition is met; TrueStreak below grows with every win
    // that is paid.
    if (result->streakCondition) level.SetStreak(level.Streak() + 1);
    Save()->SavesData()->lastSessionHOData->isHOStarted = false;
    Products::UseAll(result->mainReward);
    Products::UseAll(result->chestReward);
    room.keysEarnedCount += result->rewardCrownAmount;
    AddScores(result->rewardCrownAmount);
    ++row->saveData->attempt;
    ++row->TrueStreak();
    ++room.attempt;
    ++room.successfulEnterenceCount;
    Save()->Progress()->totalCollectedItemsCount += finishData->CollectedItemsCount * completeData->multiplier;

    // The crowns go where other rooms show their keys. The result is complete by now, and the
    // report after it finds all counters raised.
    QueueResult(result, result->rewardCrownAmount);
    EventManager::Call<BaseAnalyticsHOTaskLogic>(
        [&](auto& logic) { logic.TrackHOComplete(finishData, AnalyticsConstants::HO_RESULT_COMPLETE, completeData); });
    if (const auto& difficulty = Game()->HODifficultyController()) difficulty->UpdateDifficultyOnComplete();
}

// ---- Not won

void RoyalRushHOTaskLogic::OnTimeOut(const FinishData& finishData) {
    // The row isn't ended yet; that is left to OnManualLeave and OnLevelFailed.
    popups.GetTimesOutDialog<BaseDialog>()->Open({}, {finishData});
}

void RoyalRushHOTaskLogic::OnManualLeave(const FinishData& finishData) {
    EndRow(finishData, AnalyticsConstants::HO_RESULT_QUIT);
}

void RoyalRushHOTaskLogic::OnLevelFailed(const FinishData& finishData) {
    EndRow(finishData, AnalyticsConstants::HO_RESULT_FAIL);
    if (const auto& audio = AudioAssistant::Instance()) audio->StopMusic();
}

// Sets the streak to 0 whether or not its condition is met.
void RoyalRushHOTaskLogic::EndRow(const FinishData& finishData, const char* result) {
    HOEnter().SetStreak(0);
    Save()->SavesData()->lastSessionHOData->isHOStarted = false;
    EventManager::Call<BaseAnalyticsHOTaskLogic>([&](auto& logic) { logic.TrackHOComplete(finishData, result, {}); });
    // Stays behind the report, which can thus still read how long the row was.
    HOEnter().CurrentEventHOData()->TrueStreak() = 0;
}
