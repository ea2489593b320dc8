#pragma once
#include "../work.h"

#include <map>

namespace pack {

// The balance and the level files of match-3, from the letters in a bundle's *.level files: their paths in the bundle,
// and what they hold. A level that can't be played, or springs a new piece on the player, is complained of.
std::map<std::string, std::string> CookLevels(const fs::path& bundle);

} // namespace pack
