#pragma once
#include "engine/assets/asset.h"
#include "engine/draw/sprite_art.h"

namespace engine {

// A picture that can be asked for by its name: "base_ui/coin".
class Sprite : public Asset {
public:
    static void Describe(ClassInfo<Sprite>& c) { c.Base<Asset>(); }
    SpriteArt art;
};

} // namespace engine
