#pragma once
#include "engine/draw/sprite.h"

namespace engine {

// A picture that gives light of its own: the dark leaves it as bright as it was drawn.
class ShiningSprite : public Sprite {
public:
    using Sprite::Sprite;
};

} // namespace engine
