#pragma once
#include "hidden_object/classic/level_config.h"

// The rules of all classic levels, a line for each room: "oldergame/Rules". What they have in common stands above. A
// level that differs in more has a file of its own, "oldergame/levels/9", which the makers' bench writes.
class ClassicRules : public engine::Asset {
public:
    struct Room {
        static void Describe(ClassInfo<Room>& c) { FIELDS(c, level, name, seconds, points, things, inTheRoom, first); }
        int level = 0;
        std::string name;               // "4_library"; its bundle is ho_4_library
        float seconds = 0;              // of each try
        std::vector<int> points;        // for each star
        std::vector<int> things;        // to find on the way to it
        int inTheRoom = 0;              // things that lie there altogether
        std::vector<std::string> first; // what the first try asks for
    };
    static void Describe(ClassInfo<ClassicRules>& c) {
        c.Base<Asset>();
        FIELDS(c, all, rooms);
    }
    // Fills the older game's configurations with what there is for levels, helpers and panels.
    static void LoadAll();
    std::vector<HOLevelConfig> Levels() const;

    HOLevelConfig all;
    std::vector<Room> rooms;
};
