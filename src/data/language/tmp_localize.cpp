/*
 * Fills text components from the language sheets, and chooses a counted word's form anew when its
 * number changes.
 */
#include "data/language/tmp_localize.h"

#include "data/language/language.h"
#include "engine/text/plurals.h"

void TMPLocalize::UpdateLocalizedText() {
    if (!textKey.empty())
        Get<engine::Text>()->SetText(Language::Get(textKey, sheetTitle.empty() ? "Common" : sheetTitle));
}

void CountedWord::OnLateFrame() {
    if (number && number->GetText() != shown) Choose();
}

void CountedWord::Choose() {
    // Remembered first, so OnLateFrame stays idle until the number's text changes again.
    shown = number ? number->GetText() : std::string();
    std::string digits = shown;
    // "1,500" becomes "1500".
    std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
    Get<engine::Text>()->SetText(engine::ChooseForms(Language::Get(textKey, sheetTitle), digits));
}
