#pragma once
#include "engine/draw/sprite.h"
#include "prelude.h"

// Gives an asset another name among the built-in resources, so that what asks for it doesn't depend on where it lies.
class AssetReferenceSO : public engine::Asset {
public:
    static void Describe(ClassInfo<AssetReferenceSO>& c) {
        c.Base<Asset>();
        FIELDS(c, asset);
    }
    // None when it is of another class; a whole texture also serves as a sprite.
    template <class T> Ref<T> Get() {
        if constexpr (std::same_as<T, engine::Sprite>) {
            if (!sprite)
                if (const auto texture = asset.As<engine::Texture>()) sprite = engine::Sprite::Of(*texture);
            if (sprite) return sprite.get();
        }
        return asset.As<T>();
    }

    Ref<engine::Asset> asset;

private:
    std::unique_ptr<engine::Sprite> sprite;
};
