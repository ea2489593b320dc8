#pragma once
#include <string_view>

namespace server {

// A file of server/content/, or what a valley says in a language ("DE/villagers.txt"): they are part of the program, so that a
// valley has what it needs wherever it runs. None: "".
std::string_view Content(std::string_view name);

} // namespace server
