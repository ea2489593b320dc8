/*
 * Runs a single wish from its start on the board to its end. IncreaseTaskProgress takes in what
 * was done, TakeReward hands out the present, and a short repeating timer leads to TimeEnded,
 * which asks the parent event to replace the wish. The wish never takes itself off the list.
 * ParentEventItem must be set before the wish starts, as progress and the end both report to it.
 */
#include "events/wishes/daily_task_sub_event_item.h"

#include "analytics/analytics_constants.h"
#include "analytics/builders/daily_tasks.h"
#include "core/game/game_controller.h"
#include "core/timing/timer_kinetor.h"
#include "data/language/language.h"
#include "economy/gifts.h"
#include "economy/products/product_sources.h"
#include "economy/products/products_pack.h"
#include "engine/text/format.h"
#include "events/wishes/daily_task_event_item.h"
#include "events/wishes/level_logics.h"
#include "persistence/storage_controller.h"
#include "tutorial/fue_controller.h"

namespace DailyTasks {

void Describe(EnumNames<DailyTaskType>& names) {
    // Each name gets its value from its place, so the list must keep the order of the enum:
    // COLLECT_ITEMS is sixth and becomes 5.
    int value = 0;
    for (const char* name :
         {"COMPLETE_LEVELS_ALL_MODE", "COMPLETE_LEVELS_WORDS_MODE", "COMPLETE_LEVELS_MIRROR_MODE",
          "COMPLETE_LEVELS_SILHOETTE_MODE", "COMPLETE_LEVELS_HARD_MODE", "COLLECT_ITEMS", "COLLECT_EXTRA_TIME",
          "COMPLETE_QUESTS", "COLLECT_KEYS", "SPEND_BOOSTER_FLASHLIGHT", "SPEND_BOODTER_MAGNET", "SPEND_BOODTER_CLOCK",
          "COMPLETE_LEVELS_COUNT_EXTRA_TIME", "COLLECT_COINS", "COMPLETE_LEVELS_FIRST_ATTEMPT", "WATCH_ADS_COUNT"})
        names.Add(name, DailyTaskType(value++));
}

void DailyTaskSubEventItem::Describe(ClassInfo<DailyTaskSubEventItem>& c) {
    c.Base<SpecialEventItem>();
    FIELDS(c, taskType, complexity, maxProgress, durationSeconds, reward, neighbour);
}

DailyTaskSubEventItem::~DailyTaskSubEventItem() { StopTimer(); }

// ---- How it stands

int DailyTaskSubEventItem::GetSecondsLeft() const {
    constexpr int ADay = 86400, HangsOn = 6 * 3600;
    // A wish of a day or more hangs on for six hours past its end date, so one of 86400 seconds
    // starts with 108000 left. Once its present is taken, the extra hours fall away.
    const bool isLong = ParentEventItem && ParentEventItem->GetDuration(*this) >= ADay;
    return SpecialEventItem::GetSecondsLeft() + (isLong && !rewarded ? HangsOn : 0);
}

int DailyTaskSubEventItem::ClampedLastEarnedProgress() const {
    // The part of the last gain that still counted. If Progress went from 7 to 12 and is clamped
    // to 10, it gives 10 - 5 = 5 less the overshoot already cut off, never below zero.
    return std::max(ClampedProgress() - std::max(Progress - LastEarnedProgress, 0), 0);
}

// {0} is the count, {1} the seconds that a room may take.
std::string DailyTaskSubEventItem::Localization() const {
    const auto quick = GetPart<DailyTaskCompleteLevelTimeLeftHOTaskLogic>();
    return engine::Format(Language::Get("Wish." + id, "Daily"), maxProgress, quick ? quick->secondsLimit : 0);
}

Ref<engine::Sprite> DailyTaskSubEventItem::TaskSprite() const {
    return ParentEventItem ? ParentEventItem->TaskSprite(taskType) : nullptr;
}

bool DailyTaskSubEventItem::CanBeWished() const {
    // A wish without such logics passes on its conditions alone.
    return PassConditions() && std::ranges::all_of(GetParts<IWishLogic>(), [this](const Ref<IWishLogic>& logic) {
               return logic->CanBeFulfilled(maxProgress);
           });
}

// ---- Its life

// It has no record of its own in the save: its event keeps all of them.
void DailyTaskSubEventItem::StartEvent() {
    Init();
    SetStarted(true);
    for (const Shared<EventPart>& part : parts) engine::Guard(this, [&] { part->StartEvent(); });
    // Comes last, as TimeEnded ignores a wish that hasn't started.
    WaitForEnd();
}

void DailyTaskSubEventItem::EndEvent() {
    StopTimer();
    SpecialEventItem::EndEvent();
}

void DailyTaskSubEventItem::IncreaseTaskProgress(int value) {
    if (!Started() || rewarded || value <= 0) return;
    // Progress itself may run past the goal, but only the clamped difference is shown. With a goal
    // of 10, going from 8 by 5 makes Progress 13 and adds 2 to what flies to the icon.
    const int before = ClampedProgress();
    Progress += value;
    LastEarnedProgress = value;
    MainUIDisplayingProgress += ClampedProgress() - before;
    const DTODailyTask record = AnalyticsUtils::GetDailyTaskData(*this);
    AnalyticsController::Call(&ISpecialAnalyticsEventHandler::DailyTaskProgress, record);
    if (!IsDone()) return;
    AnalyticsController::Call(&ISpecialAnalyticsEventHandler::DailyTaskComplete, record);
    ParentEventItem->NotifyUI();
}

std::vector<Products::Product> DailyTaskSubEventItem::Thanks() const {
    return Products::PayForPlenty(reward->Products());
}

std::vector<Products::Product> DailyTaskSubEventItem::TakeReward() {
    if (!IsToBeTaken()) return {};
    // Set before the giving, so whatever looks at the wish meanwhile finds its present taken. The
    // wish stays on the board until its time ends.
    rewarded = true;
    const auto note = [this](DTOReward& record) {
        const DTODailyTask task = AnalyticsUtils::GetDailyTaskData(*this);
        record.HOName = "none";
        record.dailyTaskId = task.dailyTaskId;
        record.dailyTaskDifficulty = task.dailyTaskDifficulty;
    };
    // Whoever has taken one thanks needs no lesson on it.
    Game()->FUE()->SaveFueAsViewed(FUEId::DAILY_TASK_FIRST_COMPLETE, false);
    const std::vector<Products::Product> products = Thanks();
    Gifts::Give(products, {AnalyticsConstants::PARAM_DAILY_TASK_REWARD_SOURCE, note});
    return products;
}

// ---- Its end

void DailyTaskSubEventItem::WaitForEnd() {
    // Drops the old timer first, so a wish never has two. The wait is held between 1 and 10
    // seconds: three hours left give 10, an expired wish gives 1.
    StopTimer();
    timer = MakeShared<TimerListener>();
    // Looked at anew soon: the clock may have been set, and a machine that wakes doesn't know yet how late it is.
    timer->InitCountdown(float(std::clamp(GetSecondsLeft(), 1, 10)), {this, &DailyTaskSubEventItem::TimeEnded});
    timer->SetGlobal(); // it counts while a level stands still, too
    timer->Play();
    TimerKinetor::Instance()->AddTimer(timer);
}

void DailyTaskSubEventItem::StopTimer() {
    // The destructor comes here too, perhaps when the kinetor is already gone.
    if (timer && TimerKinetor::HasInstance()) TimerKinetor::Instance()->RemoveTimer(timer);
    timer = nullptr;
}

// One that is fulfilled waits for the player, however long.
void DailyTaskSubEventItem::TimeEnded() {
    // No new countdown starts for a waiting present; the event's UpdatedPrepared calls this again
    // at a later return.
    if (!Started() || IsToBeTaken()) return;
    // A logic can hold an expired wish back. It is then asked again after a second or more, until
    // it lets go.
    const auto holds = [](const Ref<IWishLogic>& logic) { return logic->HoldsWish(); };
    if (IsExpired() && std::ranges::none_of(GetParts<IWishLogic>(), holds))
        ParentEventItem->EndSubTask(*this);
    else
        WaitForEnd();
}

} // namespace DailyTasks
