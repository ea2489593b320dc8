#pragma once
#include "events/special_events/event_ui_points.h"
#include "hidden_object/tasks/main_task_logic.h"

// The main logic of ordinary levels. A win pays the level's rewards and the streak's chest in one grant, counts, and
// queues the windows that show it; leaving and giving up end the streak. The entry controller saves afterwards.
class StandardHOTaskLogic : public BaseHOTaskLogic, public MainHOTaskLogic {
public:
    static constexpr int DEFAULT_PRIOR = 50;
    StandardHOTaskLogic() { SetPrior(DEFAULT_PRIOR); }

    void SetupAnalyticsTaskLogic() override;
    void OnLogicSet(const IHiddenObjectSceneContextReadyData&, const InitializationData&) override { isPaid = false; }
    void OnSuccessComplete(const FinishData& finishData, const CompleteData& completeData) override;
    void OnTimeOut(const FinishData& finishData) override;
    void OnManualLeave(const FinishData& finishData) override;
    void OnLevelFailed(const FinishData& finishData) override;

    bool SqueezeOutStandardLogic() const override { return false; }
    EventUIPointsHOManager& EventPointsManager() override { return eventPoints; }
    const IHOPopupGetter& HOPopupGetter() const override { return popups; }

private:
    static void Pay(const EndLevelData& result, int keys);
    static void TrackStarGet();
    static void EndStreak(const FinishData& finishData, const char* result);

    EventUIPointsHOManager eventPoints;
    StandardHOPopupGetter popups;
    bool isPaid = false;
};

// Differs only in what it tells analytics.
class CoinModeHOTaskLogic : public StandardHOTaskLogic {
public:
    void SetupAnalyticsTaskLogic() override;
};
