#pragma once
#include "location/buildings/building.h"

// Reads which buildings there are, and their skins, from a list in the bundle "settings":
//     <buildings><building name="fountain" sid="104"><skin type="progress" name="plain" index="1"/>...
class BuildingsXMLReader {
public:
    // By save id. None, with an error line, when there is no such list.
    static OrderedMap<int, Shared<Building>> ReadConfig(std::string_view fileName);
};
