#pragma once
#include "location/buildings/building.h"

// Reads which buildings there are, and their skins, from a list in the bundle "settings":
//     <buildings><building name="fountain" sid="104"><skin type="progress" name="plain" index="1"/>...
// A building that can't be read, or whose save id another one has, is an error line and left out.
class BuildingsXMLReader {
public:
    // By save id. None, with a line in the log, when there is no such list.
    static OrderedMap<int, Shared<Building>> ReadConfig(std::string_view fileName);
    static OrderedMap<int, Shared<Building>> Read(std::string_view xml);
};
