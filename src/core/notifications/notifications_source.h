/*
 * Holds the looks of a reminder as plain data with defaults, so that one whose settings fill in
 * little still has colour keys, icon names and a custom layout.
 */
#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

namespace Notifications {

// What a reminder looks like on the device.
class NotificationsSource : public engine::Asset {
public:
    static void Describe(ClassInfo<NotificationsSource>& c);

    std::string titleColorKey = "title_color", bodyColorKey = "body_color";
    // The three icons have names from the start; the background stays empty until settings give
    // one.
    std::string smallIcon = "small_icon", largeIcon = "big_icon", background, additionalIcon = "additional_icon";
    std::string channelId, channelName;
    bool useCustomLayout = true;
    std::string ticker;
    int defaults = 0;
    bool autoCancel = false;
    std::string sound;
    std::vector<int64_t> vibratePattern;
    int64_t when = 0;
    bool isRepeating = false;
    int64_t interval = 0;
    bool alertOnce = false;
    std::string group, sortKey, additionalData;
};

} // namespace Notifications
