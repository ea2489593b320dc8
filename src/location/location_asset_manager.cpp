#include "location/location_asset_manager.h"

#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/bundles/location/location_sprite_mapper.h"
#include "persistence/bundles/location/location_sprite_renderer_reference.h"

namespace {

Ref<LocationSpriteMapper> MapperOf(const std::string& bundle) {
    return AssetBundlesLoader::Instance()->GetBundleAssetByName<LocationSpriteMapper>(
        bundle, AssetBundlesLoader::GetMapperName(bundle), false);
}

} // namespace

bool LocationAssetManager::IsLocationObjectsReady() const {
    return std::ranges::all_of(references, [](const auto& reference) { return !reference || reference->IsReady(); });
}

void LocationAssetManager::AddLocationObject(const Ref<LocationSpriteRendererReference>& reference) {
    references.push_back(reference);
    if (!IsLocationReady) return;
    if (const auto mapper = MapperOf(reference->BundleName()))
        reference->SetSprite(mapper->GetSpriteByName(reference->SpriteName()));
}

void LocationAssetManager::RemoveLocationObject(const Ref<LocationSpriteRendererReference>& reference) {
    std::erase(references, reference);
}

void LocationAssetManager::LoadLocationsSprites() {
    std::unordered_map<std::string, Ref<LocationSpriteMapper>> mappers;
    for (const Ref<LocationSpriteRendererReference>& reference : references) {
        const auto [mapper, isNew] = mappers.try_emplace(reference->BundleName());
        if (isNew) mapper->second = MapperOf(reference->BundleName());
        if (mapper->second) reference->SetSprite(mapper->second->GetSpriteByName(reference->SpriteName()));
    }
}

void LocationAssetManager::UnloadLocationSprites() {
    for (const Ref<LocationSpriteRendererReference>& reference : references) reference->UnloadSprite();
}
