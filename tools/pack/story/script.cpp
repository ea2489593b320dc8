/*
 * Reads a script into blocks. A line at the left edge opens a block, and the indented lines after
 * it go into its body.
 */
#include "script.h"

#include <algorithm>

namespace pack::story {

// If a key is given twice, its first value counts.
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
    for (const auto& [where, words, isIndented] : ReadLines(file)) {
        Line line{.where = where};
        for (const std::string& word : words) {
            line.text += (line.text.empty() ? "" : " ") + word;
            // The cut is made at the first equals sign, so a=b=c gives the key a and the value
            // b=c.
            if (const size_t equals = word.find('='); equals != std::string::npos)
                line.settings.emplace_back(word.substr(0, equals), word.substr(equals + 1));
            else
                line.words.push_back(word);
        }
        // An indented line before any head has no block to join, so it is complained about and
        // dropped.
        if (!isIndented)
            blocks.push_back({line, {}});
        else if (blocks.empty())
            line.Fail("belongs to nothing");
        else
            blocks.back().body.push_back(line);
    }
    return blocks;
}

} // namespace pack::story
