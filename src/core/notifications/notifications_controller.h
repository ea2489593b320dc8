#pragma once
#include "core/notifications/notifications_items.h"

namespace Notifications {

class NotificationsSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<NotificationsSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, items);
    }
    size_t Count() const { return items.size(); }
    Shared<NotificationsItem> GetItem(std::string_view key) const { // none when there is none
        for (const auto& item : items)
            if (item && item->NotificationKey == key) return item;
        return {};
    }
    std::vector<Shared<NotificationsItem>> items;
};

// Reminds the player of the game: everything is scheduled when they leave and cancelled when they are back.
class NotificationsController : public Watched {
public:
    NotificationsController();
    const Ref<NotificationsSettings>& Settings();

    void ScheduleAllLocalNotifications();
    void CancelAllLocalNotifications();
    // At a Unix time; one that has passed is left out. It isn't shown from `until` on.
    void ScheduleLocalNotification(int64_t scheduleTime, const std::string& title, const std::string& body,
                                   const NotificationsSource& source, int64_t until = 0);

private:
    Ref<NotificationsSettings> settings;
    std::string kind; // of what is just being scheduled
};

} // namespace Notifications
