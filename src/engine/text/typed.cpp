/*
 * Copies a text character by character, putting TypedTagStart for "<" and leaving out control
 * characters.
 */
#include "engine/text/typed.h"

#include "engine/text/unicode.h"

namespace engine {

// TypedTagStart counts too, so the result has it just where a "<" was typed.
static bool IsControl(char32_t c) {
    return c < ' ' || (c >= 0x7f && c < 0xa0) || c == 0x200e || c == 0x200f || (c >= 0x2028 && c <= 0x202e) ||
           (c >= 0x2066 && c <= 0x206f) || c == 0xfeff || c == TypedTagStart;
}

std::string AsTyped(std::string_view text) {
    std::string typed;
    while (!text.empty()) {
        const char32_t c = TakeCharacter(text);
        // Comes before IsControl, which would drop both.
        if (c == '\n' || c == '\t')
            typed += ' ';
        else if (!IsControl(c))
            AppendUtf8(typed, c == '<' ? TypedTagStart : c);
    }
    return typed;
}

} // namespace engine
