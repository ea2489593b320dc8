/*
 * Carries what was gathered in a won room over to the wish it counts for. When a room is set up,
 * the gain of the last level is cleared and the part begins to hold its wish. A win adds what the
 * kind counts; then a win, a failure or a leave lets go and asks the wish whether its time is
 * over. CanBeFulfilled measures a wish against the player's save or quests.
 */
#include "events/wishes/level_logics.h"

#include "economy/rewards/reward_type.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"

namespace DailyTasks {

// ---- A room

void DailyTaskBaseHOTaskLogic::OnLogicSet(const IHiddenObjectSceneContextReadyData&, const InitializationData&) {
    dailyTaskItem->LastEarnedProgress = 0;
    dailyTaskItem->NeedDisplayTaskProgressHO = CountsIn(HOEnter().CurrentMode);
    takesPart = true;
}

// Without takesPart, a running level that this part never joined would hold the wish too.
bool DailyTaskBaseHOTaskLogic::HoldsWish() const { return takesPart && HOEnter().IsLevelRunning(); }

void DailyTaskBaseHOTaskLogic::OnWon(const Harvest& won) {
    // Counted before the room lets go: TimeEnded may end the wish, and a wish counts only until
    // its end.
    dailyTaskItem->IncreaseTaskProgress(Count(won));
    OnRoomOver();
}

void DailyTaskBaseHOTaskLogic::OnRoomOver() {
    // Cleared first, as HoldsWish reads it and could still speak against the end.
    takesPart = false;
    dailyTaskItem->TimeEnded();
}

// ---- The kinds

void DailyTaskCollectCoinsHOTaskLogic::GotAdsReward(int rewardCount, RewardType rewardType) {
    if (dailyTaskItem && rewardType == RewardType::Coins) dailyTaskItem->IncreaseTaskProgress(rewardCount);
}

bool DailyTaskCollectKeysHOTaskLogic::CanBeFulfilled(int count) const {
    // Keys in hand are taken off: if open quests need 10 and the player has 7, a wish for 3 can be
    // fulfilled, one for 4 can't.
    return QuestSystem::HasInstance() &&
           QuestSystem::Instance()->GetNotCompeledQuestKeysCount() - Game()->GetKeys() >= count;
}

void DailyTaskCompleteLevelAttemptHOTaskLogic::Describe(ClassInfo<DailyTaskCompleteLevelAttemptHOTaskLogic>& c) {
    c.Base<EventPartHOTaskLogic>();
    FIELDS(c, attemptLimit);
}

void DailyTaskCompleteLevelTimeLeftHOTaskLogic::Describe(ClassInfo<DailyTaskCompleteLevelTimeLeftHOTaskLogic>& c) {
    c.Base<EventPartHOTaskLogic>();
    FIELDS(c, secondsLimit);
}

void DailyTaskCompleteModeHOTaskLogic::Describe(ClassInfo<DailyTaskCompleteModeHOTaskLogic>& c) {
    c.Base<EventPartHOTaskLogic>();
    FIELDS(c, hoMode, ignoreModeCondition);
}

bool DailyTaskCompleteModeHOTaskLogic::CanBeFulfilled(int count) const {
    return ignoreModeCondition || Contains(Save()->Progress()->lastPlayedHOModes, int(hoMode));
}

void DailyTaskUseBoosterHOTaskLogic::Describe(ClassInfo<DailyTaskUseBoosterHOTaskLogic>& c) {
    c.Base<EventPartHOTaskLogic>();
    FIELDS(c, boosterType);
}

bool DailyTaskUseBoosterHOTaskLogic::CanBeFulfilled(int count) const {
    return Save()->SavesData()->GetBoosterCount(boosterType) >= count;
}

} // namespace DailyTasks
