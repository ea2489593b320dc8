#pragma once
#include "../work.h"

#include <map>

namespace pack {

// Turns the story's scripts (settings/story/*.story; the README there has their words) into the quests file, the
// scenarios and the days' presents: texts by their paths in the bundle "settings". A name that the content doesn't have
// is complained about, with file and line.
std::map<std::string, std::string> CookStory(const fs::path& content);

} // namespace pack
