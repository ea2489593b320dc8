#pragma once
#include "data/language/language_code.h"
#include "engine/assets/asset.h"

// Languages whose fonts come in a bundle of their own.
class FontTexturesLoader : public engine::Asset {
public:
    struct LanguageFont {
        static void Describe(ClassInfo<LanguageFont>& c) { FIELDS(c, langCode, bundleName); }
        LanguageCode langCode = LanguageCode::N;
        std::string bundleName;
    };
    static void Describe(ClassInfo<FontTexturesLoader>& c) {
        c.Base<Asset>();
        FIELDS(c, languageFonts);
    }
    // Empty for a language that does with the usual fonts.
    std::string GetBundleNameByLanguageCode(LanguageCode langCode) const {
        for (const LanguageFont& font : languageFonts)
            if (font.langCode == langCode) return font.bundleName;
        return {};
    }
    std::vector<LanguageFont> languageFonts;
};
