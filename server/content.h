#pragma once
#include <string>
#include <string_view>

namespace server {

// A file of server/content/, or what a valley says in a language ("DE/villagers.txt"): they are part of the program, so
// that a valley has what it needs wherever it runs. None: "".
std::string_view Content(std::string_view name);

// What valley.json has in somebody's language ("DE", "de_AT.UTF-8"), with `filling` where it says {0}.
std::string Said(std::string_view language, const char* chapter, const char* key, std::string_view filling = {});

} // namespace server
