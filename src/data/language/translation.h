#pragma once
#include "data/language/language_code.h"

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

// Says in one language what stands on the screen in another: for texts that code has put together, with names and
// numbers in them, and that nobody else reads again when the player changes the language.
class Translation {
public:
    Translation(LanguageCode from, LanguageCode to);
    // Empty for what isn't a text of the first language, or is said alike in both.
    std::string Of(const std::string& shown) const;

private:
    struct Pattern {
        std::vector<std::string> pieces;  // what stands round the placeholders
        std::vector<size_t> placeholders; // the number of each
        std::string said;
        std::string sheet;      // its values are said as there: the Russian Tuesday of "till" isn't that of "on"
        bool ofNumbers = false; // and of nothing else
    };
    void Add(const std::string& sheet, const std::string& text, std::string said);
    static std::vector<std::string> Values(std::string_view shown, const Pattern& pattern); // none: it doesn't fit

    // Each twice, once behind the name of its sheet.
    std::map<std::string, std::string, std::less<>> whole;
    std::vector<Pattern> patterns;             // the longest first
    std::pair<std::string, std::string> marks; // between thousands, in both
    std::set<std::string, std::less<>> ours;
};
