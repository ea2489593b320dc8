#pragma once
#include "names.h"

namespace pack::story {

// Collects what people do and say between the scenes: for each of them the default idles, and what they answer to a
// tap.
class Everyday {
public:
    // `chapterBegins`: the quest after which each chapter has begun.
    Everyday(Names& names, const std::map<std::string, std::string>& chapterBegins)
        : names(names), chapterBegins(chapterBegins) {}
    void AddIdle(const Block& block);
    void AddLines(const Block& block);
    void Write(std::map<std::string, std::string>& files) const;

private:
    std::vector<Record> Conditions(const Line& line) const;

    Names& names;
    const std::map<std::string, std::string>& chapterBegins;
    std::map<std::string, std::vector<Record>> stages; // by their scenario's path
};

} // namespace pack::story
