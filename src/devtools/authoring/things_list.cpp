/*
 * Finds and replaces single words in the text of a room's list. Find() locates a line by id and
 * layout, Word() cuts a word out of it by position, and the getters and setters build on both.
 * What isn't found is an empty Line, which passes through Word() and Said() as empty, so callers
 * can test the last result alone. A Line is an offset into the text and must not be used after a
 * replacement.
 */
#include "devtools/authoring/things_list.h"

#include "engine/text/number.h"

#include <cmath>

constexpr std::string_view BlanksOfList = " \t\r", BeforeLayer = "before=";
enum WordOfPlace { NameWord, LayoutWord, PlaceWord, SizeWord, PoseWord, HolderWord, OptionWord };

ThingsList::Line ThingsList::Word(const Line& line, size_t index) const {
    const std::string_view said(text.data() + line.start, line.length);
    for (size_t from = 0, end;; from = end) {
        from = said.find_first_not_of(BlanksOfList, from);
        if (from == said.npos) return {};
        end = std::min(said.find_first_of(BlanksOfList, from), said.size());
        if (index-- == 0) return {line.start + from, end - from};
    }
}

ThingsList::Line ThingsList::Find(const std::string& id, int layout) const {
    constexpr std::string_view debris = "debris_";
    int number = 0;
    const bool isDebris = id.starts_with(debris) && engine::ParseNumber(id.substr(debris.size()), number);
    std::string part;
    for (size_t start = 0, end; start < text.size(); start = end + 1) {
        end = std::min(text.find('\n', start), text.size());
        // The search for '#' may run into later lines, hence the bound.
        const Line line{start, std::min(text.find('#', start), end) - start};
        const std::string name = Said(Word(line, NameWord));
        if (name.starts_with('[')) part = name;
        if (Said(Word(line, LayoutWord)) != std::to_string(layout)) continue;
        // Debris is counted, not matched by name: "debris_2" is the second line of that layout
        // below [debris].
        if (isDebris ? part == "[debris]" && --number == 0 : part == "[things]" && name == id) return line;
    }
    return {};
}

std::optional<engine::Vector2> ThingsList::Place(const std::string& id, int layout) const {
    float place[2];
    if (engine::ParseNumbers(Said(Word(Find(id, layout), PlaceWord)), place) != 2) return {};
    return engine::Vector2{place[0], place[1]};
}

bool ThingsList::SetPlace(const std::string& id, int layout, engine::Vector2 place) {
    const Line numbers = Word(Find(id, layout), PlaceWord);
    if (!numbers) return false;
    text.replace(numbers.start, numbers.length,
                 std::to_string(std::lround(place.x)) + "," + std::to_string(std::lround(place.y)));
    return true;
}

ThingsList::Line ThingsList::Before(const Line& line) const {
    // In "teapot 1 640,412 62 stands table flip" the search begins at "flip". Past the last word
    // Word() is empty, which ends it.
    for (size_t i = OptionWord;; ++i)
        if (const Line word = Word(line, i); !word || Said(word).starts_with(BeforeLayer)) return word;
}

std::string ThingsList::Layer(const std::string& id, int layout) const {
    const Line line = Find(id, layout), before = Before(line);
    return before ? Said(before).substr(BeforeLayer.size()) : Said(Word(line, HolderWord));
}

bool ThingsList::SetLayer(const std::string& id, int layout, const std::string& layer) {
    const Line line = Find(id, layout), holder = Word(line, HolderWord), before = Before(line);
    if (!holder) return false;
    // The holder is the layer by default, so choosing it needs no option and removes an old one.
    const std::string option = layer == Said(holder) ? "" : " " + std::string(BeforeLayer) + layer;
    // The blank before the old option goes with it, as the new one brings its own.
    if (before)
        text.replace(before.start - 1, before.length + 1, option);
    else
        text.insert(holder.start + holder.length, option);
    return true;
}
