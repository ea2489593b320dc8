#pragma once
#include "work.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class JsonWriter;
}

namespace pack {

// As much of a JSON file as is needed here: its texts, numbers, lists and members.
struct Json {
    std::string text;
    std::optional<double> number;
    std::vector<Json> items;
    std::vector<std::string> keys; // of an object's items

    const Json& operator[](std::string_view key) const; // or an item's number in a list
};

// Complains about a broken file.
Json ReadJson(const fs::path& file);
Json ParseJson(const std::string& text, const fs::path& file); // that stands in this file

// A member that is a text.
void Put(engine::JsonWriter& out, const std::string& key, const std::string& text);

} // namespace pack
