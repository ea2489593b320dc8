#pragma once
#include "engine/base/math.h"

#include <memory>

namespace engine {

class Surface;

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
};

} // namespace engine
