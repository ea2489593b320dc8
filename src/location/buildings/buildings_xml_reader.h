#pragma once
#include "location/buildings/building.h"

// Reads which buildings there are, and their skins, from a list in the bundle "settings":
//     <buildings><building name="fountain" sid="104"><skin type="progress" name="plain" index="1"/>...
class BuildingsXMLReader {
public:
    // Both maps are filled anew. Without the list they stay empty, with an error line.
    static void ReadConfig(std::string_view fileName, OrderedMap<std::string, Shared<Building>>& byName,
                           OrderedMap<int, Shared<Building>>& bySaveId);
};
