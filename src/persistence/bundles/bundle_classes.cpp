/*
 * Registers the classes of the bundle code with Classes, each under a text that equals its C++
 * name. The calls don't use one another's results, and the function keeps no state of its own.
 */
#include "persistence/bundles/bundle_classes.h"

#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/bundles/content_update_dialog.h"
#include "persistence/bundles/load_infos/bundles_load_settings.h"
#include "persistence/bundles/location/location_asset.h"
#include "persistence/bundles/location/location_assets_holder.h"
#include "persistence/bundles/location/location_sprite_mapper.h"
#include "persistence/bundles/location/location_sprite_renderer_reference.h"
#include "persistence/bundles/references/asset_reference.h"
#include "persistence/bundles/references/instantiate_asset_bundle_component.h"

void AddBundleClasses() {
    // The text is written out apart from the type: renaming a class in C++ alone leaves it
    // registered under the old name.
    Classes::Add<AssetBundlesLoader>("AssetBundlesLoader");
    Classes::Add<StreamingAssetsBundlesVersions>("StreamingAssetsBundlesVersions");
    Classes::Add<ContentUpdateDialog>("ContentUpdateDialog");

    // AssetBundlesLoader gets its BundlesLoadSettings from ResourceManager and lets it append the
    // variant suffixes to a plain bundle name.
    Classes::Add<BundlesLoadSettings>("BundlesLoadSettings");
    Classes::Add<BundlesNameList>("BundlesNameList");
    Classes::Add<BundleLoadInfo>("BundleLoadInfo");
    Classes::Add<AdditionalBundleLoadInfo>("AdditionalBundleLoadInfo");
    Classes::Add<HOBundleLoadInfo>("HOBundleLoadInfo");
    Classes::Add<FormattedLoadInfo>("FormattedLoadInfo");
    Classes::Add<GeneralLocationBundleLoadInfo>("GeneralLocationBundleLoadInfo");

    // A class added to one of these headers isn't registered by including it; it needs its own
    // line here.
    Classes::Add<AssetReferenceSO>("AssetReferenceSO");
    Classes::Add<UISpriteAssetReference>("UISpriteAssetReference");
    Classes::Add<UISpriteAtlasAssetReference>("UISpriteAtlasAssetReference");
    Classes::Add<SkeletonGraphicAssetReference>("SkeletonGraphicAssetReference");
    Classes::Add<ParticleSystemAssetReference>("ParticleSystemAssetReference");
    Classes::Add<UIAssetReferences>("UIAssetReferences");
    Classes::Add<AssetReferenceStarter>("AssetReferenceStarter");
    Classes::Add<UnloadTextureOnDisable>("UnloadTextureOnDisable");
    Classes::Add<InstantiateAssetBundleComponent>("InstantiateAssetBundleComponent");

    Classes::Add<LocationSpriteMapper>("LocationSpriteMapper");
    Classes::Add<LocationSpriteRendererReference>("LocationSpriteRendererReference");
    Classes::Add<LocationSpriteAsset>("LocationSpriteAsset");
    Classes::Add<LocationAsset>("LocationAsset");
    Classes::Add<LocationAssetsHolder>("LocationAssetsHolder");
}
