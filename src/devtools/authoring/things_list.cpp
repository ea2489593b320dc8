#include "devtools/authoring/things_list.h"

#include "engine/text/number.h"

#include <cmath>

ThingsList::Numbers ThingsList::Find(const std::string& id, int layout) const {
    constexpr std::string_view debris = "debris_", blanks = " \t\r";
    int number = 0;
    const bool isDebris = id.starts_with(debris) && engine::ParseNumber(id.substr(debris.size()), number);
    std::string_view part;
    for (size_t start = 0, end; start < text.size(); start = end + 1) {
        end = std::min(text.find('\n', start), text.size());
        std::string_view line(text.data() + start, end - start);
        line = line.substr(0, line.find('#'));
        std::string_view words[3];
        size_t at = 0;
        for (std::string_view& word : words) {
            const size_t from = std::min(line.find_first_not_of(blanks, at), line.size());
            at = std::min(line.find_first_of(blanks, from), line.size());
            word = line.substr(from, at - from);
        }
        if (words[0].starts_with('[')) part = words[0];
        if (words[1] != std::to_string(layout)) continue;
        if (isDebris ? part == "[debris]" && --number == 0 : part == "[things]" && words[0] == id)
            return {size_t(words[2].data() - text.data()), words[2].size()};
    }
    return {};
}

std::optional<engine::Vector2> ThingsList::Place(const std::string& id, int layout) const {
    const Numbers found = Find(id, layout);
    float place[2];
    if (engine::ParseNumbers(text.substr(found.start, found.length), place) != 2) return {};
    return engine::Vector2{place[0], place[1]};
}

bool ThingsList::SetPlace(const std::string& id, int layout, engine::Vector2 place) {
    const Numbers found = Find(id, layout);
    if (!found.length) return false;
    text.replace(found.start, found.length,
                 std::to_string(std::lround(place.x)) + "," + std::to_string(std::lround(place.y)));
    return true;
}
