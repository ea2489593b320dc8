/*
 * Describes the fields of a bundle reference and reads one from its text form.
 */
#include "persistence/bundles/references/asset_bundle_object.h"

void AssetBundleReference::Describe(ClassInfo<AssetBundleReference>& c) {
    FIELDS(c, name, bundleName, bundlePath, asset);
}

bool AssetBundleReference::Read(std::string_view text) {
    const size_t slash = text.find('/');
    if (slash == text.npos) return false;
    bundleName = text.substr(0, slash);
    // "ui/windows/shop" gives the bundle "ui", the path "windows/shop" and the name "shop"; for
    // "ui/shop" rfind gives npos, and npos + 1 is 0, so the name is the whole path.
    bundlePath = text.substr(slash + 1);
    name = bundlePath.substr(bundlePath.rfind('/') + 1);
    return true;
}
