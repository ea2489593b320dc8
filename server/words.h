#pragma once
#include <string>
#include <string_view>

namespace server {

// Words that aren't for visitors, by the lists that the games ask before they send anything.
bool HasBadWord(std::string_view text);
// A player's name as others may see it.
std::string ShownName(std::string_view typed);
// Whether a name is made of letters and digits, in whatever script, and of what stands between them: "Jean-Luc",
// "山田・太郎".
bool IsName(std::string_view text);

} // namespace server
