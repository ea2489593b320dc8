#pragma once
#include "engine/files/preferences.h"

namespace RemoteNotifications {
// Whether the player wants to be reminded; yes until they say no.
inline bool IsPushesEnabled() { return engine::Preferences::GetInt("QWPushesEnabled", 1) > 0; }
inline void SetPushesEnabled(bool enabled) {
    engine::Preferences::SetInt("QWPushesEnabled", enabled ? 1 : -1);
    engine::Preferences::Save();
}
} // namespace RemoteNotifications
