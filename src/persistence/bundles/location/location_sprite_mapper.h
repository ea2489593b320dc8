#pragma once
#include "engine/draw/sprite.h"
#include "prelude.h"

#include <unordered_map>

// The pictures of a location by their names; one to each of its bundles, called "<bundle>_map".
class LocationSpriteMapper : public engine::Asset {
public:
    static void Describe(ClassInfo<LocationSpriteMapper>& c) {
        c.Base<Asset>();
        FIELDS(c, atlases, sprites);
    }
    Ref<engine::Sprite> GetSpriteByName(const std::string& name);

private:
    std::vector<Ref<engine::Atlas>> atlases; // with all their sprites
    std::vector<Ref<engine::Sprite>> sprites;
    std::unordered_map<std::string, Ref<engine::Sprite>> byName; // made at the first use
};
