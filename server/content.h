#pragma once
#include <string_view>

namespace server {

// A file of server/content/, or a list of bad words ("BadWords/EN.txt"): they are part of the program, so that a valley
// has what it needs wherever it runs. None: "".
std::string_view Content(std::string_view name);

} // namespace server
