#pragma once
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

// Where the lines of a text may end, whatever its script.
namespace engine {

enum class LineEnd : uint8_t {
    Never,
    AtNeed,  // within a phrase of a script without blanks
    Hanging, // after a small word that belongs to the next one
    Well,
    Here, // a line is to end here
};

// Stands in a text without blanks where a phrase begins. Nobody sees or counts it.
constexpr char32_t PhraseStart = 0x200b;

bool IsBlank(char32_t character);
// Scripts written without blanks, whose lines may end after nearly any character. Korean has blanks.
bool IsEastAsian(char32_t character);
// For each character whether a line may end before it. `ends` comes with Well where the text itself says that a phrase
// begins, or empty: then phrases are guessed.
void FindLineEnds(std::u32string_view text, std::vector<LineEnd>& ends);
// What a line's length counts for if the next one begins at `at`: less after a pause, more between an initial and its
// name, or a number and what it counts.
float WeightBefore(std::u32string_view text, size_t at);
// Chooses where so many lines end, for evenness' and pauses' sake. `left` is how far each character, and the text's
// end, stands from the beginning. False if only lines that break a phrase would do.
bool ChooseLineEnds(std::u32string_view text, std::span<const float> left, size_t lines, float width,
                    std::vector<LineEnd>& ends);

} // namespace engine
