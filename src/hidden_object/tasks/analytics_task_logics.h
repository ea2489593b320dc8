#pragma once
#include "analytics/records/level_records.h"
#include "hidden_object/tasks/task_logic.h"
#include "sdk/core/level_attempt_info.h"

// Reports the first level of each mode as a step of the tutorial.
class AnalyticsHOTaskLogic : public BaseHOTaskLogic {
public:
    void OnLogicSet(const IHiddenObjectSceneContextReadyData& readyData, const InitializationData& data) override;
    void OnSuccessComplete(const FinishData& finishData, const CompleteData& completeData) override;
};

// Reports the start and the end of a level; each main logic puts its own kind on the bus. At a pause it leaves in the
// save what the next start reports if the app doesn't live on.
class BaseAnalyticsHOTaskLogic : public BaseHOTaskLogic {
public:
    virtual bool SqueezeOutStandardAnalytics() const { return false; }
    // `result` is one of AnalyticsConstants::HO_RESULT_...; only a win has complete data.
    void TrackHOComplete(const FinishData& finishData, const std::string& result, const CompleteData& completeData);
    void UpdateHOLastSessionData(const FinishData& finishData);

    void OnLogicSet(const IHiddenObjectSceneContextReadyData&, const InitializationData&) override { TrackHOStart(); }
    void OnGamePause(const FinishData& finishData) override { UpdateHOLastSessionData(finishData); }

protected:
    // Both records of an end. They begin with what all kinds say alike.
    struct Ending {
        const HiddenObjectFinishData& finish;
        const HiddenObjectCompleteData* complete;
        DTOCompleteHOVX record;
        LevelAttemptInfo attempt;
        bool IsWon() const;
        void MakeAttempt(int typeId, int levelId, int number);
    };
    static DTOStartHO GetHOStartData();
    virtual void TrackHOStart() = 0;
    virtual void Fill(Ending& ending) = 0;
    virtual void Send(const DTOCompleteHOVX& record);
    virtual void Keep(const DTOCompleteHOVX& record) {} // what the save holds of this kind alone

private:
    Ending MakeEnding(const FinishData& finishData, const std::string& result, const CompleteData& completeData);
};

class StandardAnalyticsHOTaskLogic : public BaseAnalyticsHOTaskLogic {
    void TrackHOStart() override;
    void Fill(Ending& ending) override;
};

class CoinModeAnalyticsHOTaskLogic : public BaseAnalyticsHOTaskLogic {
    void TrackHOStart() override;
    void Fill(Ending& ending) override;
};

class RoyalRushAnalyticsHOTaskLogic : public BaseAnalyticsHOTaskLogic {
    bool SqueezeOutStandardAnalytics() const override { return true; }
    void TrackHOStart() override;
    void Fill(Ending& ending) override;
    void Send(const DTOCompleteHOVX& record) override;
};

class BuddyAnalyticsHOTaskLogic : public BaseAnalyticsHOTaskLogic {
    bool SqueezeOutStandardAnalytics() const override { return true; }
    void TrackHOStart() override;
    void Fill(Ending& ending) override;
    void Send(const DTOCompleteHOVX& record) override;
    void Keep(const DTOCompleteHOVX& record) override;
};
