/*
 * Defines the search modes of a level and gives each its name.
 */
#pragma once
#include "prelude.h"

namespace QZ::HO {

// How a hidden-object level shows what to search for.
enum class HOModeType : int {
    words = 0,
    garbage = 1,
    silhouette = 2,
    reverse = 3,
    mirror = 4,
    difference = 5,
    hard = 6,
    singleItem = 7,
    threeItems = 8,
};
inline constexpr int HOModeCount = 9;
inline void Describe(EnumNames<HOModeType>& names) {
    // Values are counted up from 0, so the names must stand in the enum's order: silhouette, the
    // third, becomes 2.
    int value = 0;
    for (const char* name :
         {"words", "garbage", "silhouette", "reverse", "mirror", "difference", "hard", "singleItem", "threeItems"})
        names.Add(name, HOModeType(value++));
}

} // namespace QZ::HO
using QZ::HO::HOModeType;
