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
    std::string textKey;    // empty: what stands there is somebody else's

    void OnLanguageSwitch() override { UpdateLocalizedText(); }
    void UpdateLocalizedText();
    void OnEnabled() override { UpdateLocalizedText(); }
};

// The word under a number that stands by itself, in the form that the number wants: "2 keys".
class CountedWord : public TMPLocalize {
public:
    static void Describe(ClassInfo<CountedWord>& c) {
        c.Base<TMPLocalize>();
        FIELDS(c, number);
    }
    Ref<engine::Text> number;

    void OnLanguageSwitch() override { Choose(); }
    void OnEnabled() override { Choose(); }
    void OnLateFrame() override; // it may still be counting

private:
    void Choose();
    std::string shown;
};
