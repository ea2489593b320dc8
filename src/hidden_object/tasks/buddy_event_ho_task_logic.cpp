/*
 * Runs a buddy event room from start to end and tells the event's item how it went. OnLogicSet
 * clears what the last level left; a win then queues the windows of the result, updates the save,
 * reports, and ends in SucsessGameComplete. Leaving and failing share EndRow, which ends in
 * FailedGameComplete, while running out of time only opens a dialog. OnInit has to have set
 * buddyEventItem before a level ends.
 */
#include "hidden_object/tasks/buddy_event_ho_task_logic.h"

#include "analytics/analytics_constants.h"
#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/entry/difficulty.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/tasks/analytics_task_logics.h"
#include "match3/sound/audio_assistant.h"
#include "persistence/progress/ho_last_session_data.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void BuddyEventHOTaskLogic::SetupAnalyticsTaskLogic() {
    EventManager::AddHandler(MakeShared<BuddyAnalyticsHOTaskLogic>());
}

void BuddyEventHOTaskLogic::OnLogicSet(const IHiddenObjectSceneContextReadyData&, const InitializationData&) {
    isWon = false;
    eventPoints = {};
}

void BuddyEventHOTaskLogic::OnSuccessComplete(const FinishData& finishData, const CompleteData& completeData) {
    // Only the first win of a level gets past this, until OnLogicSet sets the flag back. A second
    // pass would count the things, the attempt and the event's win twice.
    if (std::exchange(isWon, true)) return;
    eventPoints.ShowPointsProcessPopup();
    Save()->SavesData()->lastSessionHOData->isHOStarted = false;
    // 12 things with multiplier 2 add 24.
    Save()->Progress()->totalCollectedItemsCount += finishData->CollectedItemsCount * completeData->multiplier;

    Windows()->GetWindow(UIConstants::DIALOG_SCENE_COMPLETE)->OpenInQueue({}, {0}); // no keys
    const auto result = MakeShared<EndLevelDataBuddyEvent>();
    result->finishData = finishData;
    result->completeData = completeData;
    result->buddyEventItem = buddyEventItem;
    // No callback goes along, so unlike in QueueResult no next room is selected here.
    popups.GetEndLevelDialog<BaseDialog>()->OpenInQueue({}, {Shared<EndLevelData>(result)});

    HOEnterData& room = *HOEnter().CurrentHOEnterData();
    ++room.attempt;
    ++room.successfulEnterenceCount;
    // Comes after the counters are raised, so a report that reads them finds this win included.
    EventManager::Call<BaseAnalyticsHOTaskLogic>(
        [&](auto& logic) { logic.TrackHOComplete(finishData, AnalyticsConstants::HO_RESULT_COMPLETE, completeData); });
    if (const auto& difficulty = Game()->HODifficultyController()) difficulty->UpdateDifficultyOnComplete();
    buddyEventItem->SucsessGameComplete();
}

void BuddyEventHOTaskLogic::OnTimeOut(const FinishData& finishData) {
    popups.GetTimesOutDialog<BaseDialog>()->Open({}, {finishData});
}

void BuddyEventHOTaskLogic::OnManualLeave(const FinishData& finishData) {
    EndRow(finishData, AnalyticsConstants::HO_RESULT_QUIT);
}

void BuddyEventHOTaskLogic::OnLevelFailed(const FinishData& finishData) {
    if (const auto& audio = AudioAssistant::Instance()) audio->StopMusic();
    EndRow(finishData, AnalyticsConstants::HO_RESULT_FAIL);
}

void BuddyEventHOTaskLogic::EndRow(const FinishData& finishData, const char* result) {
    Save()->SavesData()->lastSessionHOData->isHOStarted = false;
    // Sent before the event hears of the loss, with empty complete data because nothing was won.
    EventManager::Call<BaseAnalyticsHOTaskLogic>([&](auto& logic) { logic.TrackHOComplete(finishData, result, {}); });
    buddyEventItem->FailedGameComplete();
}

void BuddyEventHOTaskLogic::ProcessExitToMainScene() { SceneLoader::Instance()->LoadBuddyScene(); }
