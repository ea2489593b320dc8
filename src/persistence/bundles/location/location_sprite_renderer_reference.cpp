/*
 * Two ways to give a sprite renderer a picture from a bundle. The first signs itself up with the
 * location manager while it is enabled and lets others call SetSprite and UnloadSprite; the second
 * holds the renderer's settings itself and applies them together with the sprite that PutObject is
 * handed.
 */
#include "persistence/bundles/location/location_sprite_renderer_reference.h"

#include "location/location_asset_manager.h"

void LocationSpriteRendererReference::Describe(ClassInfo<LocationSpriteRendererReference>& c) {
    c.Base<Component>();
    c.Needs<engine::SpriteRenderer>();
    FIELDS(c, spriteRenderer, bundleName, spriteName);
}

void LocationSpriteRendererReference::OnEnabled() {
    if (!spriteRenderer) spriteRenderer = Get<engine::SpriteRenderer>();
    // Without both names there is nothing to look up, so the renderer keeps out of the manager's
    // list.
    if (bundleName.empty() || spriteName.empty()) return;
    locationManager = LocationAssetManager::Instance();
    if (locationManager) locationManager->AddLocationObject(this);
}

void LocationSpriteRendererReference::OnDisabled() {
    // Goes to the manager remembered in OnEnabled, which may no longer be the current Instance.
    if (locationManager) locationManager->RemoveLocationObject(this);
    UnloadSprite();
}

void LocationSpriteRendererReference::SetSprite(const Ref<engine::Sprite>& sprite) {
    // Taken before the new sprite goes in and put back afterwards, so a size that came with the
    // sprite doesn't stay.
    const Vector2 size = spriteRenderer->Size();
    spriteRenderer->SetSprite(sprite);
    spriteRenderer->SetSize(size);
}

void LocationSpriteRendererReference::UnloadSprite() {
    if (spriteRenderer) spriteRenderer->SetSprite(nullptr);
}

// ---- Brought by hand

void LocationSpriteAsset::Describe(ClassInfo<LocationSpriteAsset>& c) {
    c.Base<Component>();
    c.Needs<engine::SpriteRenderer>();
    FIELDS(c, bundleName, spritePath, sortingLayerName, sortingOrder, flipX, flipY, material);
}

void LocationSpriteAsset::PutObject(const Ref<engine::Asset>& object) {
    const Ref<engine::Sprite> sprite = object.As<engine::Sprite>();
    if (!sprite) return Log::Error("sprite not found at path: " + spritePath);
    const auto renderer = Get<engine::SpriteRenderer>();
    renderer->SetSprite(sprite);
    renderer->SetSortingLayer(sortingLayerName);
    renderer->SetSortingOrder(sortingOrder);
    renderer->SetFlipX(flipX);
    renderer->SetFlipY(flipY);
    // Without a material of its own, the renderer keeps the one it has.
    if (material) renderer->SetMaterial(material);
}

void LocationSpriteAsset::ClearObject() { Get<engine::SpriteRenderer>()->SetSprite(nullptr); }

void LocationSpriteAsset::FillFieldsBySpriteRenderer(const engine::SpriteRenderer& renderer) {
    sortingLayerName = renderer.SortingLayer();
    sortingOrder = renderer.SortingOrder();
    flipX = renderer.FlipX();
    flipY = renderer.FlipY();
    material = renderer.Material();
}
