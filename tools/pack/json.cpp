/*
 * Reads JSON into a tree of Json values that can be searched without a check at each step.
 * ParseJson puts the reader on the first token and ReadValue goes down from there; a broken file
 * ends in a complaint and an empty value.
 */
#include "json.h"

#include "engine/formats/json.h"

namespace pack {
namespace {

Json ReadValue(engine::JsonReader& reader) {
    using engine::Token;
    Json value;
    const Token first = reader.Current();
    if (first == Token::Text) value.text = reader.Text();
    if (first == Token::Int || first == Token::Float) value.number = reader.Float();
    if (first != Token::List && first != Token::Map) return value;
    while (reader.Next() != (first == Token::List ? Token::ListEnd : Token::MapEnd)) {
        // keys and items grow together, so keys[i] belongs to items[i]; a list leaves keys empty.
        if (first == Token::Map) {
            value.keys.emplace_back(reader.Text());
            reader.Next();
        }
        value.items.push_back(ReadValue(reader));
    }
    return value;
}

} // namespace

// The first of equal keys wins. What is missing gives an empty value, so lookups can be chained.
const Json& Json::operator[](std::string_view key) const {
    static const Json nothing;
    for (size_t i = 0; i < items.size(); ++i)
        if ((keys.empty() ? std::to_string(i) : keys[i]) == key) return items[i];
    return nothing;
}

Json ReadJson(const fs::path& file) { return ParseJson(ReadFile(file), file); }

Json ParseJson(const std::string& text, const fs::path& file) {
    try {
        engine::JsonReader reader(text);
        reader.Next();
        return ReadValue(reader);
    } catch (const engine::FormatError& error) {
        Complain(file.string(), error.what());
        return {};
    }
}

void Put(engine::JsonWriter& out, const std::string& key, const std::string& text) {
    out.Key(key);
    out.Text(text);
}

} // namespace pack
