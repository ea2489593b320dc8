#pragma once
#include "../work.h"

#include <map>

namespace pack::story {

// One line of a script.
struct Line {
    std::string where, text;
    std::vector<std::string> words;                            // without the settings
    std::vector<std::pair<std::string, std::string>> settings; // the words like key=value, in their order

    std::string Word(size_t index) const { return index < words.size() ? words[index] : std::string(); }
    std::string Setting(std::string_view key, std::string otherwise = {}) const;
    void Fail(const std::string& what) const { Complain(where, what); }
    // Complains about any other setting.
    void Allow(std::initializer_list<std::string_view> keys) const;
};

// A line at the left edge, and those that are indented below it.
struct Block {
    Line head;
    std::vector<Line> body;
};
std::vector<Block> ReadScript(const fs::path& file);

// A JSON object that is written member by member.
class Record {
public:
    Record() = default;
    explicit Record(std::string_view itsClass) { Text("class", itsClass); }
    Record& Text(std::string_view key, std::string_view value) { return Json(key, Quoted(value)); }
    Record& Number(std::string_view key, double value);
    Record& Flag(std::string_view key, bool value = true) { return Json(key, value ? "true" : "false"); }
    Record& Texts(std::string_view key, const std::vector<std::string>& values);
    Record& List(std::string_view key, const std::vector<Record>& items);
    Record& Json(std::string_view key, std::string_view json);
    std::string Written() const { return "{" + members + "}"; }

private:
    static std::string Quoted(std::string_view text);
    std::string members;
};

} // namespace pack::story
