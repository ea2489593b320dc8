#pragma once
#include <string>
#include <string_view>
#include <vector>

// The place of one of the keys: by chance, but among the third that was chosen longest ago. So nothing comes again soon,
// nor always in the same order. The device remembers them, each `kind` for itself.
size_t ChooseFresh(std::string_view kind, const std::vector<std::string>& keys);
