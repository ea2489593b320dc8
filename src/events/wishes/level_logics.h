#pragma once
#include "economy/booster_type.h"
#include "events/wishes/daily_task_sub_event_item.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"

namespace DailyTasks {

// What of a won room counts for a wish. From its payment to its end the room holds the wish, so that one that was begun
// in time counts. A kind only counts.
class DailyTaskBaseHOTaskLogic : public EventPartHOTaskLogic, public IWishLogic {
public:
    void OnInit() override { dailyTaskItem = EventItem.As<DailyTaskSubEventItem>(); }
    bool HoldsWish() const override;
    void OnLogicSet(const IHiddenObjectSceneContextReadyData&, const InitializationData&) override;
    void OnWon(const Harvest& won) override;
    void OnManualLeave(const FinishData&) override { OnRoomOver(); }
    void OnLevelFailed(const FinishData&) override { OnRoomOver(); }

protected:
    virtual int Count(const Harvest& won) const = 0;
    virtual bool CountsIn(HOModeType mode) const { return true; } // else the room's windows don't speak of the wish
    Ref<DailyTaskSubEventItem> dailyTaskItem;

private:
    void OnRoomOver();
    bool takesPart = false;
};

// Also what an ad adds in the end.
class DailyTaskCollectCoinsHOTaskLogic : public DailyTaskBaseHOTaskLogic, public IAdsRewardHandler {
public:
    void GotAdsReward(int rewardCount, RewardType rewardType) override;

private:
    int Count(const Harvest& won) const override { return won.coins; }
};

class DailyTaskCollectKeysHOTaskLogic : public DailyTaskBaseHOTaskLogic {
public:
    bool CanBeFulfilled(int count) const override; // as long as the story needs keys

private:
    int Count(const Harvest& won) const override { return won.keys; }
};

class DailyTaskCollectItemsHOTaskLogic : public DailyTaskBaseHOTaskLogic {
    int Count(const Harvest& won) const override { return won.things; }
};

class DailyTaskCollectTimeLeftHOTaskLogic : public DailyTaskBaseHOTaskLogic {
    int Count(const Harvest& won) const override { return won.secondsLeft.value_or(0) * won.multiplier; }
};

// At the first try, or one of the first.
class DailyTaskCompleteLevelAttemptHOTaskLogic : public DailyTaskBaseHOTaskLogic {
public:
    static void Describe(ClassInfo<DailyTaskCompleteLevelAttemptHOTaskLogic>& c);

private:
    int Count(const Harvest& won) const override { return won.attempt <= attemptLimit ? won.multiplier : 0; }
    int attemptLimit = 1;
};

class DailyTaskCompleteLevelTimeLeftHOTaskLogic : public DailyTaskBaseHOTaskLogic {
public:
    static void Describe(ClassInfo<DailyTaskCompleteLevelTimeLeftHOTaskLogic>& c);
    int secondsLimit = 60;

private:
    int Count(const Harvest& won) const override {
        return won.secondsLeft && won.secondsSpent < secondsLimit ? won.multiplier : 0;
    }
};

class DailyTaskCompleteModeHOTaskLogic : public DailyTaskBaseHOTaskLogic {
public:
    static void Describe(ClassInfo<DailyTaskCompleteModeHOTaskLogic>& c);
    bool CanBeFulfilled(int count) const override; // the player has met the mode
    std::optional<HOModeType> Mode() const {
        return ignoreModeCondition ? std::nullopt : std::optional(hoMode);
    } // none: any

private:
    int Count(const Harvest& won) const override { return CountsIn(won.mode) ? won.multiplier : 0; }
    bool CountsIn(HOModeType mode) const override { return ignoreModeCondition || mode == hoMode; }
    HOModeType hoMode = HOModeType::words;
    bool ignoreModeCondition = false;
};

class DailyTaskUseBoosterHOTaskLogic : public DailyTaskBaseHOTaskLogic {
public:
    static void Describe(ClassInfo<DailyTaskUseBoosterHOTaskLogic>& c);
    bool CanBeFulfilled(int count) const override; // the player owns as many

private:
    int Count(const Harvest& won) const override { return Harvest::Used(boosterType) * won.multiplier; }
    BoosterType boosterType = BoosterType::None;
};

} // namespace DailyTasks
