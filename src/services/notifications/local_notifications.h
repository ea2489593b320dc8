#pragma once
#include "prelude.h"

// Reminders that the device shows while the game is closed. This local stand-in keeps those that wait; a machine
// without such reminders never shows them.
namespace LocalNotifications {
struct Notification {
    int id = 0;
    std::string title, body;
    int64_t delayMilliseconds = 0;
    // How it looks and sounds.
    std::string titleColorKey, bodyColorKey, smallIcon, largeIcon, background, additionalIcon, channelId, channelName;
    std::string ticker, sound, group, sortKey, additionalData;
    bool useCustomLayout = false, autoCancel = false, isRepeating = false, alertOnce = false;
    int defaults = 0;
    int64_t when = 0, interval = 0;
    std::vector<int64_t> vibratePattern;
};
inline std::vector<Notification> waiting;
inline void Schedule(Notification notification) { waiting.push_back(std::move(notification)); }
inline void CancelAll() { waiting.clear(); }
} // namespace LocalNotifications
