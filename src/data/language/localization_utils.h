#pragma once
#include "data/language/language.h"

class Translation;

// What goes beyond looking up a text.
namespace LocalizationUtils {

// The form of a text that fits a number; the last also puts the number into it.
std::string GetPluralized(std::string_view key, int numeral);
std::string GetPluralized(std::string_view key, std::string_view sheetTitle, int numeral);
std::string GetPluralizedFormat(std::string_view key, std::string_view sheetTitle, int numeral);

// The player chooses another language. Its fonts may have to be fetched first; without them the language stays and the
// player is told. The callback runs just before the language changes.
void SwitchLanguage(LanguageCode langCode, Action<> onSuccess);
void SwitchLanguage(std::string_view language, Action<> onSuccess);
// At once, with everything that is shown.
void SwitchLanguageCallback(LanguageCode langCode);
// For whoever keeps what was told in the language before.
Event<const Translation&>& OnTranslation();
// Lets everything in the scenes read its texts again.
void UpdateILocalize();

bool IsCurrentLanguageArabic();
bool IsArabic(std::string_view s);
// Turns the Latin words and numbers of a text round, for lines that run from right to left.
std::string ReverseArabicString(std::string_view s);
std::string FixArabicString(std::string_view s);
std::string EscapeXMLSpecialCharacters(std::string_view s);
std::string UnescapeXMLSpecialCharacters(std::string_view s);

} // namespace LocalizationUtils

namespace Localization::StringExtensions {
// 1500 as "1.5K", 2000000 as "2M".
std::string FormatCountStringFromThousand(int count);
} // namespace Localization::StringExtensions
