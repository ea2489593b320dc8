#pragma once
#include <string>
#include <string_view>

// What the save on the disk holds, for journeys: "Progress.Hearts", "Progress.Currency.Coins", "SB.Fixes.0". Names are
// those of the class table; a list or map by itself gives its length.
std::string SavedValue(std::string_view path);
