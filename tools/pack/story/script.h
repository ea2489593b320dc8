#pragma once
#include "../record.h"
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

} // namespace pack::story
