#pragma once
#include <string>

// The texts of the SDK's own windows. So far it has no windows.
namespace QuillonSDK::LocalizationManager {
inline bool IsLanguageAvailable(const std::string& languageCode) { return false; }
inline bool UpdateLanguage(const std::string& languageCode) { return false; }
} // namespace QuillonSDK::LocalizationManager
