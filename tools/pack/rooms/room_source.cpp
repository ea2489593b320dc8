/*
 * Turns the folder an artist keeps for a room into a RoomSource, complaining of what it can't use.
 * Read drives it: the drawing gives the layers, things.txt is then read against those layers, and
 * the sheets of names, the drawings and the look-alikes add to the same room. Later steps look up
 * what earlier ones stored, so their order matters. The methods after Read answer questions about
 * a finished room, such as how many look-alikes a layout gets. ListsOfRooms takes a shorter way:
 * it scans the lists of all rooms without building any of them.
 */
#include "room_source.h"

#include "../json.h"
#include "../languages.h"
#include "../picture.h"
#include "fairness.h"
#include "names.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <pugixml.hpp>
#include <sstream>

namespace pack {
namespace {

// Looked up by the class attribute of a layer's element. An element without that attribute gives
// "", and so is Plain.
const std::map<std::string, Layer::Kind> kinds = {{"", Layer::Kind::Plain},      {"solid", Layer::Kind::Solid},
                                                  {"shut", Layer::Kind::Shut},   {"open", Layer::Kind::Open},
                                                  {"light", Layer::Kind::Light}, {"glow", Layer::Kind::Glow}};
const std::map<std::string, Place::Role> roles = {
    {"[things]", Place::Role::Thing}, {"[debris]", Place::Role::Debris}, {"[clutter]", Place::Role::Clutter}};
const std::map<std::string, Place::Pose> poses = {{"stands", Place::Pose::Stands}, {"swims", Place::Pose::Swims},
                                                  {"hangs", Place::Pose::Hangs},   {"dangles", Place::Pose::Dangles},
                                                  {"lies", Place::Pose::Lies},     {"clings", Place::Pose::Clings}};

std::string Text(const pugi::xml_node& node) {
    std::ostringstream text;
    node.print(text, "", pugi::format_raw);
    return text.str();
}

void ReadLayers(const std::string& svg, const std::string& where, RoomSource& room) {
    pugi::xml_document document;
    // Without a drawing there are no layers, so ReadPlace will then refuse every place of this
    // room as well.
    if (const auto result = document.load_string(svg.c_str()); !result) return Complain(where, result.description());
    const pugi::xml_node root = document.child("svg");
    if (root.attribute("width").as_int() != RoomWidth || root.attribute("height").as_int() != RoomHeight)
        Complain(where, "a room is " + std::to_string(RoomWidth) + " x " + std::to_string(RoomHeight) + " units");
    // Each layer becomes a complete SVG of its own: this opening tag, all defs of the drawing,
    // then the one node. Without the defs, a gradient or clip path that the layer refers to by its
    // id would be missing.
    std::string head = R"(<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width=")" +
                       std::to_string(RoomWidth) + "\" height=\"" + std::to_string(RoomHeight) + "\">";
    for (const pugi::xml_node& defs : root.children("defs")) head += Text(defs);
    for (const pugi::xml_node& node : root.children()) {
        if (std::string_view(node.name()) == "defs") continue;
        const std::string name = node.attribute("id").value();
        if (const auto kind = kinds.find(node.attribute("class").value()); kind != kinds.end())
            room.layers.push_back({name, head + Text(node) + "</svg>", kind->second});
        else
            Complain(where, "the layer '" + name + "' has a class that no layer can have");
    }
    // Takes groups at any depth, not just the layers themselves.
    for (const pugi::xpath_node& group : root.select_nodes("//g[@id]"))
        room.drawn.insert(group.node().attribute("id").value());

