#pragma once
#include "core/notifications/notifications_source.h"

namespace Notifications {

// One kind of reminder, as settings describe it. Each kind works out its own times, in Unix seconds, whenever the
// player leaves the game.
class NotificationsItem : public Watched {
public:
    // Texts of which one is picked by chance, by their keys.
    struct RandomKeyVariant {
        static void Describe(ClassInfo<RandomKeyVariant>& c) { FIELDS(c, Variants); }
        std::string GetRandom() const;
        std::vector<std::string> Variants{""};
    };
    static void Describe(ClassInfo<NotificationsItem>& c);
    virtual void Notify() = 0;

    std::string NotificationKey;
    int ScheduleDelay = 0; // seconds
    RandomKeyVariant TitleKey;
    std::vector<RandomKeyVariant> TextKeys;
    bool isEnabled = true;
    Ref<NotificationsSource> source; // without one: the usual looks

    std::string GetLocalizedTitle() const;
    std::string GetLocalizedTitle(size_t index) const;
    // The first of the texts stands in for those that aren't there.
    std::string GetLocalizedText(size_t index) const;
    std::string GetRandomLocalizedText() const;

protected:
    void ScheduleLocalNotification(int64_t scheduleTime, const std::string& title, const std::string& body,
                                   int64_t until = 0) const;
};

// A free spin waits; again after some days.
class NotificationFortuneWheelItem : public NotificationsItem {
public:
    static void Describe(ClassInfo<NotificationFortuneWheelItem>& c);
    void Notify() override;
    int reachedGameDay = 0, daysFromRegistration = 0; // not earlier
    std::vector<int> remindDays;
};

class NotificationsDailyBonusItem : public NotificationsItem {
public:
    static void Describe(ClassInfo<NotificationsDailyBonusItem>& c);
    void Notify() override;
    int DaysToRepeatFor = 7;
};

class NotificationsEventEndItem : public NotificationsItem {
public:
    static void Describe(ClassInfo<NotificationsEventEndItem>& c);
    void Notify() override;
    std::string EventItemId;
    std::vector<int> SecondsToEnd; // a reminder for each
};

class NotificationsEventStartItem : public NotificationsItem {
public:
    static void Describe(ClassInfo<NotificationsEventStartItem>& c);
    void Notify() override;
    std::string EventItemId;
};

class NotificationsLivesRecoveredItem : public NotificationsItem {
public:
    void Notify() override;
};

// Only for those who left on their first day.
class NotificationsMissingFirsDayItem : public NotificationsItem {
public:
    static void Describe(ClassInfo<NotificationsMissingFirsDayItem>& c);
    void Notify() override;
    int hoursToWait = 0;
};

class NotificationsMissingForDayItem : public NotificationsItem {
public:
    static void Describe(ClassInfo<NotificationsMissingForDayItem>& c);
    void Notify() override;
    std::vector<float> DaysToRemeber;
};

class NotificationsTestItem : public NotificationsItem {
public:
    void Notify() override;
};

} // namespace Notifications
