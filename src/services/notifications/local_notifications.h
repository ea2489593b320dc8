#pragma once
#include "prelude.h"

// Reminders that the desktop shows while the player is away: of each kind one, none at night, and none of what comes in
// the first half hour, when he has only just left.
namespace LocalNotifications {
struct Notification {
    int id = 0;
    std::string kind, title, body;
    int64_t delayMilliseconds = 0;
    // How it looks and sounds, where a device lets the game choose.
    std::string titleColorKey, bodyColorKey, smallIcon, largeIcon, background, additionalIcon, channelId, channelName;
    std::string ticker, sound, group, sortKey, additionalData;
    bool useCustomLayout = false, autoCancel = false, isRepeating = false, alertOnce = false;
    int defaults = 0;
    int64_t when = 0, interval = 0;
    std::vector<int64_t> vibratePattern;

    double due = 0;    // Unix seconds
    int64_t until = 0; // from then on it isn't true any more, as when the machine has slept meanwhile; 0: it stays true
};
inline std::vector<Notification> waiting;
void Schedule(Notification notification);
inline void CancelAll() { waiting.clear(); }
bool IsNight(int64_t time); // at the player's
// The one whose time has come; the others of its kind go with it.
std::optional<Notification> TakeDue();
void ShowDue(); // each frame

// Whether this desktop shows any. It is asked beside the game, from the first time on.
bool AreShown();
} // namespace LocalNotifications