    // Answers false for any index outside the layers. That covers i - 1 at i = 0 too, where the
    // unsigned value wraps round to the largest one.
    const auto is = [&](size_t i, Layer::Kind kind) { return i < room.layers.size() && room.layers[i].kind == kind; };
    // Compares each layer with the one before it and goes one step past the end, so that a 'shut'
    // layer in last place is noticed too. Both sides must agree: either a 'shut' is followed by an
    // 'open', or there is neither.
    for (size_t i = 0; i <= room.layers.size(); ++i)
        if (is(i - 1, Layer::Kind::Shut) != is(i, Layer::Kind::Open))
            Complain(where, "a layer of the class 'shut' is followed by one of the class 'open', and no other is");
}

// "bunting sways 640,52", "  eye peeks 650,350" or "steam 612,300 150"
void ReadMove(std::vector<std::string> words, Move move, const fs::path& folder, RoomSource& room) {
    // A first word that names a layer is taken as that layer and removed, so what remains has the
    // same form for both: "bunting sways 640,52" becomes "sways 640,52", and "steam 612,300 150"
    // stays as it is. The layers must have been read before.
    const auto layer = std::ranges::find(room.layers, words[0], &Layer::name);
    if (layer != room.layers.end()) {
        move.layer = size_t(layer - room.layers.begin());
        words.erase(words.begin());
    }
    // If one word or none is left, place can't have two parts, so the check below refuses the line
    // before words[0] is used.
    const std::vector<std::string> place = words.size() > 1 ? Split(words[1], ',') : words;
    if (words.size() > 3 || place.size() != 2)
        return Complain(move.where, "should read: layer movement x,y [purrs], or: effect x,y [size]");
    move.how = words[0];
    move.x = float(Number(place[0], move.where));
    move.y = float(Number(place[1], move.where));
    if (words.size() == 3 && words[2] == "purrs")
        move.purrs = true;
    else if (words.size() == 3)
        move.size = float(Number(words[2], move.where));
    // Layers move by a .clip and effects play from an .xml, so the name of an effect isn't
    // accepted as the movement of a layer, nor the other way round.
    if (!fs::exists(folder / (move.how + (move.layer ? ".clip" : ".xml"))))
        return Complain(move.where, "there is no layer, movement or effect '" + move.how + "'");
    if (move.layer && layer->kind != Layer::Kind::Plain && layer->kind != Layer::Kind::Solid)
        return Complain(move.where, "light, and what opens, can't move");
    room.moves.push_back(move);
}

// Goes through things.txt line by line. A heading in brackets sets what the following lines are,
// and lines before the first heading count as things. Percentages after "missed" are stored as
// shares by layout: "missed 10 25" appends 0.1 and 0.25. An indented move goes along with an
// earlier one, which the first move of a room can't do.
void ReadLists(const fs::path& file, const fs::path& movesFolder, RoomSource& room) {
    Place::Role role = Place::Role::Thing;
    bool areMoves = false;
    for (const auto& [where, words, isIndented] : ReadLines(file)) {
        if (words[0] == "[moves]")
            areMoves = true;
        else if (roles.contains(words[0])) {
            role = roles.at(words[0]);
            areMoves = false;
        } else if (areMoves)
            ReadMove(words, {.where = where, .goesAlong = isIndented && !room.moves.empty()}, movesFolder, room);
        else if (words.size() == 2 && words[0] == "light" && (words[1] == "left" || words[1] == "right"))
            room.side = words[1] == "left" ? -1 : 1;
        else if (words[0] == "missed")
            for (size_t i = 1; i < words.size(); ++i) room.missed.push_back(float(Number(words[i], where)) / 100);
        else if (const auto place = room.ReadPlace(words, where, role)) {
            room.places.push_back(*place);
            // A place holds its layout from 0, so the count is one more. Clutter has layout 0 and
            // never raises it above 1.
            room.layouts = std::max(room.layouts, place->layout + 1);
        }
    }
}

// Fills two tables from the sheet of each language that has one. called collects the names a thing
// has under the keys of any room, while named takes just the key of this room, which needs
// room.number to be set already.
void ReadNames(const fs::path& content, RoomSource& room) {
    for (const std::string& language : LanguagesIn(content)) {
        const fs::path sheet = SheetOf(content, language, "HiddenObject");
        if (!fs::exists(sheet)) continue;
        auto& named = room.named[language];
        auto& called = room.called[language];
        const Json texts = ReadJson(sheet)["values"];
        for (size_t i = 0; i < texts.keys.size(); ++i) {
            const std::string &key = texts.keys[i], &name = texts.items[i].text;
            // For "Hidden_object.3_item_teapot" the thing is what follows "_item_": "teapot". Keys
            // without that part, and empty names, are left out.
            const size_t item = key.find("_item_");
            if (item == key.npos || name.empty()) continue;
            const std::string thing = key.substr(item + std::string_view("_item_").size());
            called[thing].insert(name);
            if (key == room.TextKey(thing)) named.emplace(thing, name);
        }
    }
}

// Nothing that could pass for a thing of this room, or for its debris.
void ReadLookAlikes(const fs::path& file, RoomSource& room) {
    // Clutter isn't searched for, so a look-alike may resemble it.
    std::set<std::string> things;
    for (const Place& place : room.places)
        if (place.role != Place::Role::Clutter) things.insert(place.name);
    for (const auto& [where, words, isIndented] : ReadLines(file)) {
        if (!things.contains(words[0])) continue;
        std::vector<std::string>& others = room.lookAlikes[words[0]];
        // A candidate is checked against all things and debris of the room, not just the one it is
        // listed for: what passes for the teapot mustn't be mistaken for the jug on the next
        // shelf.
        for (size_t i = 1; i < words.size(); ++i)
            if (std::ranges::none_of(things, [&](const std::string& thing) {
                    return AreAlike(thing, words[i]) || !SharedName(room, thing, words[i]).empty();
                })) {
                others.push_back(words[i]);
                // Just the accepted ones go into the key, so a change to the shared list leaves
                // the key of a room alone if it makes no difference there.
                room.key = Hash({room.key, words[0], words[i]});
            }
    }
}

} // namespace

