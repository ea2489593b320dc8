/*
 * Decides for each kind of reminder whether it is due, when it comes and what it says. The
 * controller calls Notify, which looks at the state of the game, returns silently if its
 * conditions aren't met, and otherwise picks title and text by chance or by index. The base
 * class's ScheduleLocalNotification adds the look and hands everything back to the controller.
 * That one drops moments already reached, so the kinds needn't all check for them.
 */
#include "core/notifications/notifications_items.h"

#include "core/chance/rand_funcs.h"
#include "core/game/game_controller.h"
#include "core/notifications/notifications_controller.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/lives/lives_controller.h"
#include "events/letter_boxes/daily_bonus_controller.h"
#include "events/special_events/special_events_controller.h"
#include "network/server/game_server.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/rewards/fortune_wheel_data.h"
#include "persistence/storage_controller.h"
#include "services/notifications/local_notifications.h"
#include "story/quests/quest_system.h"

namespace Notifications {
namespace {

constexpr int DAY = 86400;
int64_t Now() { return DateTimeUtils::GetCurrentTime(); }
int DaysFromRegistration() { return Save()->IAPHistory()->GetDaysFromRegistration(); }
std::string Text(const std::string& key) { return Language::Get(key, "Notifications"); }

} // namespace

// ---- What all kinds have

std::string NotificationsItem::RandomKeyVariant::GetRandom() const {
    // An empty list gives an empty key instead of an index into nothing.
    return Variants.empty() ? std::string() : Variants[size_t(RandFuncs::RndRange(int(Variants.size())))];
}

void NotificationsItem::Describe(ClassInfo<NotificationsItem>& c) {
    FIELDS(c, NotificationKey, ScheduleDelay, TitleKey, TextKeys, isEnabled, source);
}

std::string NotificationsItem::GetLocalizedTitle() const { return Text(TitleKey.GetRandom()); }

// Here the index has to fit: unlike GetLocalizedText, this has no first entry to fall back on, but
// logs an error and looks up an empty key.
std::string NotificationsItem::GetLocalizedTitle(size_t index) const {
    if (index < TitleKey.Variants.size()) return Text(TitleKey.Variants[index]);
    Log::Error("Variant index out of range");
    return Text("");
}

// An index past the end takes the first entry: with 3 entries, 7 gives a variant of entry 0. An
// empty list gives an empty text without a lookup.
std::string NotificationsItem::GetLocalizedText(size_t index) const {
    if (TextKeys.empty()) return {};
    return Text(TextKeys[index < TextKeys.size() ? index : 0].GetRandom());
}

std::string NotificationsItem::GetRandomLocalizedText() const {
    // Two draws: an entry here, then one of its variants in GetLocalizedText.
    return GetLocalizedText(TextKeys.empty() ? 0 : size_t(RandFuncs::RndRange(int(TextKeys.size()))));
}

void NotificationsItem::ScheduleLocalNotification(int64_t scheduleTime, const std::string& title,
                                                  const std::string& body, int64_t until) const {
    // Shared by the items without a source of their own, which get the defaults of
    // NotificationsSource.
    static const NotificationsSource usual;
    Game()->Notifications()->ScheduleLocalNotification(scheduleTime, title, body, source ? *source : usual, until);
}

// ---- The kinds

void NotificationFortuneWheelItem::Describe(ClassInfo<NotificationFortuneWheelItem>& c) {
    c.Base<NotificationsItem>();
    FIELDS(c, reachedGameDay, daysFromRegistration, remindDays);
}

void NotificationFortuneWheelItem::Notify() {
    using Assets::Scripts::Quests::QuestSystem;
    // Both thresholds must be reached, the days since registration and the day in the story.
    if (DaysFromRegistration() < daysFromRegistration ||
        QuestSystem::Instance()->GetCurrentDayNumber() < reachedGameDay)
        return;
    const FortuneWheelData& wheel = *Save()->SavesData()->fortuneWheelData;
    // Never earlier than now, so that a spin time long past doesn't pull the reminders into the
    // past.
    const int64_t base = std::max(Now(), wheel.GetNextTimeSpin());
    const auto remind = [this](int64_t time) {
        ScheduleLocalNotification(time, GetLocalizedTitle(), GetRandomLocalizedText());
    };
    // A free spin that is already there is recalled only after a day. Otherwise, with the next one
    // due in 4 hours and remindDays of 2 and 5, reminders come after 4 hours, after 2 days and 4
    // hours, and after 5 days and 4 hours.
    remind(wheel.FreeSpinEnabled() ? base + DAY : base);
    for (const int days : remindDays) remind(base + days * DAY);
}

void NotificationsDailyBonusItem::Describe(ClassInfo<NotificationsDailyBonusItem>& c) {
    c.Base<NotificationsItem>();
    FIELDS(c, DaysToRepeatFor);
}

void NotificationsDailyBonusItem::Notify() {
    const Shared<DailyBonusController>& bonus = Game()->DailyBonus();
    const bool isServerTimeKnown = GameServer::Instance().GetServerTime().status == GameServerTimerStatus::Reliable;
    if (!bonus || !bonus->IsAvailable() || bonus->LastUpdateDate() < 1 || !isServerTimeKnown) return;
    // Seconds by which local time is ahead: 10800 at three hours east, negative in the west.
    const int64_t now = Now(), offset = DateTimeUtils::GetCurrentTimeLocal() - now;
    const int64_t reference = DateTimeUtils::IsLocalTimeActivated() ? now : DateTimeUtils::GetServerTime();
    // By the device's date, but in the east that is there before the server's, by which the box opens.
    const int64_t start = bonus->LastUpdateDate() + (now - reference) + std::max<int64_t>(ScheduleDelay - offset, DAY);
    if (start < 1) return;
    // Each day repeats the text of the current bonus day, while the title is drawn anew.
    for (int day = 0; day < DaysToRepeatFor; ++day)
        ScheduleLocalNotification(start + day * DAY, GetLocalizedTitle(),
                                  GetLocalizedText(size_t(bonus->CurrentDay())));
}

void NotificationsEventEndItem::Describe(ClassInfo<NotificationsEventEndItem>& c) {
    c.Base<NotificationsItem>();
    FIELDS(c, EventItemId, SecondsToEnd);
}

// Entry i of SecondsToEnd goes with title i and text i. With 36000 seconds left and an entry of
// 7200, the reminder comes in 28800 seconds; an entry of 36000 or more is skipped. The end of the
// event is passed as the time from which it isn't shown.
void NotificationsEventEndItem::Notify() {
    const auto event = Game()->SpecialEvents()->GetSpecialItemById(EventItemId);
    if (!event || !event->IsAvailable()) return;
    // A reminder that would come at night doesn't wait: by the morning the event may be over.
    for (size_t i = 0; i < SecondsToEnd.size(); ++i)
        if (const int left = event->GetSecondsLeft() - SecondsToEnd[i];
            left > 0 && !LocalNotifications::IsNight(Now() + left))
            ScheduleLocalNotification(Now() + left, GetLocalizedTitle(i), GetLocalizedText(i),
                                      Now() + event->GetSecondsLeft());
}

void NotificationsEventStartItem::Describe(ClassInfo<NotificationsEventStartItem>& c) {
    c.Base<NotificationsItem>();
    FIELDS(c, EventItemId);
}

// Only for an event still to come whose conditions are met now. The reminder comes at its start
// and isn't shown from its end on.
void NotificationsEventStartItem::Notify() {
    const auto event = Game()->SpecialEvents()->GetSpecialItemFromAllById(EventItemId);
    if (event && event->PassConditions() && Now() < event->StartDate())
        ScheduleLocalNotification(event->StartDate(), GetLocalizedTitle(), GetRandomLocalizedText(), event->EndDate());
}

// The time comes back through full, which counts only if the call returns true. HasInstance is
// asked first, so that without a lives controller nothing is scheduled.
void NotificationsLivesRecoveredItem::Notify() {
    int64_t full = 0;
    if (LivesController::HasInstance() && LivesController::Instance()->IsWaitingForNextLives<StandardLives>(full))
        ScheduleLocalNotification(full, GetLocalizedTitle(), GetRandomLocalizedText());
}

void NotificationsMissingFirsDayItem::Describe(ClassInfo<NotificationsMissingFirsDayItem>& c) {
    c.Base<NotificationsItem>();
    FIELDS(c, hoursToWait);
}

// Only before the first full day since registration is over; 24 in hoursToWait gives 86400
// seconds.
void NotificationsMissingFirsDayItem::Notify() {
    if (DaysFromRegistration() < 1)
        ScheduleLocalNotification(Now() + hoursToWait * 3600, GetLocalizedTitle(), GetLocalizedText(0));
}

void NotificationsMissingForDayItem::Describe(ClassInfo<NotificationsMissingForDayItem>& c) {
    c.Base<NotificationsItem>();
    FIELDS(c, DaysToRemeber);
}

// The days may be fractions: 0.5 gives 43200 seconds, rounded to whole ones. Each entry needs a
// title variant at its own index, whereas a lacking text falls back to the first.
void NotificationsMissingForDayItem::Notify() {
    for (size_t i = 0; i < DaysToRemeber.size(); ++i)
        ScheduleLocalNotification(Now() + int(std::lround(DaysToRemeber[i] * DAY)), GetLocalizedTitle(i),
                                  GetLocalizedText(i));
}

// Has no conditions: ScheduleDelay counts in seconds from now, and below 1 the controller drops
// it.
void NotificationsTestItem::Notify() {
    ScheduleLocalNotification(Now() + ScheduleDelay, GetLocalizedTitle(), GetRandomLocalizedText());
}

} // namespace Notifications
