#pragma once
#include <cstdint>
#include <vector>

struct FT_Outline_;

namespace engine {

struct DistanceField {
    int left = 0, bottom = 0, width = 0, height = 0; // in pixels from the glyph's origin
    std::vector<uint8_t> rows;                       // top row first; 128 = on the outline, more = inside
};

// Exact distances to a glyph's outline, cut at `spread` pixels on both sides. The outline is in 1/64 pixel.
DistanceField MakeDistanceField(const FT_Outline_& outline, int spread);

} // namespace engine
