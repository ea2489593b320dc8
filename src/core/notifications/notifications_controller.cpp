/*
 * Loads the notification settings, lets each enabled item schedule itself and turns a moment into
 * a numbered request for LocalNotifications. ScheduleAllLocalNotifications sets kind and calls
 * Notify; the item chooses the time and the words and comes back through
 * ScheduleLocalNotification, which puts kind into the request. The last number lives in the
 * preferences.
 */
#include "core/notifications/notifications_controller.h"

#include "core/logs/debug_log.h"
#include "data/time/date_time_utils.h"
#include "engine/files/preferences.h"
#include "network/push/remote_notifications.h"
#include "services/notifications/local_notifications.h"

namespace Notifications {

NotificationsController::NotificationsController() {
    Settings();
    CancelAllLocalNotifications();
    LocalNotifications::AreShown(); // known by the time that somebody opens the settings
}

const Ref<NotificationsSettings>& NotificationsController::Settings() {
    // Tried again on each call until the loader exists and yields the asset, so callers must be
    // ready for an empty reference.
    if (!settings && AssetBundlesLoader::HasInstance())
        settings = AssetBundlesLoader::Instance()->GetSettingsAsset<NotificationsSettings>(
            "settings", "Notifications", "NotificationsSettings", "asset");
    return settings;
}

void NotificationsController::ScheduleAllLocalNotifications() {
    // Settings() is also called for its effect: it fills the member that the loop reads.
    if (!RemoteNotifications::IsPushesEnabled() || !Settings()) return;
    for (const Shared<NotificationsItem>& item : settings->items)
        if (item && item->isEnabled)
            engine::Guard(this, [&] {
                // Must be set before Notify, since ScheduleLocalNotification takes it from the
                // member. All requests of one item share it.
                kind = item->NotificationKey;
                item->Notify();
            });
    engine::Preferences::Save(); // with the last notification's id
}

void NotificationsController::CancelAllLocalNotifications() { LocalNotifications::CancelAll(); }

void NotificationsController::ScheduleLocalNotification(int64_t scheduleTime, const std::string& title,
                                                        const std::string& body, const NotificationsSource& source,
                                                        int64_t until) {
    constexpr std::string_view LAST_ID = "AndroidLastNotificationId";
    const int64_t delay = scheduleTime - DateTimeUtils::GetCurrentTime();
    // Comes before the counting, so that a moment already reached uses up no id.
    if (delay < 1) return;
    // After 41 comes 42. The count goes on from the stored number and doesn't start anew with each
    // round.
    const int id = engine::Preferences::GetInt(LAST_ID) + 1;
    engine::Preferences::SetInt(LAST_ID, id);
    // The milliseconds need the 64 bits of delay: 30 days are 2592000 seconds, and 2592000000 is
    // more than a 32-bit int holds.
    LocalNotifications::Schedule({
        .id = id,
        .kind = kind,
        .title = title,
        .body = body,
        .delayMilliseconds = delay * 1000,
        .titleColorKey = source.titleColorKey,
        .bodyColorKey = source.bodyColorKey,
        .smallIcon = source.smallIcon,
        .largeIcon = source.largeIcon,
        .background = source.background,
        .additionalIcon = source.additionalIcon,
        .channelId = source.channelId,
        .channelName = source.channelName,
        .ticker = source.ticker,
        .sound = source.sound,
        .group = source.group,
        .sortKey = source.sortKey,
        .additionalData = source.additionalData,
        .useCustomLayout = source.useCustomLayout,
        .autoCancel = source.autoCancel,
        .isRepeating = source.isRepeating,
        .alertOnce = source.alertOnce,
        .defaults = source.defaults,
        .when = source.when,
        .interval = source.interval,
        .vibratePattern = source.vibratePattern,
        .until = until,
    });
    DebugLog("SCHEDULE NOTIFICATION " + title + " " + body + " " + std::to_string(delay));
}

} // namespace Notifications
