#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

namespace QuillonSDK {

struct LocalizationEntry {
    std::string key, value;
    static void Describe(ClassInfo<LocalizationEntry>& c) { FIELDS(c, key, value); }
};

// One sheet in one language, among the built-in resources: Localization/localization_asset_SHEET_LANGUAGE.json.
class LocalizationAsset : public engine::Asset {
public:
    static void Describe(ClassInfo<LocalizationAsset>& c) {
        c.Base<engine::Asset>();
        FIELDS(c, entries);
    }
    std::vector<LocalizationEntry> entries;
};

// The texts of the SDK's own windows, in one language at a time. Codes of languages may have any case.
struct LocalizationManager {
    static constexpr const char *FALLBACK_LANGUAGE = "en", *DEFAULT_SHEET = "main";

    // False when a sheet isn't there in that language; texts that are missing show as "#key#".
    static bool UpdateLanguage(const std::string& languageCode);
    static bool IsLanguageAvailable(const std::string& languageCode); // with every sheet
    static const std::string& LanguageCode();
    static bool HasKey(const std::string& key, const std::string& sheet = DEFAULT_SHEET);
    static std::string GetText(const std::string& key, const std::string& sheet = DEFAULT_SHEET);
};

} // namespace QuillonSDK
