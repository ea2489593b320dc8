/*
 * Describes the language assets to the loader and turns language names into codes.
 */
#include "data/language/language_assets.h"

#include "engine/text/unicode.h"

void LocalizationSettings::Describe(ClassInfo<LocalizationSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, sheetTitles, useSystemLanguagePerDefault, defaultLangCode, predefSheetTitle);
}

// Upper-cases first, so "zh_tw" finds ZH_TW. The separator must be an underscore, since names are
// compared as the list spells them. Callers get a usable code even for an unknown name.
LanguageCode LocalizationSettings::GetLanguageEnum(std::string_view langCode) {
    const std::string name = engine::ToUpper(langCode);
    if (const auto code = engine::TypeOf<LanguageCode>().names().ValueOf(name)) return LanguageCode(*code);
    Log::Error("ERORR: There is no language: [" + name + "]");
    return LanguageCode::EN;
}

void LanguageAsset::Describe(ClassInfo<LanguageAsset>& c) {
    c.Base<Asset>();
    FIELDS(c, values);
}
