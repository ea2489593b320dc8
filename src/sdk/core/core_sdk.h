#pragma once
#include "prelude.h"

// The maker's own services. So far they can't be reached.
namespace CoreSDK {
inline bool isProduction = false, isLogging = false;
// May be asked again and again; it answers each time whether they run.
inline void Init(Action<bool> callback) { callback(false); }
inline bool IsInitialized() { return false; } // once the account is known
inline std::string GetReferrer() { return {}; }
inline bool IsLanguageAvailable(std::string_view code) { return false; }
inline void SetLanguage(std::string_view code) {}
} // namespace CoreSDK

// Starts them as the game's settings want it.
struct BackofficeInitializer {
    void Init(Action<bool> callback);
};
