#pragma once
#include <string>
#include <vector>

// Makes a room's source of a painter's layouts and pictures, which lie below the folder of --assets:
// HO_LUA/Word/Scene_9/ and Art/HO/009_Kitchen/. What is between them and the room from then on is one with all other
// rooms.
namespace QZ::HOEditor {

struct PaintersRoom {
    struct File {
        std::string name, text; // below "room/"
    };
    struct Thing {
        std::string id, name; // "tea-cup", "Tea cup"
    };
    std::vector<File> files;
    std::vector<Thing> things;

    static bool HasLayouts(int levelId);
    // Empty, with an error, when the layouts can't be read.
    static PaintersRoom Read(int levelId, const std::string& folderName);
};

} // namespace QZ::HOEditor
