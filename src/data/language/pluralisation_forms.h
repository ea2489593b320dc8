#pragma once
#include "engine/text/regex.h"

#include <string>
#include <vector>

// Which form of a text a number asks for. Each language brings its own rules: regular expressions that are tried in
// order on the number's digits.
class PluralisationForms {
public:
    PluralisationForms() = default;
    // Expressions separated by semicolons. A broken one is reported and never fits.
    explicit PluralisationForms(std::string_view rules);
    size_t FormOf(std::string_view number) const;
    // "coins" and "5" give "coins.pf1".
    std::string GetPluralizedKey(std::string_view key, std::string_view number) const;

private:
    std::vector<engine::Regex> regexs;
};
