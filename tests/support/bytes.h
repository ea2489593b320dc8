/*
 * Turns pairs of lowercase hex digits into bytes: "a1" gives 10 * 16 + 1 = 161. Spaces may stand
 * only between pairs.
 */
#pragma once
#include <string>
#include <string_view>

// "81 a161 01" as three groups of bytes.
inline std::string Bytes(std::string_view hex) {
    std::string out;
    const auto digit = [](char c) { return c <= '9' ? c - '0' : c - 'a' + 10; };
    for (size_t i = 0; i < hex.size(); ++i)
        if (hex[i] != ' ') {
            out += char(digit(hex[i]) << 4 | digit(hex[i + 1]));
            ++i;
        }
    return out;
}
