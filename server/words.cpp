#include "server/words.h"

#include "server/calls.h"
#include "server/content.h"

#include <algorithm>

#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

namespace server {

// Each line of a list is an expression for a whole word.
static std::string Listed() {
    std::string words;
    for (const char* list : {"BadWords/EN.txt", "BadWords/DE.txt"})
        for (std::string_view rest = Content(list); !rest.empty();) {
            const size_t end = std::min(rest.find('\n'), rest.size());
            if (const std::string_view line = rest.substr(0, end); !line.empty() && line[0] != '#')
                words.append(words.empty() ? "" : "|").append(line);
            rest.remove_prefix(std::min(end + 1, rest.size()));
        }
    return "(?<!\\w)(" + words + ")s?(?!\\w)";
}

bool HasBadWord(std::string_view text) {
    static const pcre2_code* const words = [] {
        const std::string pattern = Listed();
        int error = 0;
        size_t place = 0;
        return pcre2_compile(reinterpret_cast<PCRE2_SPTR>(pattern.data()), pattern.size(),
                             PCRE2_UTF | PCRE2_UCP | PCRE2_MATCH_INVALID_UTF | PCRE2_CASELESS, &error, &place, nullptr);
    }();
    // Signs that look like letters are read as such.
    constexpr std::string_view signs = "@4^8369#1|02$57+", letters = "aaabegghiiorsstt";
    std::string read(text);
    for (char& c : read)
        if (const size_t sign = signs.find(c); sign != signs.npos) c = letters[sign];
    pcre2_match_data* const match = pcre2_match_data_create(1, nullptr);
    const int found =
        pcre2_match(words, reinterpret_cast<PCRE2_SPTR>(read.data()), read.size(), 0, 0, match, nullptr);
    pcre2_match_data_free(match);
    return found >= 0;
}

std::string ShownName(std::string_view typed) {
    std::string name = OneLine(typed, 20);
    return HasBadWord(name) ? "?" : name;
}

} // namespace server
