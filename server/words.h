#pragma once
#include <string>
#include <string_view>

namespace server {

// Words that aren't for visitors, by the lists that the games ask before they send anything.
bool HasBadWord(std::string_view text);
// A player's name as others may see it.
std::string ShownName(std::string_view typed);

} // namespace server
