/*
 * Turns a room's text into lists of things and the stretches where they may be put. Read goes line
 * by line: a heading in brackets picks the list for the lines below it, a # line becomes the story
 * of the things that follow, and what stands outside the three lists of things is read as a
 * stretch. A line of the wrong shape is complained of and left out while reading goes on. Belongs
 * and Suits then match one thing with one stretch.
 */
#include "spots.h"

#include <algorithm>
#include <cctype>
#include <optional>

namespace pack {
namespace {

// "212-506", or one number for both ends.
std::array<float, 2> Span(const std::string& text, const std::string& where) {
    // Without a dash there is one part, which is both front and back: "300" gives {300, 300}.
    const std::vector<std::string> ends = Split(text, '-');
    return {float(Number(ends.front(), where)), float(Number(ends.back(), where))};
}

std::optional<Spots::Thing> ReadThing(const std::vector<std::string>& words, const std::string& story,
                                      const std::string& where) {
    if (words.size() < 3) {
        Complain(where, "should read: name size pose[=degrees] ... [dyed] [hue=degrees]");
        return {};
    }
    Spots::Thing thing{.name = words[0], .story = story, .size = float(Number(words[1], where))};
    for (size_t i = 2; i < words.size(); ++i) {
        const std::vector<std::string> halves = Split(words[i], '=');
        // A pose without degrees isn't turned: "stands=45 lies" gives stands 45 and lies 0.
        const float value = halves.size() == 2 ? float(Number(halves[1], where)) : 0;
        if (halves[0] == "hue")
            thing.hue = int(value);
        else if (halves[0] == "dyed")
            thing.isDyed = true;
        else
            thing.poses[halves[0]] = value;
    }
    // emplace leaves an angle alone that the line gave for dangles itself; otherwise "hangs=10"
    // means dangles at 10 too.
    if (thing.poses.contains("hangs")) thing.poses.emplace("dangles", thing.poses["hangs"]);
    return thing;
}

std::optional<Spots::Stretch> ReadStretch(const std::vector<std::string>& words, const std::string& where) {
    const std::vector<std::string> place = Split(words[0], ',');
    if (place.size() != 2) {
        Complain(where, "should read: x-x,y-y [headroom] [pose] [layer] [before=layer] [dim=percent] [tilt=degrees] "
                        "[for=thing,...]");
        return {};
    }
    Spots::Stretch stretch{.x = Span(place[0], where), .y = Span(place[1], where)};
    size_t next = 1;
    // Headroom, pose and layer are told apart by their order, and the first word with = ends them.
    // Headroom may be left out, since it is known by its first digit, but a layer needs a pose
    // before it.
    const auto isNext = [&] { return next < words.size() && words[next].find('=') == std::string::npos; };
    if (isNext() && std::isdigit(words[next][0])) stretch.headroom = float(Number(words[next++], where));
    if (isNext()) stretch.pose = words[next++];
    if (isNext()) stretch.layer = words[next++];
    for (size_t i = next; i < words.size(); ++i)
        if (words[i].starts_with("tilt="))
            stretch.tilt = float(Number(words[i].substr(5), where));
        else if (words[i].starts_with("for="))
            stretch.only = Split(words[i].substr(4), ',');
        else
            stretch.more.push_back(words[i]);
    return stretch;
}

} // namespace

bool Spots::Stretch::Belongs(const Thing& thing) const {
    return thing.poses.contains(pose) && (only.empty() || std::ranges::count(only, thing.name) > 0);
}

bool Spots::Stretch::Suits(const Thing& thing) const {
    constexpr float High = 150, Small = 80; // small things don't belong where there is so much room
    // At a headroom of 84 a thing of 94 still fits, as 84 * 1.12 is 94.08. From a headroom of 150
    // on, a thing of 80 or less is refused.
    return Belongs(thing) && IsHighEnough(thing) && (headroom < High || thing.size > Small);
}

Spots Spots::Read(const fs::path& file) {
    Spots spots;
    std::string part, story;
    int number = 0;
    const std::string text = ReadFile(file);
    if (text.empty()) Complain(file.string(), "is missing");
    for (const std::string_view line : Lines(text)) {
        const std::string where = file.string() + ":" + std::to_string(++number);
        const std::vector<std::string> words = Words(line);
        // Taken from the raw line, # included, and before lines without words are skipped.
        if (line.starts_with('#')) story = line;
        if (words.empty()) continue;
        if (words[0][0] == '[') {
            part = words[0];
            // So that a story doesn't carry over to the things of the next part.
            story = "";
        } else if (words[0] == "first") {
            spots.first.assign(words.begin() + 1, words.end());
        } else if (part == "[things]" || part == "[debris]" || part == "[clutter]") {
            if (auto thing = ReadThing(words, story, where))
                (part == "[things]"   ? spots.things
                 : part == "[debris]" ? spots.debris
                                      : spots.clutter)
                    .push_back(std::move(*thing));
        } else if (auto stretch = ReadStretch(words, where)) {
            spots.stretches.push_back(std::move(*stretch));
        }
    }
    return spots;
}

} // namespace pack
