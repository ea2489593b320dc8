#include "script.h"

#include <algorithm>
#include <cstdio>

namespace pack::story {

std::string Line::Setting(std::string_view key, std::string otherwise) const {
    for (const auto& [itsKey, value] : settings)
        if (itsKey == key) return value;
    return otherwise;
}

void Line::Allow(std::initializer_list<std::string_view> keys) const {
    for (const auto& [key, value] : settings)
        if (std::find(keys.begin(), keys.end(), key) == keys.end()) Fail("'" + key + "' means nothing here");
}

std::vector<Block> ReadScript(const fs::path& file) {
    std::vector<Block> blocks;
    const std::string text = ReadFile(file);
    int number = 0;
    for (const std::string_view written : Lines(text)) {
        Line line{.where = file.string() + ":" + std::to_string(++number)};
        for (const std::string& word : Words(written)) {
            line.text += (line.text.empty() ? "" : " ") + word;
            if (const size_t equals = word.find('='); equals != std::string::npos)
                line.settings.emplace_back(word.substr(0, equals), word.substr(equals + 1));
            else
                line.words.push_back(word);
        }
        if (line.text.empty()) continue;
        if (written[0] != ' ')
            blocks.push_back({line, {}});
        else if (blocks.empty())
            line.Fail("belongs to nothing");
        else
            blocks.back().body.push_back(line);
    }
    return blocks;
}

std::string Record::Quoted(std::string_view text) {
    std::string quoted = "\"";
    for (const char letter : text) {
        if (letter == '"' || letter == '\\') quoted += '\\';
        quoted += letter;
    }
    return quoted + '"';
}

Record& Record::Json(std::string_view key, std::string_view json) {
    members += (members.empty() ? "" : ", ") + Quoted(key) + ": " + std::string(json);
    return *this;
}

Record& Record::Number(std::string_view key, double value) {
    char text[32];
    std::snprintf(text, sizeof text, "%g", value);
    return Json(key, text);
}

Record& Record::Texts(std::string_view key, const std::vector<std::string>& values) {
    std::string json;
    for (const std::string& value : values) json += (json.empty() ? "" : ", ") + Quoted(value);
    return Json(key, "[" + json + "]");
}

Record& Record::List(std::string_view key, const std::vector<Record>& items) {
    std::string json;
    for (const Record& item : items) json += (json.empty() ? "\n" : ",\n") + item.Written();
    return Json(key, "[" + json + "]");
}

} // namespace pack::story
