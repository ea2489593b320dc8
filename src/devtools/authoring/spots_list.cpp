/*
 * Edits the list of stretches directly in its text, so that the other lines stay as they were.
 * Stretches() parses the section below the heading and notes the offset of each stretch it
 * returns; Move and Remove use that offset to find the line again. An edit can shift the offsets
 * behind it, so the stretches must be fetched anew afterwards.
 */
#include "devtools/authoring/spots_list.h"

#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/text/pieces.h"

#include <cmath>

constexpr std::string_view SpotsHeading = "[spots]\n";

// "212-506,286-292"
static std::string PlaceOfStretch(engine::Vector2 from, engine::Vector2 to) {
    // Ends that round to the same number are written once: 286.2 and 286.4 give "286".
    const auto ends = [](float a, float b) {
        const std::string first = std::to_string(std::lround(a)), last = std::to_string(std::lround(b));
        return first == last ? first : first + "-" + last;
    };
    return ends(from.x, to.x) + "," + ends(from.y, to.y);
}

static bool ReadEnds(std::string_view text, float& from, float& to) {
    const std::string_view first = engine::TakeUntil(text, '-');
    // Without a dash nothing is left after the first number, which then serves as both ends.
    return engine::ParseNumber(first, from) && engine::ParseNumber(text.empty() ? first : text, to);
}

std::vector<SpotsList::Stretch> SpotsList::Stretches() const {
    std::vector<Stretch> all;
    size_t at = text.find(SpotsHeading);
    if (at == text.npos) return all;
    at += SpotsHeading.size();
    for (std::string_view rest = std::string_view(text).substr(at); !rest.empty() && rest[0] != '[';) {
        // `rest` is a tail of the text, so the difference in size is the line's offset.
        Stretch stretch{.line = text.size() - rest.size()};
        std::string_view line = engine::TakeUntil(rest, '\n'), words = engine::TakeUntil(line, '#');
        const std::string_view place = engine::TakeUntil(words, ' ');
        std::string_view y = place;
        const std::string_view x = engine::TakeUntil(y, ',');
        if (!ReadEnds(x, stretch.from.x, stretch.to.x) || !ReadEnds(y, stretch.from.y, stretch.to.y)) continue;
        // Blanks at both ends let a pose match as a whole word, even the last one.
        const std::string said = " " + std::string(words) + " ";
        words.remove_prefix(std::min(words.find_first_not_of(' '), words.size()));
        engine::ParseNumber(engine::TakeUntil(words, ' '), stretch.headroom);
        const auto has = [&](const char* pose) { return said.find(pose) != said.npos; };
        if (has(" clings ") || has(" lies ")) continue;
        stretch.hangs = has(" hangs ") || has(" dangles ");
        all.push_back(stretch);
    }
    return all;
}

bool SpotsList::Add(const Stretch& stretch) {
    const size_t at = text.find(SpotsHeading);
    if (at == text.npos) return false;
    std::string line = PlaceOfStretch(stretch.from, stretch.to);
    if (stretch.headroom > 0)
        line += engine::Format(" {0} {1}", std::lround(stretch.headroom), stretch.hangs ? "hangs" : "stands");
    text.insert(at + SpotsHeading.size(), line + "\n");
    return true;
}

void SpotsList::Move(const Stretch& stretch, engine::Vector2 way) {
    // The place is the first word; headroom, pose and comment behind it stay.
    const size_t end = std::min(text.find_first_of(" \n", stretch.line), text.size());
    text.replace(stretch.line, end - stretch.line, PlaceOfStretch(stretch.from + way, stretch.to + way));
}

void SpotsList::Remove(const Stretch& stretch) {
    // On a last line without a line break this erases up to the end of the text.
    text.erase(stretch.line, std::min(text.find('\n', stretch.line), text.size() - 1) + 1 - stretch.line);
}
