#include "core/notifications/notifications_items.h"

#include "core/chance/rand_funcs.h"
#include "core/game/game_controller.h"
#include "core/notifications/notifications_controller.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/lives/lives_controller.h"
#include "events/daily/daily_bonus_controller.h"
#include "events/special_events/special_events_controller.h"
#include "network/server/game_server.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/rewards/fortune_wheel_data.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"

namespace Notifications {
namespace {

constexpr int DAY = 86400;
int Now() { return DateTimeUtils::GetCurrentTime(); }
int DaysFromRegistration() { return StorageController::Instance()->IAPHistory()->GetDaysFromRegistration(); }
std::string Text(const std::string& key) { return Language::Get(key, "Notifications"); }

} // namespace

void NotificationsSource::Describe(ClassInfo<NotificationsSource>& c) {
    c.Base<Asset>();
    c.Field("titleColorKey", &NotificationsSource::titleColorKey);
    c.Field("bodyColorKey", &NotificationsSource::bodyColorKey);
    c.Field("smallIcon", &NotificationsSource::smallIcon);
    c.Field("largeIcon", &NotificationsSource::largeIcon);
    c.Field("background", &NotificationsSource::background);
    c.Field("additionalIcon", &NotificationsSource::additionalIcon);
    c.Field("channelId", &NotificationsSource::channelId);
    c.Field("channelName", &NotificationsSource::channelName);
    c.Field("useCustomLayout", &NotificationsSource::useCustomLayout);
    c.Field("ticker", &NotificationsSource::ticker);
    c.Field("defaults", &NotificationsSource::defaults);
    c.Field("autoCancel", &NotificationsSource::autoCancel);
    c.Field("sound", &NotificationsSource::sound);
    c.Field("vibratePattern", &NotificationsSource::vibratePattern);
    c.Field("when", &NotificationsSource::when);
    c.Field("isRepeating", &NotificationsSource::isRepeating);
    c.Field("interval", &NotificationsSource::interval);
    c.Field("alertOnce", &NotificationsSource::alertOnce);
    c.Field("group", &NotificationsSource::group);
    c.Field("sortKey", &NotificationsSource::sortKey);
    c.Field("additionalData", &NotificationsSource::additionalData);
}

// ---- What all kinds have

std::string NotificationsItem::RandomKeyVariant::GetRandom() const {
    return Variants.empty() ? std::string() : Variants[size_t(RandFuncs::RndRange(int(Variants.size())))];
}

void NotificationsItem::Describe(ClassInfo<NotificationsItem>& c) {
    c.Field("NotificationKey", &NotificationsItem::NotificationKey);
    c.Field("ScheduleDelay", &NotificationsItem::ScheduleDelay);
    c.Field("TitleKey", &NotificationsItem::TitleKey);
    c.Field("TextKeys", &NotificationsItem::TextKeys);
    c.Field("isEnabled", &NotificationsItem::isEnabled);
    c.Field("source", &NotificationsItem::source);
}

std::string NotificationsItem::GetLocalizedTitle() const { return Text(TitleKey.GetRandom()); }

std::string NotificationsItem::GetLocalizedTitle(size_t index) const {
    if (index < TitleKey.Variants.size()) return Text(TitleKey.Variants[index]);
    Log::Error("Variant index out of range");
    return Text("");
}

std::string NotificationsItem::GetLocalizedText(size_t index) const {
    if (TextKeys.empty()) return {};
    return Text(TextKeys[index < TextKeys.size() ? index : 0].GetRandom());
}

std::string NotificationsItem::GetRandomLocalizedText() const {
    return GetLocalizedText(TextKeys.empty() ? 0 : size_t(RandFuncs::RndRange(int(TextKeys.size()))));
}

void NotificationsItem::ScheduleLocalNotification(int scheduleTime, const std::string& title,
                                                  const std::string& body) const {
    static const NotificationsSource usual;
    GameController::Instance()->Notifications()->ScheduleLocalNotification(scheduleTime, title, body,
                                                                           source ? *source : usual);
}

// ---- The kinds

void NotificationFortuneWheelItem::Describe(ClassInfo<NotificationFortuneWheelItem>& c) {
    c.Base<NotificationsItem>();
    c.Field("reachedGameDay", &NotificationFortuneWheelItem::reachedGameDay);
    c.Field("daysFromRegistration", &NotificationFortuneWheelItem::daysFromRegistration);
    c.Field("remindDays", &NotificationFortuneWheelItem::remindDays);
}

void NotificationFortuneWheelItem::Notify() {
    using Assets::Scripts::Quests::QuestSystem;
    if (DaysFromRegistration() < daysFromRegistration ||
        QuestSystem::Instance()->GetCurrentDayNumber() < reachedGameDay)
        return;
    const FortuneWheelData& wheel = *StorageController::Instance()->SavesData()->fortuneWheelData;
    const int base = std::max(Now(), wheel.GetNextTimeSpin());
    const auto remind = [this](int time) {
        ScheduleLocalNotification(time, GetLocalizedTitle(), GetRandomLocalizedText());
    };
    remind(wheel.FreeSpinEnabled() ? base + DAY : base);
    for (const int days : remindDays) remind(base + days * DAY);
}

void NotificationsDailyBonusItem::Describe(ClassInfo<NotificationsDailyBonusItem>& c) {
    c.Base<NotificationsItem>();
    c.Field("DaysToRepeatFor", &NotificationsDailyBonusItem::DaysToRepeatFor);
}

void NotificationsDailyBonusItem::Notify() {
    const Shared<DailyBonusController>& bonus = GameController::Instance()->DailyBonus();
    const GameServerTimerResult server = GameServer::Instance().GetServerTime();
    if (!bonus || bonus->LastUpdateDate < 1 || server.status != GameServerTimerStatus::Reliable) return;
    const int now = Now(), offset = DateTimeUtils::GetCurrentTimeLocal() - now;
    const int reference = bonus->IsLocalSystemActivated() ? now : server.value;
    const int start = bonus->LastUpdateDate - offset + (now - reference) + ScheduleDelay;
    if (start < 1) return;
    for (int day = 0; day < DaysToRepeatFor; ++day)
        ScheduleLocalNotification(start + day * DAY, GetLocalizedTitle(), GetLocalizedText(size_t(bonus->CurrentDay)));
}

void NotificationsEventEndItem::Describe(ClassInfo<NotificationsEventEndItem>& c) {
    c.Base<NotificationsItem>();
    c.Field("EventItemId", &NotificationsEventEndItem::EventItemId);
    c.Field("SecondsToEnd", &NotificationsEventEndItem::SecondsToEnd);
}

void NotificationsEventEndItem::Notify() {
    const auto event = GameController::Instance()->SpecialEvents()->GetSpecialItemById(EventItemId);
    if (!event || !event->IsAvailable()) return;
    for (size_t i = 0; i < SecondsToEnd.size(); ++i)
        if (const int left = event->GetSecondsLeft() - SecondsToEnd[i]; left > 0)
            ScheduleLocalNotification(Now() + left, GetLocalizedTitle(i), GetLocalizedText(i));
}

void NotificationsEventStartItem::Describe(ClassInfo<NotificationsEventStartItem>& c) {
    c.Base<NotificationsItem>();
    c.Field("EventItemId", &NotificationsEventStartItem::EventItemId);
}

void NotificationsEventStartItem::Notify() {
    const auto event = GameController::Instance()->SpecialEvents()->GetSpecialItemFromAllById(EventItemId);
    if (event && event->PassConditions() && Now() < event->StartDate())
        ScheduleLocalNotification(event->StartDate(), GetLocalizedTitle(), GetRandomLocalizedText());
}

void NotificationsLivesRecoveredItem::Notify() {
    int full = 0;
    if (LivesController::HasInstance() && LivesController::Instance()->IsWaitingForNextLives<StandardLives>(full))
        ScheduleLocalNotification(full, GetLocalizedTitle(), GetRandomLocalizedText());
}

void NotificationsMissingFirsDayItem::Describe(ClassInfo<NotificationsMissingFirsDayItem>& c) {
    c.Base<NotificationsItem>();
    c.Field("hoursToWait", &NotificationsMissingFirsDayItem::hoursToWait);
}

void NotificationsMissingFirsDayItem::Notify() {
    if (DaysFromRegistration() < 1)
        ScheduleLocalNotification(Now() + hoursToWait * 3600, GetLocalizedTitle(), GetLocalizedText(0));
}

void NotificationsMissingForDayItem::Describe(ClassInfo<NotificationsMissingForDayItem>& c) {
    c.Base<NotificationsItem>();
    c.Field("DaysToRemeber", &NotificationsMissingForDayItem::DaysToRemeber);
}

void NotificationsMissingForDayItem::Notify() {
    for (size_t i = 0; i < DaysToRemeber.size(); ++i)
        ScheduleLocalNotification(Now() + int(std::lround(DaysToRemeber[i] * DAY)), GetLocalizedTitle(i),
                                  GetLocalizedText(i));
}

void NotificationsTestItem::Notify() {
    ScheduleLocalNotification(Now() + ScheduleDelay, GetLocalizedTitle(), GetRandomLocalizedText());
}

} // namespace Notifications
