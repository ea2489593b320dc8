#pragma once
#include "events/special_events/parts/task_logic_parts.h"
#include "events/wishes/daily_task_sub_event_item.h"

namespace DailyTasks {

// What counts for a wish outside of rooms. It is on the bus as long as its wish hangs on the board.
class DailyTaskBaseTaskLogic : public EventPart, public IGlobalTaskLogic, public IWishLogic {
public:
    static void Describe(ClassInfo<DailyTaskBaseTaskLogic>& c) {
        c.Base<EventPart>();
        FIELDS(c, showPopupComplete);
    }
    void OnInit() override { dailyTaskItem = EventItem.As<DailyTaskSubEventItem>(); }
    void StartEvent() override;
    void EndEvent() override;

    bool showPopupComplete = false; // once it is fulfilled, the board opens

protected:
    void Gain(); // one more
    void ShowGain();
    Ref<DailyTaskSubEventItem> dailyTaskItem;
};

// Quests of the journal. One that was paid for and is still being told holds the wish.
class DailyTaskQuestCompleteTaskLogic : public DailyTaskBaseTaskLogic, public IQuestCompleteHandler {
public:
    bool AvailableOnHO() const override { return false; }
    bool CanBeFulfilled(int count) const override; // there are as many left
    bool HoldsWish() const override { return isTold; }
    void QuestStarted(const Shared<Quest>& quest) override { isTold = true; }
    void JournalQuestCompleted(const Shared<Quest>& quest) override;

private:
    bool isTold = false;
};

// Ads that were watched to their end.
class DailyTaskWatchAdsTaskLogic : public DailyTaskBaseTaskLogic, public IAdsWatchTrackHandler {
public:
    bool AvailableOnHO() const override { return true; }
    bool CanBeFulfilled(int count) const override; // there is one
    bool HoldsWish() const override;
    void AdsSuccessfullyWatched() override { Gain(); }
};

} // namespace DailyTasks
