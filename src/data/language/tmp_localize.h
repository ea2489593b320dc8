#pragma once
#include "data/language/localize.h"
#include "engine/ui/text.h"
#include "prelude.h"

// Keeps the text beside it in the player's language.
class TMPLocalize : public Component, public ILocalize {
public:
    static void Describe(ClassInfo<TMPLocalize>& c) {
        c.Base<Component>();
        FIELDS(c, sheetTitle, textKey);
    }
    // After changing these, call OnLanguageSwitch.
    std::string sheetTitle; // empty: "Common"
    std::string textKey;

    void OnLanguageSwitch() override { UpdateLocalizedText(); }
    void UpdateLocalizedText();
    void OnEnabled() override { UpdateLocalizedText(); }
};
