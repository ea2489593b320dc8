/*
 * Finds a location's pictures by name, through an index built from both lists at the first lookup.
 */
#include "persistence/bundles/location/location_sprite_mapper.h"

Ref<engine::Sprite> LocationSpriteMapper::GetSpriteByName(const std::string& name) {
    if (byName.empty()) {
        // Loose sprites go in first, and emplace keeps what is there, so they win over an atlas
        // sprite of the same name.
        for (const Ref<engine::Sprite>& sprite : sprites)
            if (sprite) byName.emplace(sprite->Name(), sprite);
        for (const Ref<engine::Atlas>& atlas : atlases)
            if (atlas)
                for (const auto& sprite : atlas->Sprites()) byName.emplace(sprite->Name(), sprite.get());
    }
    const auto found = byName.find(name);
    return found == byName.end() ? nullptr : found->second;
}
