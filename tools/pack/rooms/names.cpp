/*
 * Compares what things are called in the languages of a room, and rewrites the room's own lines in
 * the sheets of names. CheckNames asks SharedName about each thing and whatever else is in the
 * room, and Holds decides whether one name is contained in another. NameThings works on the text
 * of each sheet line by line instead of parsing it, so that the other lines keep their order and
 * wording; ReadNameLine picks out those that matter.
 */
#include "names.h"

#include "../languages.h"
#include "engine/text/unicode.h"

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <utility>

namespace pack {

// Things that nobody takes for each other, though one's name is part of the other's somewhere.
static const std::vector<std::set<std::string>> onlySoundAlike = {
    {"mouse", "bat"},
    {"mouse", "mousetrap"},
    {"broom", "whisk"},
    {"ring", "doughnut"},
    {"grapes", "wine-glass"},
    {"wheel", "roller-skate"},
    {"fish", "starfish"},
    {"red-apple", "pineapple"},
    {"game-die", "locked"},         // "dado" and "candado"
    {"garlic", "folding-hand-fan"}, // "aglio" and "ventaglio"
};

// "Shoe" in "Ballet shoe" and "Schuh" in "Rollschuh", but no "Ost" in "Kost".
static bool Holds(const std::string& name, const std::string& part) {
    constexpr size_t LeastInCompound = 4; // letters
    // Goes on after a hit that doesn't count, since a later one may. At the start of a word the
    // part must fill that word: "ring" is in "key ring" but not in "ringtone". Within a word it
    // must reach the end of the whole name and be long enough, counted in characters rather than
    // bytes.
    for (size_t at = name.find(part); at != name.npos; at = name.find(part, at + 1)) {
        const size_t end = at + part.size();
        const bool begins = at == 0 || name[at - 1] == ' ', ends = end == name.size();
        if (begins ? ends || name[end] == ' ' : ends && engine::CountCharacters(part) >= LeastInCompound) return true;
    }
    return false;
}

// Works in one direction only: it asks whether a name of the other holds that of the thing. The
// thing has one name in a language, while the other may have several, and one that fits is enough.
std::string SharedName(const RoomSource& source, const std::string& thing, const std::string& other) {
    if (std::ranges::any_of(onlySoundAlike, [&](auto& set) { return set.contains(thing) && set.contains(other); }))
        return "";
    for (const auto& [language, names] : source.named) {
        const auto asked = names.find(thing);
        const auto& called = source.called.at(language);
        const auto others = called.find(other);
        // A language that lacks either name can't show a clash, and is passed over.
        if (asked == names.end() || others == called.end()) continue;
        for (const std::string& name : others->second)
            if (Holds(engine::ToLower(name), engine::ToLower(asked->second))) return asked->second + " in " + language;
    }
    return "";
}

void CheckNames(const RoomSource& source) {
    std::map<std::string, std::string> things; // and where the list has them first
    // Emplace keeps the first place of a thing, so complaints point there and come once for a
    // thing, not once for each layout.
    for (const Place& place : source.places)
        if (place.role == Place::Role::Thing) things.emplace(place.name, place.where);
    const auto english = source.named.find("EN");
    if (english == source.named.end())
        return Complain(source.bundle, "its things have no names: there is no sheet HiddenObject");
    for (const auto& [thing, where] : things) // which is also what languages say that haven't got one yet
        if (!english->second.contains(thing))
            Complain(where, thing + " has no name: EN lacks " + source.TextKey(thing));
    std::set<std::string> there;
    // Places of all roles are taken, as clutter and debris can be tapped by mistake, too. Two
    // things are compared both ways, because each is asked for.
    for (const Place& place : source.places) there.insert(place.name);
    for (const auto& [thing, where] : things)
        for (const std::string& other : there)
            if (const std::string name = SharedName(source, thing, other); other != thing && !name.empty())
                Complain(where,
                         "who is asked for " + thing + " could rightly tap " + other + ": both are called " + name);
}

// A line like `        "Hidden_object.3_item_teapot": "Teapot",`.
struct NameLine {
    // The name keeps its quotes, so that it can be written back as it was, with whatever is
    // escaped inside.
    std::string room, thing, name; // "3", "teapot", "\"Teapot\""
};

static std::optional<NameLine> ReadNameLine(const std::string& line) {
    constexpr std::string_view start = "\"Hidden_object.", middle = "_item_", end = "\": ";
    // Each search starts where the one before ended. If one finds nothing, the next starts beyond
    // the end and finds nothing either, so looking at the last two is enough.
    const size_t from = line.find(start), item = line.find(middle, from), colon = line.find(end, item);
    if (from != line.find_first_not_of(' ') || item == line.npos || colon == line.npos) return {};
    const size_t room = from + start.size(), thing = item + middle.size(), name = colon + end.size();
    // The name ends at the last quote of the line, which leaves out a comma behind it.
    return NameLine{line.substr(room, item - room), line.substr(thing, colon - thing),
                    line.substr(name, line.rfind('"') + 1 - name)};
}

// "oil-lamp" is an "Oil lamp".
static std::string AsWords(std::string thing) {
    std::ranges::replace(thing, '-', ' ');
    thing[0] = char(std::toupper(thing[0]));
    return thing;
}

// Takes the room's lines out, then puts a new block of them in at the same spot, in the order of
// the set. Things that aren't in the set lose their lines that way.
static void NameThingsIn(const std::string& language, const RoomSource& source, const std::set<std::string>& things) {
    const fs::path sheet = SheetOf(source.folder.parent_path(), language, "HiddenObject");
    const std::string text = ReadFile(sheet), number = std::to_string(source.number);
    std::map<std::string, std::string> known, own;
    std::vector<std::string> lines;
    size_t place = 0; // where the room's names stand, or else the last ones
    bool isPlaced = false;
    for (const std::string_view each : Lines(text)) {
        const std::string line(each);
        const auto entry = ReadNameLine(line);
        // Empty names aren't remembered, so a thing that still lacks one can get it from another
        // room.
        if (entry && entry->name != "\"\"") (entry->room == number ? own : known).emplace(entry->thing, entry->name);
        if (entry && entry->room == number) {
            // The index counts only the lines that are kept, so it stays right after the room's
            // own have been dropped. Until the first of those turns up, the spot moves along
            // behind the last name of any room.
            if (!std::exchange(isPlaced, true)) place = lines.size();
            continue;
        }
        lines.push_back(line);
        if (entry && !isPlaced) place = lines.size();
    }
    std::vector<std::string> names;
    std::string missing;
    for (const std::string& thing : things) {
        const std::string start = "        \"" + source.TextKey(thing) + "\": ";
        // The room's own name goes first, so what was changed by hand isn't replaced by that of
        // another room.
        if (const auto name = own.find(thing); name != own.end())
            names.push_back(start + name->second + ",");
        else if (const auto other = known.find(thing); other != known.end())
            names.push_back(start + other->second + ",");
        else if (source.named.at(language).contains(thing))
            continue;
        else if (language == "EN")
            names.push_back(start + "\"" + AsWords(thing) + "\",");
        else {
            names.push_back(start + "\"\",");
            missing += " " + thing;
        }
    }
    lines.insert(lines.begin() + std::ptrdiff_t(place), names.begin(), names.end());
    std::string changed;
    for (size_t i = 0; i < lines.size(); ++i) {
        // Only the last one has no comma behind it.
        const bool isLast = i + 1 < lines.size() && lines[i + 1].find_first_not_of(" \t") == lines[i + 1].find('}');
        // The block may have been put behind the former last entry, or the last one may have gone,
        // so the commas of all name lines are set anew.
        if (ReadNameLine(lines[i])) lines[i] = lines[i].substr(0, lines[i].rfind('"') + 1) + (isLast ? "" : ",");
        changed += lines[i] + "\n";
    }
    if (!text.ends_with('\n')) changed.pop_back();
    // A sheet without changes isn't written at all.
    if (changed != text) WriteFile(sheet, changed);
    if (!missing.empty()) std::printf("%s: to be named:%s\n", language.c_str(), missing.c_str());
}

void NameThings(const RoomSource& source, const std::set<std::string>& things) {
    for (const auto& [language, names] : source.named) NameThingsIn(language, source, things);
}

} // namespace pack
