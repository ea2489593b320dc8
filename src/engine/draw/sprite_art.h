#pragma once
#include "engine/base/math.h"

#include <memory>
#include <vector>

namespace engine {

class Surface;

// Patches of a picture are counted in cells, so many along each side.
inline constexpr int PatchCells = 16;

struct Border {
    float left = 0, bottom = 0, right = 0, top = 0;
    friend bool operator==(const Border&, const Border&) = default;
};

// One picture of an atlas page, in layout units.
struct SpriteArt {
    std::shared_ptr<Surface> page;
    Rect uv{0, 0, 1, 1};        // on the page, from its top left
    Vector2 size{100, 100};     // of the whole picture
    Rect inked{0, 0, 100, 100}; // the part that the page holds, from the picture's bottom left
    Vector2 pivot{0.5f, 0.5f};
    Border border; // what stays unstretched when it is sliced
    // Of a large picture with much empty room: where anything is, from 0 to 1 of the inked part and its top left.
    std::shared_ptr<const std::vector<Rect>> patches;
};

} // namespace engine
