#pragma once
#include "economy/products/product.h"
#include "events/special_events/special_event_item.h"

class TimerListener;
namespace engine {
class Sprite;
}
namespace Products {
class ProductsPack;
}

namespace DailyTasks {

class DailyTaskEventItem;

// What is wished. The part that counts it has the matching name (level_logics.h, global_logics.h).
enum class DailyTaskType : int {
    COMPLETE_LEVELS_ALL_MODE,
    COMPLETE_LEVELS_WORDS_MODE,
    COMPLETE_LEVELS_MIRROR_MODE,
    COMPLETE_LEVELS_SILHOETTE_MODE,
    COMPLETE_LEVELS_HARD_MODE,
    COLLECT_ITEMS,
    COLLECT_EXTRA_TIME,
    COMPLETE_QUESTS,
    COLLECT_KEYS,
    SPEND_BOOSTER_FLASHLIGHT,
    SPEND_BOODTER_MAGNET,
    SPEND_BOODTER_CLOCK,
    COMPLETE_LEVELS_COUNT_EXTRA_TIME,
    COLLECT_COINS,
    COMPLETE_LEVELS_FIRST_ATTEMPT,
    WATCH_ADS_COUNT,
};
void Describe(EnumNames<DailyTaskType>& names);

// How long a wish stays; each has a place of its own on the board.
inline constexpr int DEFAULT_EASY_COMPLEXITY = 100, DEFAULT_MEDIUM_COMPLEXITY = 200, DEFAULT_HARD_COMPLEXITY = 300;

// What counts for a wish, in levels or outside of them.
struct IWishLogic {
    virtual ~IWishLogic() = default;
    virtual bool CanBeFulfilled(int count) const { return true; } // so much, by this player, now
    virtual bool HoldsWish() const {
        return false;
    } // something that may count goes on: it outlives its time until then
};

// A neighbour's wish: so much of something, within some hours or days, for a present. Content describes templates; a
// copy of one hangs on the board until its time is over or the player swaps it. It counts from its start to its end,
// and nothing once its present was taken; then it only keeps its place until the next one is due.
class DailyTaskSubEventItem : public SpecialEventItem {
public:
    static void Describe(ClassInfo<DailyTaskSubEventItem>& c);
    ~DailyTaskSubEventItem() override;

    // ---- As content describes it
    DailyTaskType taskType{};
    int complexity = DEFAULT_EASY_COMPLEXITY;
    int maxProgress = 1;
    int durationSeconds = 0; // 0: as long as all of its complexity
    Shared<Products::ProductsPack> reward;
    std::string neighbour; // whose wish it is

    // ---- How it stands. Progress may pass what is wished.
    Ref<DailyTaskEventItem> ParentEventItem;
    int Progress = 0;
    int LastEarnedProgress = 0;             // by the last level, until its result was seen
    int MainUIDisplayingProgress = 0;       // still to be shown in the garden
    bool NeedDisplayTaskProgressHO = false; // the current level can bring it forward
    bool rewarded = false;                  // the present was taken
    bool IsDone() const { return Progress >= maxProgress; }
    bool IsToBeTaken() const { return IsDone() && !rewarded; }
    // A wish of a day or more hangs on for some hours, so that who plays at the same hour each day still finds it.
    int GetSecondsLeft() const override;
    bool IsExpired() const { return GetSecondsLeft() <= 0; }
    int ClampedProgress() const { return std::min(Progress, maxProgress); }
    int ClampedLastEarnedProgress() const; // as much of it as counted
    std::string Localization() const;
    Ref<engine::Sprite> TaskSprite() const;
    bool CanBeWished() const;

    // ---- Its life; its event leads it
    void StartEvent() override;
    void EndEvent() override;
    void IncreaseTaskProgress(int value);
    void TimeEnded();                              // perhaps: it ends if nothing speaks against it
    std::vector<Products::Product> Thanks() const; // what the player would get now
    // Gives it: the present, the mark that it was taken and their save are one step.
    std::vector<Products::Product> TakeReward();
    void TaskProgressViewedHO() {
        LastEarnedProgress = 0;
        NeedDisplayTaskProgressHO = false;
    }

private:
    void WaitForEnd();
    void StopTimer();
    Shared<TimerListener> timer;
};

} // namespace DailyTasks