bool RoomSource::IsRoom(const fs::path& bundleFolder) { return fs::exists(bundleFolder / "room/things.txt"); }

std::optional<Place> RoomSource::ReadPlace(std::vector<std::string> words, const std::string& where,
                                           Place::Role role) const {
    Place place{.where = where, .role = role};
    const auto refuse = [&](const std::string& why) {
        Complain(where, why);
        return std::nullopt;
    };
    // Clutter names no layout, so a "1" is put in its place and the rest can be read alike: "vase
    // 640,412 64 stands table" becomes "vase 1 640,412 64 stands table".
    if (place.role == Place::Role::Clutter) words.insert(words.begin() + 1, "1");
    if (words.size() < 6 || Split(words[2], ',').size() != 2 || !poses.contains(words[4]))
        return refuse("should read: name layout x,y size pose layer [before=layer] [turn=degrees] [hue=degrees] "
                      "[dim=percent] [flip]");
    const auto number = [&](const std::string& text) { return float(Number(text, where)); };
    const float layout = number(words[1]);
    place.name = words[0];
    place.x = number(Split(words[2], ',')[0]);
    place.y = number(Split(words[2], ',')[1]);
    place.size = number(words[3]);
    place.pose = poses.at(words[4]);
    // The list counts layouts from 1 to MostLayouts, while Place counts from 0: "2" is stored as
    // 1.
    if (layout < 1 || layout > MostLayouts) return refuse("there is no layout " + words[1]);
    if (place.size < 1 || place.size > RoomHeight) return refuse("nothing can be " + words[3] + " units large");
    place.layout = int(layout) - 1;
    // Unless "before=" names another layer, a place is drawn right after the layer that holds it.
    std::string before = words[5];
    for (size_t i = 6; i < words.size(); ++i) {
        if (words[i] == "flip")
            place.flip = true;
        else if (words[i].starts_with("before="))
            before = words[i].substr(7);
        else if (words[i].starts_with("turn="))
            place.turn = number(words[i].substr(5));
        else if (words[i].starts_with("dim="))
            place.dim = number(words[i].substr(4)) / 100;
        else if (words[i].starts_with("hue="))
            place.hue = number(words[i].substr(4));
        else
            return refuse("can't read '" + words[i] + "'");
    }
    // Gives layers.size() for a name that no layer has, which the loop below turns into a refusal.
    // So holder and layer are valid indices in every place that is returned.
    const auto find = [&](const std::string& name) {
        return size_t(std::ranges::find(layers, name, &Layer::name) - layers.begin());
    };
    for (const std::string& name : {words[5], before})
        if (find(name) == layers.size()) return refuse("the drawing has no layer '" + name + "'");
    place.holder = find(words[5]);
    place.layer = find(before);
    return place;
}

RoomSource RoomSource::Read(const fs::path& bundleFolder) {
    const fs::path folder = bundleFolder / "room", content = bundleFolder.parent_path();
    RoomSource room{.folder = bundleFolder, .bundle = bundleFolder.filename()};
    // The number is needed early, since TextKey builds the keys for ReadNames from it.
    if (std::sscanf(room.bundle.c_str(), "ho_%4d_", &room.number) != 1)
        Complain(bundleFolder.string(), "a room's bundle is called ho_NUMBER_name");
    const std::string svg = ReadDrawing(folder / "room.svg", content), list = ReadFile(folder / "things.txt");
    ReadLayers(svg, (folder / "room.svg").string(), room);
    ReadLists(folder / "things.txt", content / RoomMoves, room);
    ReadNames(content, room);
    // Needs the places from ReadLists; what it finds decides which of them count as icons.
    room.ReadDrawings();
    for (const auto& [where, words, isIndented] : ReadLines(content / RoomProps / "shows.txt"))
        if (words.size() == 2 && words[1].find_first_not_of("123456789!") == std::string::npos)
            room.knownBy[words[0]] = words[1];
        else
            Complain(where, "should read: name ninths");

    // This starts the key afresh, and each Hash below takes the key so far along with something
    // new. ReadLookAlikes adds to it as well, so it has to come after this line.
    room.key = Hash({svg, list});
    for (const Place& place : room.places)
        if (const auto known = room.knownBy.find(place.name); known != room.knownBy.end() && place.layout == 0)
            room.key = Hash({room.key, known->first, known->second});
    for (const auto& [name, drawing] : room.drawings) room.key = Hash({room.key, name, drawing});
    ReadLookAlikes(content / RoomProps / "look_alikes.txt", room);
    return room;
}

