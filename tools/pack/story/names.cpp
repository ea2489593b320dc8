/*
 * Knows what scripts may name and finds the keys of their texts. The constructor reads waypoints,
 * quests' changes, letters and icons from the content folder; pictures and sounds are looked for
 * on disk when asked after, and a sheet of texts is read at its first use and kept. A name that
 * isn't there makes the asking line fail, but the caller still gets a path or an empty key and can
 * go on. The constructor leaves people and places empty.
 */
#include "names.h"

#include "../json.h"
#include "../languages.h"
#include "engine/text/unicode.h"

#include <cstdio>
#include <pugixml.hpp>

namespace pack::story {

std::string Point::Text() const {
    char text[64];
    // %g drops needless zeros and keeps six digits. Scenes use this text as a key for what is held
    // up, so two points that print alike are one spot there.
    std::snprintf(text, sizeof text, "%g,%g", x, y);
    return text;
}

Names::Names(const fs::path& folder) : content(folder) {
    const fs::path waysFile = content / "builtin/garden/Ways.json";
    const Json ways = ReadJson(waysFile);
    for (const Json& map : ways["maps"].items) {
        if (map["zone"].text != "Quests") continue;
        // A position of fewer than two numbers gives no waypoint, and numbers after the second are
        // ignored.
        for (const Json& point : map["points"].items)
            if (const auto xy = Split(point["position"].text, ','); xy.size() >= 2)
                waypoints[point["nodeName"].text] = {Number(xy[0], waysFile), Number(xy[1], waysFile)};
    }
    const fs::path databaseFile = content / "settings/QuestsDatabase.json";
    const Json database = ReadJson(databaseFile);
    pugi::xml_document known;
    known.load_file((content / "settings/buildings.xml").c_str());
    for (const Json& quest : database["quests"].items)
        for (const Json& building : quest["buildings"].items) {
            // Only a building that becomes "Built" gets a step; any other state leaves it empty,
            // which marks a choice for the player.
            const Change change{building["name"].text,
                                building["state"].text == "Built" ? building["progressSkin"].text : ""};
            // The building must be in buildings.xml, and its step, if it has one, among its
            // children. The change is kept even when this complains.
            const pugi::xml_node steps = known.first_child().find_child_by_attribute("name", change.building.c_str());
            if (!steps || !(change.step.empty() || steps.find_child_by_attribute("name", change.step.c_str())))
                Complain(databaseFile.string(),
                         quest["id"].text + ": buildings.xml has no '" + change.building + "' " + change.step);
            changes[quest["id"].text].push_back(change);
        }
    const Json mails = ReadJson(content / "settings/MailsContainer.json");
    for (const Json& letter : mails["mails"].items) letters.insert(letter["id"].text);
    for (const WordedLine& icon : ReadLines(content / "story/icons.txt")) props.insert(icon.words[0]);
    // The garden's icons may be missing; those of the story are read without asking.
    if (const fs::path animals = content / "gardenscene/icons.txt"; fs::exists(animals))
        for (const WordedLine& icon : ReadLines(animals)) things.insert(icon.words[0]);
}

void Names::CheckLook(const Line& line, const std::string& person, const std::string& mood,
                      const std::string& pose) const {
    // The person is put in small letters, mood and pose stay as written: Pim with worry is
    // story/pim/pim_head_worry.svg.
    const std::string parts = "story/" + engine::ToLower(person) + "/" + engine::ToLower(person);
    CheckFile(line, "mood of " + person, mood, parts + "_head_" + mood + ".svg");
    if (!pose.empty()) CheckFile(line, "pose of " + person, pose, parts + "_arms_" + pose + ".svg");
}

void Names::CheckFile(const Line& line, const std::string& what, const std::string& name,
                      const std::string& path) const {
    if (!fs::exists(content / path)) line.Fail("there is no " + what + " '" + name + "' (" + path + ")");
}

const std::map<std::string, std::string>& Names::Sheet(const std::string& name) {
    // try_emplace tells the first use from later ones. A map doesn't move its elements, so the
    // sheet returned stays good when others are read.
    const auto [sheet, isNew] = sheets.try_emplace(name);
    if (isNew) {
        const Json file = ReadJson(SheetOf(content, "EN", name));
        const Json& values = file["values"];
        for (size_t i = 0; i < values.keys.size(); ++i) sheet->second[values.keys[i]] = values.items[i].text;
    }
    return sheet->second;
}

std::string Names::TextKey(const Line& line, const std::string& sheet, const std::string& prefix,
                           const std::string& words) {
    std::vector<std::string> keys;
    // A text that is exactly the words wins over longer ones: with "Yes" and "Yes, sir" in the
    // sheet, "Yes" finds the first, while "Ye" fits both and fails.
    for (const auto& [key, text] : Sheet(sheet)) {
        if (!key.starts_with(prefix) || !text.starts_with(words)) continue;
        if (text == words) return key;
        keys.push_back(key);
    }
    if (keys.size() == 1) return keys[0];
    line.Fail((keys.empty() ? "no text " : "more than one text ") + prefix + "* of the sheet " + sheet + " begins '" +
              words + "'");
    return {};
}

void Names::CheckText(const Line& line, const std::string& sheet, const std::string& key) {
    if (!Sheet(sheet).contains(key)) line.Fail("the sheet " + sheet + " has no text '" + key + "'");
}

void Names::CheckLetter(const Line& line, const std::string& id) const {
    if (!letters.contains(id)) line.Fail("there is no letter '" + id + "' (settings/MailsContainer.json)");
}

std::string Names::Prop(const Line& line, const std::string& name) const {
    if (!props.contains(name)) CheckFile(line, "prop", name, "story/" + name + ".svg");
    return "story/" + name;
}

std::string Names::Thing(const Line& line, const std::string& name) const {
    // The story's own picture wins over one of the garden with the same name. The start of the
    // path returned matters: by "story/" a scene knows that it needs the atlas of things.
    if (fs::exists(content / "story/things" / (name + ".svg"))) return "story/" + name;
    if (!things.contains(name)) CheckFile(line, "thing", name, "gardenscene/props/" + name + ".svg");
    return "gardenscene/" + name;
}

// A copy, from which a scene can strike what it has shown while this list stays whole.
std::vector<Change> Names::ChangesOf(const std::string& quest) const {
    return changes.contains(quest) ? changes.at(quest) : std::vector<Change>();
}

} // namespace pack::story
