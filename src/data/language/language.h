#pragma once
#include "data/language/language_assets.h"
#include "data/language/pluralisation_forms.h"

// Every text that the player reads, in sheets of keys and texts, for one language at a time. The first use chooses the
// language: the one used last, else the device's, else the default.
namespace Language {
// A missing text shows as #!#key#!#; a missing sheet is an error line and an empty text. A text with a number may have
// forms instead, "key.pf0", "key.pf1" and so on: Format takes the one that fits.
std::string Get(std::string_view key, std::string_view sheetTitle);
std::string Get(std::string_view key); // in the first sheet
bool Has(std::string_view key, std::string_view sheetTitle);
bool Has(std::string_view key);

// What goes by itself stays so long: somebody who reads slowly is through by then, in any script.
float SecondsToRead(std::string_view text);

LanguageCode CurrentLanguage();
const PluralisationForms& CurrentPf();
bool IsLanguageAvailable(std::string_view code);
// Reads all sheets anew, also when it is the current language. False, with an error line, when the game doesn't have
// it.
bool SwitchLanguage(LanguageCode code);
bool SwitchLanguage(std::string_view langCode);
Event<>& OnSuccessSwitch();

const Ref<LocalizationSettings>& Settings();
// From the device's way to write it: "zh_TW", "de_AT", "fr". N when it doesn't say.
LanguageCode LanguageNameToCode(std::string_view deviceLanguage);

// Forgets everything, so that the next use chooses as at the first start.
void Reset();
} // namespace Language
