#pragma once
#include "work.h"

#include <array>
#include <unordered_map>

namespace pack {

// Japanese and Chinese have no blanks. A line should end between two phrases there, and the texts themselves tell the
// game where each begins. Models of the npm package "budoux" know that: numbers for the letters on either side. They
// lie beside the icon set. What they tear all the same stands in whole_words.txt of the language.
class Phrases {
public:
    Phrases(const fs::path& content, const std::string& language, const fs::path& icons);

    // The text with engine::PhraseStart before each phrase but the first; before a single one, too.
    std::string Mark(const std::string& text) const;

private:
    // What one to three letters speak for, by where they stand. Above half of all that is said in it, a phrase begins.
    struct Model {
        std::array<std::unordered_map<uint64_t, int>, 13> weights;
        int all = 0;
        explicit Model(const fs::path& file);
        bool Parts(std::u32string_view letters, size_t at) const;
    };
    std::vector<Model> models; // all must agree. None for texts with blanks
    std::vector<std::u32string> wholeWords;
};

} // namespace pack
