#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

// Where the lines of a text may end, whatever its script.
namespace engine {

enum class LineEnd : uint8_t {
    Never,
    AtNeed,  // within a phrase of a script without blanks
    Hanging, // after a small word that belongs to the next one
    Well,
};

bool IsBlank(char32_t character);
// Scripts written without blanks, whose lines may end after nearly any character. Korean has blanks.
bool IsEastAsian(char32_t character);
// For each character whether a line may end before it.
void FindLineEnds(std::u32string_view text, std::vector<LineEnd>& ends);
// How much a line gains by ending in this.
float PauseAfter(char32_t character);

} // namespace engine
