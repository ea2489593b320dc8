#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Named layers of drawing: all of a later layer lies over all of an earlier one, whatever their orders.
namespace engine::SortingLayers {

// From the lowest to the highest. The game tells them once; "Default" must be among them.
void Set(std::vector<std::string> names);
// For Sorting::layer; "Default" is 0, lower ones are negative. Unknown names count as "Default".
int16_t ValueOf(std::string_view name);
const std::string& NameOf(int16_t value);

} // namespace engine::SortingLayers
