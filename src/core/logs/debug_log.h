#pragma once
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"

// For whoever looks for a fault: written only when the general settings say so.
inline void DebugLog(std::string_view text) {
    const auto settings = ResourceManager::GetGeneralSettings();
    if (settings && settings->DebugMode) Log::Info(text);
}

// How many milliseconds have passed since that moment of the real clock.
inline void DebugLogTime(std::string_view what, double start) {
    DebugLog(std::string(what) + std::to_string(int((Clock::RealNow() - start) * 1000)));
}
