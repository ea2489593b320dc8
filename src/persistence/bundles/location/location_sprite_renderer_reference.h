#pragma once
#include "engine/draw/renderer.h"
#include "prelude.h"

class LocationAssetManager;
namespace engine {
class Material;
}

// A part of the location that is waited for before the location is shown.
struct ILocationObject {
    virtual ~ILocationObject() = default;
    virtual bool IsReady() const = 0;
    virtual void Load() = 0;
};

// A sprite renderer of the location whose picture lies in a bundle. LocationAssetManager fills it as soon as the
// location is ready, and empties it when the location goes.
class LocationSpriteRendererReference : public Component, public ILocationObject {
public:
    static void Describe(ClassInfo<LocationSpriteRendererReference>& c);

    // Sliced and tiled pictures keep the size that the scene gave them.
    void SetSprite(const Ref<engine::Sprite>& sprite);
    void UnloadSprite();
    const std::string& SpriteName() const { return spriteName; }
    const std::string& BundleName() const { return bundleName; }

    bool IsReady() const override { return true; }
    void Load() override {}
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<engine::SpriteRenderer> spriteRenderer;
    std::string bundleName, spriteName;
    Ref<LocationAssetManager> locationManager; // the one that knows of it
};

// The same for whoever brings the picture himself, together with how its renderer shows it.
class LocationSpriteAsset : public Component {
public:
    static void Describe(ClassInfo<LocationSpriteAsset>& c);
    void PutObject(const Ref<engine::Asset>& object); // an error line for anything but a sprite
    void ClearObject();
    void FillFieldsBySpriteRenderer(const engine::SpriteRenderer& renderer); // when its scene is made

private:
    std::string bundleName, spritePath, sortingLayerName;
    int sortingOrder = 0;
    bool flipX = false, flipY = false;
    Ref<engine::Material> material; // may be none
};
