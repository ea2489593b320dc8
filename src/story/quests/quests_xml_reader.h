#pragma once
#include "story/quests/quest.h"

// Reads the story from content. So far there is none.
class QuestsXMLReader {
public:
    static OrderedMap<std::string, Shared<Chapter>> ReadXml(std::string_view fileName) { return {}; }
};
