/*
 * Keeps the texts of one language in memory, by sheet and key. Lookups go through TextsNow, which
 * at first use loads the language that the native core names, or the fallback when it names none.
 * UpdateLanguage replaces all of it, and IsLanguageAvailable only looks for the sheets without
 * touching what is loaded.
 */
#include "sdk/overlays/localization_manager.h"

#include "engine/assets/asset_store.h"
#include "engine/text/format.h"
#include "engine/text/unicode.h"
#include "sdk/core/native_core.h"

#include <map>

namespace QuillonSDK {
namespace {

constexpr const char* Sheets[] = {"main", "support"};

struct Texts {
    std::string language;
    std::map<std::string, std::map<std::string, std::string>> sheets;
};

Texts& LoadedTexts() {
    static Texts texts;
    return texts;
}

// For "main" and "en" the path is "Localization/localization_asset_main_en".
Ref<LocalizationAsset> FindSheet(const char* sheet, const std::string& language) {
    return engine::AssetStore::GetBuiltIn<LocalizationAsset>(
        engine::Format("Localization/localization_asset_{0}_{1}", sheet, language));
}

// Whoever asks first needs a language.
const Texts& TextsNow() {
    // UpdateLanguage sets the language even when a sheet is missing, so a failed load isn't
    // repeated at each lookup.
    if (LoadedTexts().language.empty()) {
        const std::string language = NativeCore::GetLanguage();
        LocalizationManager::UpdateLanguage(language.empty() ? LocalizationManager::FALLBACK_LANGUAGE : language);
    }
    return LoadedTexts();
}

} // namespace

bool LocalizationManager::UpdateLanguage(const std::string& languageCode) {
    Texts& texts = LoadedTexts();
    // The old texts go before the new ones are found: after a false, some sheets or all of them
    // are missing.
    texts = {.language = engine::ToLower(languageCode), .sheets = {}};
    for (const char* sheet : Sheets) {
        const Ref<LocalizationAsset> found = FindSheet(sheet, texts.language);
        if (!found) return false;
        // Of entries with the same key the last one wins.
        for (const LocalizationEntry& entry : found->entries) texts.sheets[sheet][entry.key] = entry.value;
    }
    return true;
}

bool LocalizationManager::IsLanguageAvailable(const std::string& languageCode) {
    const std::string language = engine::ToLower(languageCode);
    return std::ranges::all_of(Sheets, [&](const char* sheet) { return bool(FindSheet(sheet, language)); });
}

const std::string& LocalizationManager::LanguageCode() { return TextsNow().language; }

bool LocalizationManager::HasKey(const std::string& key, const std::string& sheet) {
    const auto texts = TextsNow().sheets.find(sheet);
    return texts != TextsNow().sheets.end() && texts->second.contains(key);
}

std::string LocalizationManager::GetText(const std::string& key, const std::string& sheet) {
    // A missing key shows itself on the screen: "title" becomes "#title#".
    return HasKey(key, sheet) ? TextsNow().sheets.at(sheet).at(key) : engine::Format("#{0}#", key);
}

} // namespace QuillonSDK
