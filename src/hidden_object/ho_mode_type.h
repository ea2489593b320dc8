#pragma once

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

} // namespace QZ::HO
