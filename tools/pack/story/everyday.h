#pragma once
#include "names.h"

namespace pack::story {

// Collects what people do and say between the scenes: for each of them the default idles, and what they answer to a
// tap.
class Everyday {
public:
    // `beginnings`: what `from=` may name, a chapter or a quest, and the quest that is complete by then.
    Everyday(Names& names, const std::map<std::string, std::string>& beginnings)
        : names(names), beginnings(beginnings) {}
    void AddIdle(const Block& block);
    void AddLines(const Block& block);
    void Write(std::map<std::string, std::string>& files) const;

private:
    std::vector<Record> Conditions(const Line& line) const;

    Names& names;
    const std::map<std::string, std::string>& beginnings;
    std::map<std::string, std::vector<Record>> stages; // by their scenario's path
};

} // namespace pack::story
