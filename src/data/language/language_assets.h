#pragma once
#include "data/language/language_code.h"
#include "engine/assets/asset.h"

// Which texts there are and which language the game starts in.
class LocalizationSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<LocalizationSettings>& c);
    // An unknown name is an error line and English.
    static LanguageCode GetLanguageEnum(std::string_view langCode);

    std::vector<std::string> sheetTitles; // the first serves when none is named
    bool useSystemLanguagePerDefault = true;
    std::string defaultLangCode;
    std::string predefSheetTitle; // the sheet with everything that is shown before any bundle is there
};

// The texts of one sheet in one language.
class LanguageAsset : public engine::Asset {
public:
    static void Describe(ClassInfo<LanguageAsset>& c);
    OrderedMap<std::string, std::string> values;
};
