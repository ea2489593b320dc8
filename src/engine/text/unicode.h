#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// All texts are UTF-8. These few operations are for whoever has to look at single characters.
namespace engine {

// Takes the first character off a text. Bytes that aren't UTF-8 come as U+FFFD, one at a time.
char32_t TakeCharacter(std::string_view& text);
void AppendUtf8(std::string& text, char32_t character);
size_t CountCharacters(std::string_view text);
// The same text with everything that isn't UTF-8 replaced by U+FFFD.
std::string ValidUtf8(std::string_view text);

// Some limits and positions count UTF-16 units: a character beyond U+FFFF is two of them, called surrogates.
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);
constexpr bool IsSurrogate(char32_t unit) { return unit >= 0xd800 && unit < 0xe000; }

bool IsLetter(char32_t character);
bool IsDigit(char32_t character);
bool IsSpaceSeparator(char32_t character); // every width of blank, but no tab or line break
bool IsOtherSymbol(char32_t character);    // pictures: emoji, arrows, dingbats

char32_t ToLower(char32_t character);
char32_t ToUpper(char32_t character);
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoreCase(std::string_view a, std::string_view b);

} // namespace engine
