#pragma once
#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

// The character at `at`, which moves behind it. Damaged bytes read as U+FFFD, one at a time.
char32_t NextCharacter(std::string_view utf8, size_t& at);
void AppendCharacter(std::string& utf8, char32_t character);

// For letters of the Latin, Greek, Cyrillic and Armenian alphabets; others stay.
char32_t Uppercase(char32_t character);
char32_t Lowercase(char32_t character);

} // namespace engine
