#pragma once
#include "script.h"

#include <set>

namespace pack::story {

struct Point {
    double x = 0, y = 0;
    Point operator+(Point o) const { return {x + o.x, y + o.y}; }
    std::string Text() const; // "1.5,70"
};

// What a quest does to one building.
struct Change {
    std::string building, step; // without a step the player chooses its look
};

// What the content has, for scripts to name. Each question complains at the line that asks for what isn't there.
class Names {
public:
    explicit Names(const fs::path& content);

    bool IsPerson(const std::string& name) const { return people.contains(name); }
    void CheckLook(const Line& line, const std::string& person, const std::string& mood, const std::string& pose) const;
    // The key of the sheet that begins with `prefix`, and whose English text begins with these words.
    std::string TextKey(const Line& line, const std::string& sheet, const std::string& prefix,
                        const std::string& words);
    void CheckText(const Line& line, const std::string& sheet, const std::string& key);
    void CheckLetter(const Line& line, const std::string& id) const;
    std::string Prop(const Line& line, const std::string& name) const;
    // A picture of story/things, or one of the garden's own.
    std::string Thing(const Line& line, const std::string& name) const;
    void CheckFile(const Line& line, const std::string& what, const std::string& name, const std::string& path) const;
    std::vector<Change> ChangesOf(const std::string& quest) const;

    std::set<std::string> people;
    std::map<std::string, Point> waypoints, places; // in the world

private:
    const std::map<std::string, std::string>& Sheet(const std::string& name);

    fs::path content;
    std::set<std::string> props, things; // of the icon set
    std::set<std::string> letters;
    std::map<std::string, std::vector<Change>> changes;
    std::map<std::string, std::map<std::string, std::string>> sheets;
};

} // namespace pack::story
