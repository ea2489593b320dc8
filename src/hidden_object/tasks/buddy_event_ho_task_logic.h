#pragma once
#include "events/pim/buddy_event_item.h"
#include "hidden_object/results/end_level_data.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"
#include "hidden_object/tasks/main_task_logic.h"

// The result of one of the buddy event's rooms.
struct EndLevelDataBuddyEvent : EndLevelData {
    Ref<BuddyEventItem> buddyEventItem;
};

// The main logic of the buddy event's rooms. A win makes the event's row longer, and that is all it pays; leaving and
// giving up end the row, and the player's ordinary streak stays as it is. The way out leads back to the event's scene.
class BuddyEventHOTaskLogic : public EventPartHOTaskLogic, public MainHOTaskLogic {
public:
    void OnInit() override { buddyEventItem = EventItem.As<BuddyEventItem>(); }

    void SetupAnalyticsTaskLogic() override;
    void OnLogicSet(const IHiddenObjectSceneContextReadyData&, const InitializationData&) override;
    void OnHOEntered() override {}
    void OnSuccessComplete(const FinishData& finishData, const CompleteData& completeData) override;
    void OnTimeOut(const FinishData& finishData) override;
    void OnManualLeave(const FinishData& finishData) override;
    void OnLevelFailed(const FinishData& finishData) override;

    bool SqueezeOutStandardLogic() const override { return true; }
    EventUIPointsHOManager& EventPointsManager() override { return eventPoints; }
    const IHOPopupGetter& HOPopupGetter() const override { return popups; }
    void ProcessExitToMainScene() override;

private:
    void EndRow(const FinishData& finishData, const char* result);

    Ref<BuddyEventItem> buddyEventItem;
    EventUIPointsHOManager eventPoints;
    BuddyHOPopupGetter popups;
    bool isWon = false;
};
