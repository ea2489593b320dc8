#pragma once
#include "events/bus/event_manager.h"

struct Quest;
enum class RewardType;

// What the whole game tells on the bus. The interfaces of one kind of level lie with that level.

// A logic of a level. They are put on the bus by their priority, the lowest first.
struct ITaskLogicHandler : virtual IEventHandler {
    virtual int Prior() const = 0;
    virtual void SetPrior(int value) = 0;
};
template <class Handler> void SortByPrior(std::vector<Handler>& handlers) {
    std::stable_sort(handlers.begin(), handlers.end(), [](auto& a, auto& b) { return a->Prior() < b->Prior(); });
}

// A building that was completed gave stars.
struct IGetStarHandler : virtual IEventHandler {
    virtual void GotStars(int count) = 0;
    virtual void ApplyGotStars() = 0;
};

struct IQuestCompleteHandler : virtual IEventHandler {
    virtual void JournalQuestCompleted(const Shared<Quest>& quest) = 0;
    virtual void QuestStarted(const Shared<Quest>& quest) {} // it was unlocked with keys
};

struct IAdsWatchTrackHandler : virtual IEventHandler {
    virtual void AdsSuccessfullyWatched() = 0;
};

// An ad made a level's reward larger by that much.
struct IAdsRewardHandler : virtual IEventHandler {
    virtual void GotAdsReward(int rewardCount, RewardType rewardType) = 0;
};
