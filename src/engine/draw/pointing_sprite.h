#pragma once
#include "engine/draw/sprite.h"

namespace engine {

// A picture that points on or back, as arrows do: where one reads from the right it isn't turned back, but mirrored as
// its place is.
class PointingSprite : public Sprite {
public:
    using Sprite::Sprite;
};

} // namespace engine
