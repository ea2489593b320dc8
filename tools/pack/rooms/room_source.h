#pragma once
#include "../work.h"

#include <map>
#include <optional>
#include <set>

namespace pack {

// All rooms are this large, in the units of their drawings, and fill any screen up to 21:9.
constexpr int RoomWidth = 1920, RoomHeight = 820;
constexpr int MostLayouts = 24;
// Below content/: the drawings that any room may place.
constexpr const char* RoomProps = "ho_configs/props";
// Below content/: the movements (.clip) and effects (.xml) that any room may show.
constexpr const char* RoomMoves = "ho_configs/moves";

// One child of the drawing's root. Later ones cover the earlier ones, and what has its place on those.
struct Layer {
    enum class Kind {
        Plain,
        Solid, // is shaded and casts a shadow, as things do
        Shut,  // with the Open one that follows it: something to open
        Open,
        Light, // the room and all in it are multiplied by it
        Glow,  // is added to them
    };
    std::string name, svg;
    Kind kind = Kind::Plain;
};

// One line of things.txt.
struct Place {
    enum class Role { Thing, Debris, Clutter };
    // Tells which point of it lies at x, y: the foot (Stands, Swims), the top (Hangs, Dangles) or the middle.
    enum class Pose { Stands, Swims, Hangs, Dangles, Lies, Clings };

    std::string where; // file and line
    std::string name;
    Role role = Role::Thing;
    int layout = 0; // from 0; clutter is in all of them
    float x = 0, y = 0;
    float size = 0; // of its longer side
    Pose pose = Pose::Stands;
    size_t holder = 0; // the layer that it stands or hangs on
    size_t layer = 0;  // the last one that is behind it
    float turn = 0;    // degrees, clockwise
    float hue = 0;     // degrees by which its colours are turned: from red over green to blue
    float dim = 0;     // from 0 to 1: how deep it lies in the shade
    bool flip = false;
};

// One line of its [moves]: a layer that moves, or an effect.
struct Move {
    std::string where; // file and line
    std::string how;   // "sways", "steam": one of RoomMoves
    std::optional<size_t> layer;
    float x = 0, y = 0;     // a layer moves round this point
    float size = 100;       // of an effect; 100 is its own
    bool goesAlong = false; // with the last one that doesn't
    bool purrs = false;     // when it is tapped

    // At rest it isn't there.
    bool IsSeldomSeen() const {
        return how == "peeks" || how == "blinks" || how == "yawns" || how == "swats" || how == "turns";
    }
};

// A room as an artist keeps it: the folder "room" of a bundle "ho_N_name" (content/README.md has the format).
struct RoomSource {
    static bool IsRoom(const fs::path& bundleFolder);
    // Complains of what can't be read, and leaves that out.
    static RoomSource Read(const fs::path& bundleFolder);

    // "teapot 2 640,412 64 stands table turn=10 flip"; clutter has no layout.
    std::optional<Place> ReadPlace(std::vector<std::string> words, const std::string& where, Place::Role role) const;
    // The drawings of all its places that aren't icons.
    void ReadDrawings();
    // "Hidden_object.3_item_teapot"
    std::string TextKey(const std::string& thing) const;
    // What it shows of the icon set.
    std::set<std::string> Icons() const;

    // The share of what a layout asks for that the first look misses. Once a room starts over, nothing in it is for
    // beginners any more.
    float Missed(int layout, bool startedOver = false) const;
    // Of the things in a layout so many give their places to what only looks like the others: more the later it comes,
    // and the more of it the first look should miss. At the most there are two for each thing.
    float ShareOfLookAlikes(int layout) const;
    // Whether a thing comes back to where a player still remembers it.
    bool IsRemembered(const Place& a, const Place& b) const;

    fs::path folder; // of the bundle
    std::string bundle;
    int number = 0;
    std::string key;           // changes with whatever the room is made of
    int side = 1;              // where the light comes from: -1 is left
    std::vector<float> missed; // by layout
    std::vector<Layer> layers;
    std::set<std::string> drawn;                 // the names of all groups in the drawing
    std::map<std::string, std::string> drawings; // of things that aren't icons
    std::vector<Place> places;
    int layouts = 1; // the highest that a place names
    std::vector<Move> moves;
    std::map<std::string, std::string> knownBy; // of each thing the ninths that must be seen (RoomProps/shows.txt)
    std::map<std::string, std::vector<std::string>> lookAlikes;      // of each thing: icons (RoomProps/look_alikes.txt)
    std::map<std::string, std::map<std::string, std::string>> named; // by language: what its things are called
    std::map<std::string, std::map<std::string, std::set<std::string>>> called; // and those of all rooms
};

// What the tables of levels need to know of each room below content/, by its number.
struct RoomLists {
    int layouts = 1;
    std::set<std::string> debris;
};
std::map<int, RoomLists> ListsOfRooms(const fs::path& content);

// What tasks call such a piece of debris: "Web" is torn notes.
std::string DebrisKind(const std::string& debris);

} // namespace pack
