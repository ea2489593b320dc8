#pragma once
#include "prelude.h"

// The maker's own services. So far they can't be reached.
namespace CoreSDK {
inline bool IsLanguageAvailable(std::string_view code) { return false; }
inline void SetLanguage(std::string_view code) {}
} // namespace CoreSDK

// Starts them, as often as it is asked to, and tells whether they run.
struct BackofficeInitializer {
    void Init(Action<bool> callback) { callback(false); }
};
