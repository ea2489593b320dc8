#pragma once
#include "location/buildings/building.h"

// Reads buildings and their skins from content. So far there is none.
class BuildingsXMLReader {
public:
    // By save id.
    static OrderedMap<int, Shared<Building>> ReadConfig(std::string_view fileName) { return {}; }
};
