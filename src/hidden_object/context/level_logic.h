#pragma once
#include "data/events/event_listener.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/rules/level_timer.h"

class BaseHiddenObjectFueController;
struct HiddenObjectCompleteData;
class StarRewardLogic;

// Watches a level, and tells all task logics of its win or time-out. Its tutorial begins when it takes taps.
class IHiddenObjectSceneContextLogic {
public:
    using ReadyData = Shared<IHiddenObjectSceneContextReadyData>;

    virtual ~IHiddenObjectSceneContextLogic() = default;
    virtual void OnContextReady(const ReadyData& readyData);
    virtual void Dispose();

protected:
    // Adds what this kind of level knows to the record, and answers what the win pays.
    virtual Shared<HiddenObjectCompleteData> Win(HiddenObjectFinishData& finish) = 0;
    virtual Shared<BaseHiddenObjectFueController> MakeFueController() const = 0;

    ReadyData readyData;
    Shared<TimeRestrictionController> clock; // none in a level without
    EventListener listener;

private:
    void OnHiddenObjectCompletedEvent(HiddenObjectResult result);
    void OnTimeEndEvent();
    void InitializeFue();
    Shared<BaseHiddenObjectFueController> fueController;
};

// Of the buddy event: a win only tells the times.
class HiddenObjectSceneContextLogic : public IHiddenObjectSceneContextLogic {
protected:
    Shared<HiddenObjectCompleteData> Win(HiddenObjectFinishData& finish) override;
    Shared<BaseHiddenObjectFueController> MakeFueController() const override;
};

// A win tells score and stars, and how long the level could be played.
class HiddenObjectSceneContextLogicNoTime : public IHiddenObjectSceneContextLogic {
public:
    void OnContextReady(const ReadyData& readyData) override;
    void Dispose() override;

protected:
    Shared<HiddenObjectCompleteData> Win(HiddenObjectFinishData& finish) override;
    Shared<BaseHiddenObjectFueController> MakeFueController() const override;

private:
    Shared<StarProgressData> GetStarProgressData(const HiddenObjectCompleteData& complete,
                                                 const StarRewardLogic& earned) const;
    LevelTimer playTime;
};

// Of the standard level. Until the player's second win its clock never runs out.
class HiddenObjectSceneContextLogicTime : public HiddenObjectSceneContextLogicNoTime {
public:
    void OnContextReady(const ReadyData& readyData) override;

protected:
    Shared<BaseHiddenObjectFueController> MakeFueController() const override;
};

// The counts and the multiplier, which every record has.
Shared<HiddenObjectFinishData> MakeFinishData(HiddenObjectResult result, const IHiddenObjectController& controller);
void AddTimesTo(HiddenObjectFinishData& finish, const TimeRestrictionController& clock);
