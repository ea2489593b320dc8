#pragma once
#include <string>
#include <string_view>

namespace server {

// Words that aren't for visitors, by the lists that the games ask before they send anything.
bool HasBadWord(std::string_view text);
// Whether one would take somebody with that name for one of the village's people, in whatever language he plays.
bool IsVillagers(std::string_view name);
// A text of a player's as others may see it: one line, without characters that hide or turn others, cut to this length.
std::string OneLine(std::string_view text, size_t letters);
// A player's name as others may see it. What he was called before, he may keep.
std::string ShownName(std::string_view typed, std::string_view former, size_t letters = 20);
// Whether a name is made of letters and digits, in whatever script, and of what stands between them: "Jean-Luc",
// "山田・太郎".
bool IsName(std::string_view text);

} // namespace server
