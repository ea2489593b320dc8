/*
 * Fills an empty place in the location with a copy of a bundle's layout. InstantiateObj fetches
 * the template by name unless PutObject gave one before; the child it makes then counts as the
 * place being taken, until OnDisabled destroys it.
 */
#include "persistence/bundles/location/location_asset.h"

#include "location/story_state.h"
#include "persistence/bundles/asset_bundles_loader.h"

void LocationAsset::Describe(ClassInfo<LocationAsset>& c) {
    c.Base<Component>();
    FIELDS(c, bundleName, assetName, locationIndex);
}

void LocationAsset::PutObject(const Ref<engine::Layout>& newTemplate) {
    if (newTemplate)
        obj = newTemplate;
    else
        Log::Error("Asset not found " + assetName);
}

bool LocationAsset::NeedLoad() const {
    // With locationIndex 3 the place is filled only while StoryState also gives 3.
    return Object().ChildCount() == 0 && (locationIndex < 1 || locationIndex == StoryState::LocationIndex());
}

void LocationAsset::InstantiateObj() {
    if (!NeedLoad()) return;
    if (!obj) PutObject(AssetBundlesLoader::Instance()->GetBundleAssetByName<engine::Layout>(bundleName, assetName));
    if (obj) obj->Make(&Object());
}

void LocationAsset::OnDisabled() {
    if (Object().ChildCount()) Object().Child(0).Destroy();
}