void RoomSource::ReadDrawings() {
    const fs::path content = folder.parent_path();
    // The room's own folder is tried first and the first file found is kept, so a room can replace
    // a shared drawing by one of the same name. A place with neither stays out of drawings, and
    // Icons lists it.
    for (const Place& place : places)
        for (const fs::path& from : {folder / "room", content / RoomProps})
            if (const fs::path file = from / (place.name + ".svg"); !drawings.contains(place.name) && fs::exists(file))
                drawings[place.name] = ReadDrawing(file, content);
}

float RoomSource::Missed(int layout, bool startedOver) const {
    constexpr float Beginner = 0.05f, Practised = 0.3f;
    // A layout without a value of its own counts as one for beginners. With "missed 10", layout 0
    // gives 0.1, or 0.3 once the room has started over; layout 1 gives 0.05, and then 0.3 too.
    const float share = size_t(layout) < missed.size() ? missed[size_t(layout)] : Beginner;
    return startedOver ? std::max(share, Practised) : share;
}

float RoomSource::ShareOfLookAlikes(int layout) const {
    // Either reason can ask for look-alikes, and the stronger one wins. With 12 layouts, layout 8
    // is 9/12 - 0.5 = 0.25 late, which gives 0.4. In the first half late isn't above 0, so just a
    // missed share above 0.2 adds any: 0.3 gives 0.4.
    const float late = float(layout + 1) / float(layouts) - 0.5f, hidden = Missed(layout) - 0.2f;
    // Two thirds leaves one thing for every two look-alikes. Rooms with three layouts or fewer get
    // none.
    return layouts > 3 ? std::clamp(std::max(late * 1.6f, hidden * 4), 0.f, 2.f / 3) : 0;
}

bool RoomSource::IsRemembered(const Place& a, const Place& b) const {
    constexpr int Searches = 4, SearchesForTall = 2; // there are few places for what is tall
    constexpr float Tall = 94, Near = 150;
    // After the last layout comes the first again: of 12 layouts, 0 and 10 are 2 apart, not 10.
    const int direct = std::abs(a.layout - b.layout), apart = std::min(direct, layouts - direct); // they go round
    return apart <= (std::max(a.size, b.size) < Tall ? Searches : SearchesForTall) &&
           std::hypot(a.x - b.x, a.y - b.y) < Near;
}

std::string RoomSource::TextKey(const std::string& thing) const {
    return "Hidden_object." + std::to_string(number) + "_item_" + thing;
}

// Correct after ReadDrawings has run; before that, every place would count as an icon.
std::set<std::string> RoomSource::Icons() const {
    std::set<std::string> icons;
    for (const Place& place : places)
        if (!drawings.contains(place.name)) icons.insert(place.name);
    for (const auto& [thing, others] : lookAlikes) icons.insert(others.begin(), others.end());
    return icons;
}

// Reads just enough of each list for the tables, without checking places. The number after a thing
// counts from 1, so the highest is the count of layouts. "missed" is skipped because its
// percentages would pass for layouts, whereas "light left" does no harm: atoi makes 0 of "left". A
// folder whose name gives no number is left out.
std::map<int, RoomLists> ListsOfRooms(const fs::path& content) {
    std::map<int, RoomLists> rooms;
    for (const auto& entry : fs::directory_iterator(content)) {
        if (!RoomSource::IsRoom(entry.path())) continue;
        int number = 0;
        RoomLists lists;
        std::string part = "[things]";
        for (const auto& [where, words, isIndented] : ReadLines(entry.path() / "room/things.txt"))
            if (words[0][0] == '[')
                part = words[0];
            else if (part == "[things]" && words.size() > 1 && words[0] != "missed")
                lists.layouts = std::max(lists.layouts, std::atoi(words[1].c_str()));
            else if (part == "[debris]")
                lists.debris.insert(words[0]);
        if (std::sscanf(entry.path().filename().c_str(), "ho_%4d_", &number) == 1) rooms[number] = lists;
    }
    return rooms;
}

// Whatever isn't one of the three animals counts as "Web".
std::string DebrisKind(const std::string& debris) {
    return debris == "butterfly" ? "Butterfly" : debris == "parrot" ? "Parrot" : debris == "crab" ? "Crabs" : "Web";
}

} // namespace pack
