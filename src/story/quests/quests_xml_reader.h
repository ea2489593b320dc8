#pragma once
#include "engine/formats/xml.h"
#include "story/quests/event_pack.h"

// All that a quests file holds, by id.
struct Story {
    OrderedMap<std::string, Shared<Chapter>> chapters;
    OrderedMap<std::string, Shared<EventPack>> eventPacks;
};

// Reads the quests file, which tools/pack makes of the story's scripts.
class QuestsXMLReader {
public:
    // The player's A/B variant of it, else the plain one. A broken file is reported and counts as missing; without any,
    // the story is empty.
    static Story ReadXml(std::string_view fileName);
    // Throws FormatError.
    static Story Parse(std::string_view xml);

    // Cut at every comma; empty pieces stay.
    static std::vector<std::string> List(std::string_view text);
    // "true" or "false" in any case; anything else is the element's fault.
    static bool Flag(const engine::XmlElement& element, std::string_view text);
};
