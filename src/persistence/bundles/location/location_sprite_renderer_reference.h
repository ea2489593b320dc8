#pragma once
#include "engine/draw/renderer.h"
#include "prelude.h"

class LocationAssetManager;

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
