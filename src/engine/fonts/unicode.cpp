/*
 * Decodes and encodes UTF-8 one character at a time and maps single characters between capital and
 * small letters. Both case functions search one table, one from the side of the capitals and one
 * from that of the small letters, so an entry added there works in both directions. No state is
 * kept; the position in a text belongs to the caller.
 */
#include "engine/fonts/unicode.h"

namespace engine {

char32_t NextCharacter(std::string_view s, size_t& at) {
    // Reading beyond the end gives 0, which is no continuation byte, so a character cut off by the
    // end becomes U+FFFD.
    const auto byte = [&](size_t i) { return i < s.size() ? static_cast<unsigned char>(s[i]) : 0u; };
    const unsigned first = byte(at++);
    if (first < 0x80) return first;
    const int more = first >= 0xF0 && first < 0xF5   ? 3
                     : first >= 0xE0 && first < 0xF0 ? 2
                                                     : first >= 0xC2 && first < 0xE0;
    if (!more) return 0xFFFD;
    // Keeps the payload bits of the first byte: E2 82 AC gives 2, then 0x82, then 0x20AC.
    char32_t c = first & (0x3F >> more);
    for (int i = 0; i < more; i++) {
        if ((byte(at + size_t(i)) & 0xC0) != 0x80) return 0xFFFD;
        c = c << 6 | (byte(at + size_t(i)) & 0x3F);
    }
    // `at` has moved by one byte only, so after a refusal the bytes behind are looked at again.
    const bool tooLong = c < (more == 3 ? 0x10000u : more == 2 ? 0x800u : 0x80u);
    if (tooLong || c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) return 0xFFFD;
    at += size_t(more);
    return c;
}

void AppendCharacter(std::string& s, char32_t c) {
    if (c < 0x80) {
        s += char(c);
    } else if (c < 0x800) {
        s += char(0xC0 | c >> 6);
        s += char(0x80 | (c & 0x3F));
    } else if (c < 0x10000) {
        s += char(0xE0 | c >> 12);
        s += char(0x80 | (c >> 6 & 0x3F));
        s += char(0x80 | (c & 0x3F));
    } else {
        s += char(0xF0 | c >> 18);
        s += char(0x80 | (c >> 12 & 0x3F));
        s += char(0x80 | (c >> 6 & 0x3F));
        s += char(0x80 | (c & 0x3F));
    }
}

namespace {

// Ranges in which capitals and small letters stand `step` apart, or alternate (step 1, the capital even or odd).
struct CaseRange {
    char32_t from, to; // of the capitals
    int step;
};
constexpr CaseRange Ranges[] = {
    {'A', 'Z', 32},     {0xC0, 0xD6, 32},   {0xD8, 0xDE, 32},   {0x100, 0x12E, 1},   {0x132, 0x136, 1},
    {0x139, 0x147, 1},  {0x14A, 0x176, 1},  {0x179, 0x17D, 1},  {0x386, 0x386, 38},  {0x388, 0x38A, 37},
    {0x391, 0x3A1, 32}, {0x3A3, 0x3AB, 32}, {0x400, 0x40F, 80}, {0x410, 0x42F, 32},  {0x460, 0x480, 1},
    {0x48A, 0x4BE, 1},  {0x4D0, 0x52E, 1},  {0x531, 0x556, 48}, {0x1E00, 0x1E94, 1}, {0x1EA0, 0x1EFE, 1},
};

} // namespace

char32_t Lowercase(char32_t c) {
    if (c == 0x130) return 'i';
    if (c == 0x178) return 0xFF;
    for (const CaseRange& r : Ranges)
        if (c >= r.from && c <= r.to && (r.step > 1 || (c - r.from) % 2 == 0)) return c + char32_t(r.step);
    return c;
}

char32_t Uppercase(char32_t c) {
    if (c == 0x131) return 'I';
    if (c == 0xFF) return 0x178;
    for (const CaseRange& r : Ranges) {
        // For a small `c` this wraps round to a huge number, which lies above every range.
        const char32_t capital = c - char32_t(r.step);
        if (capital >= r.from && capital <= r.to && (r.step > 1 || (capital - r.from) % 2 == 0)) return capital;
    }
    return c;
}

} // namespace engine
