#include "persistence/bundles/location/location_asset.h"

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

void LocationAsset::InstantiateObj() {
    if (hasInstance || !obj) return;
    obj->Make(&Object());
    hasInstance = true;
}

void LocationAsset::OnDisabled() {
    if (Object().ChildCount() == 0) return;
    Object().Child(0).Destroy();
    hasInstance = false;
}
