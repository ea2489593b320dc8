#pragma once
#include <string>
#include <string_view>
#include <vector>

// Finds texts by what people type, in every language: accents, capitals, endings, apostrophes and slips of the
// finger don't get in the way, and Chinese and Japanese need no blanks.
namespace server {

struct Findable {
    std::string title, keywords; // these with commas between them
};
// Those that hold all that was typed as it stands, in their order. Else those whose search words stand in it, with
// whatever ending, the best first. What stands in many texts counts less, and the words in `little` hardly.
std::vector<size_t> Search(const std::vector<Findable>& texts, std::string_view typed, std::string_view little = {});
// Small letters without accents: "Élan" is "elan".
std::string Plain(std::string_view text);
// The text that shares most with a letter; -1 if there is none that is worth a reply.
int FindBest(const std::vector<Findable>& texts, std::string_view letter, std::string_view little);

} // namespace server
