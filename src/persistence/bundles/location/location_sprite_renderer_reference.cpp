#include "persistence/bundles/location/location_sprite_renderer_reference.h"

#include "location/location_asset_manager.h"

void LocationSpriteRendererReference::Describe(ClassInfo<LocationSpriteRendererReference>& c) {
    c.Base<Component>();
    c.Needs<engine::SpriteRenderer>();
    FIELDS(c, spriteRenderer, bundleName, spriteName);
}

void LocationSpriteRendererReference::OnEnabled() {
    if (!spriteRenderer) spriteRenderer = Get<engine::SpriteRenderer>();
    if (bundleName.empty() || spriteName.empty()) return;
    locationManager = LocationAssetManager::Instance();
    if (locationManager) locationManager->AddLocationObject(this);
}

void LocationSpriteRendererReference::OnDisabled() {
    if (locationManager) locationManager->RemoveLocationObject(this);
    UnloadSprite();
}

void LocationSpriteRendererReference::SetSprite(const Ref<engine::Sprite>& sprite) {
    const Vector2 size = spriteRenderer->Size();
    spriteRenderer->SetSprite(sprite);
    spriteRenderer->SetSize(size);
}

void LocationSpriteRendererReference::UnloadSprite() {
    if (spriteRenderer) spriteRenderer->SetSprite(nullptr);
}
