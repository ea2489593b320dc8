#include "events/wishes/global_logics.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/timing/invoke_helper.h"
#include "events/wishes/daily_task_event_item.h"
#include "story/quests/quest_system.h"

namespace DailyTasks {

void DailyTaskBaseTaskLogic::StartEvent() { EventManager::AddHandler(this); }
void DailyTaskBaseTaskLogic::EndEvent() { EventManager::RemoveHandler(this); }

void DailyTaskBaseTaskLogic::Gain() {
    dailyTaskItem->IncreaseTaskProgress(1);
    if (Game()->isHOMode) return; // the room's result tells of it
    if (!GameEventsQueue::covered.Any()) return ShowGain();
    // Once the card has gone that still covers the garden.
    InvokeHelper::Invoke(Action<>(this, &DailyTaskBaseTaskLogic::ShowGain),
                         Until([] { return !GameEventsQueue::covered.Any(); }));
}

void DailyTaskBaseTaskLogic::ShowGain() {
    dailyTaskItem->ParentEventItem->ShowGains();
    dailyTaskItem->ParentEventItem->NotifyUI();
    if (!dailyTaskItem->IsToBeTaken()) return;
    dailyTaskItem->ParentEventItem->Teach();
    if (showPopupComplete) dailyTaskItem->ParentEventItem->TryShowPopup();
}

bool DailyTaskQuestCompleteTaskLogic::CanBeFulfilled(int count) const {
    return QuestSystem::HasInstance() && QuestSystem::Instance()->GetNotCompeledQuestCount() >= count;
}

void DailyTaskQuestCompleteTaskLogic::JournalQuestCompleted(const Shared<Quest>&) {
    isTold = false;
    Gain();
    dailyTaskItem->TimeEnded();
}

// The boards' cards are only for who throws there, and the builders' for who builds.
bool DailyTaskWatchAdsTaskLogic::CanBeFulfilled(int count) const {
    using enum AdLocation;
    // One place for each limit of cards.
    constexpr AdLocation everybodys[] = {OutOfTime, Flashlight, BankEnergy, EndLevel};
    return std::ranges::count_if(everybodys, [](AdLocation place) { return Game()->Ads()->IsAdAvailable(place); }) >=
           count;
}
bool DailyTaskWatchAdsTaskLogic::HoldsWish() const { return Game()->Ads()->IsWatchingAd(); }

} // namespace DailyTasks
