/*
 * Turns bytes into Base64 and back, three bytes to four letters, by way of a 24-bit number.
 */
#include "engine/text/base64.h"

namespace engine {
namespace {
constexpr std::string_view Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
}

std::string ToBase64(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        uint32_t bits = 0;
        for (size_t k = 0; k < 3; ++k)
            bits = bits << 8 | (i + k < bytes.size() ? static_cast<unsigned char>(bytes[i + k]) : 0);
        // A lone last byte fills two letters; for k of 2 and 3, i + k is past the size, which
        // gives "==".
        for (size_t k = 0; k < 4; ++k) text += i + k > bytes.size() ? '=' : Letters[bits >> (18 - 6 * k) & 63];
    }
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t bits = 0;
    size_t letters = 0, padding = 0;
    for (const char c : text) {
        if (c == ' ' || c == '\n' || c == '\r' || c == '\t') continue;
        if (c == '=') {
            ++padding;
            continue;
        }
        const size_t value = Letters.find(c);
        if (value == Letters.npos || padding > 0) return {};
        bits = bits << 6 | uint32_t(value);
        // The first letter of four has only six bits, no whole byte yet. The second, third and
        // fourth each complete one, with 4, 2 and 0 bits left over for the next.
        if (++letters % 4 != 1) bytes += char(bits >> (6 - 2 * ((letters - 1) % 4)) & 255);
    }
    // Padding has to fill up the last four: "TWE=" gives two bytes, "TWE" nothing.
    if ((letters + padding) % 4 != 0 || padding > 2) return {};
    return bytes;
}

} // namespace engine
