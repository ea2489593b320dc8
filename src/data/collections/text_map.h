#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

// A map by texts that can be asked with a part of another text without copying it.
struct TextHash : std::hash<std::string_view> {
    using is_transparent = void;
};
template <class V> using TextMap = std::unordered_map<std::string, V, TextHash, std::equal_to<>>;
