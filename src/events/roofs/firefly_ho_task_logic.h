#pragma once
#include "events/roofs/firefly_dialog.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"

// Lets fireflies into the room, and pays for those that were caught when the room is won.
class VorudUruzadeHOTaskLogic : public EventPartHOTaskLogic {
public:
    static constexpr int POINTS_PER_FIREFLY = 1;
    Ref<IFireflyView> FireflyView;
    Ref<IVorudUruzadeFireflyController> FireflyController;

    void OnHOEntered() override;
    void OnWon(const Harvest& won) override;
    void OnLevelFailed(const FinishData&) override { ResetFireflies(); }
    void OnManualLeave(const FinishData&) override { ResetFireflies(); }
    void OnGamePause(const FinishData&) override;
    void OnGameUnpause() override;
    int PointsToLose() const override;

private:
    void OnItemCollect();
    void ResetFireflies(); // all that were caught are free again

    Shared<VorudUruzadeFireflyController> fireflies;
    Ref<FireflyDialog> dialog;
    int collectedFireflys = 0;
};
