/*
 * Names the fields of a reminder's look to its class description, after those of the base asset; a
 * new field needs its place here too.
 */
#include "core/notifications/notifications_source.h"

namespace Notifications {

void NotificationsSource::Describe(ClassInfo<NotificationsSource>& c) {
    c.Base<Asset>();
    FIELDS(c, titleColorKey, bodyColorKey, smallIcon, largeIcon, background, additionalIcon, channelId, channelName,
           useCustomLayout, ticker, defaults, autoCancel, sound, vibratePattern, when, isRepeating, interval, alertOnce,
           group, sortKey, additionalData);
}

} // namespace Notifications
