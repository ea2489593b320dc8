#pragma once
#include <type_traits>

// Tells by the flags in the save which tutorial steps the player has seen.
namespace FueUtils {
// All flags of `required` and none of `absent` are set.
template <class T>
requires std::is_enum_v<T>
bool CheckFUEFlags(int val, T required, T absent) {
    return (val & int(required)) == int(required) && !(val & int(absent));
}
} // namespace FueUtils
