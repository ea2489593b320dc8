#pragma once
#include "work.h"

#include <map>

namespace pack {

// Turns the table of the rooms' difficulty (a .steps file, which explains itself) into the settings that levels read:
// texts by their file names.
std::map<std::string, std::string> CookSteps(const fs::path& file);

} // namespace pack
