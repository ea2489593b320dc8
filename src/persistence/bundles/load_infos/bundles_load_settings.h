#pragma once
#include "engine/assets/asset.h"
#include "persistence/bundles/load_infos/bundle_load_info.h"

// From which location on a bundle is wanted; one that isn't named always is.
class BundlesNameList : public engine::Asset {
public:
    struct NameBundleInfo {
        static void Describe(ClassInfo<NameBundleInfo>& c) { FIELDS(c, bundleName, locationIndex); }
        std::string bundleName;
        int locationIndex = 0;
    };
    static void Describe(ClassInfo<BundlesNameList>& c) {
        c.Base<Asset>();
        FIELDS(c, bundleNameList);
    }
    bool NeedLoad(int currentLocationIndex, std::string_view bundleName) const {
        const auto named = std::ranges::find(bundleNameList, bundleName, &NameBundleInfo::bundleName);
        return named == bundleNameList.end() || currentLocationIndex >= named->locationIndex;
    }
    std::vector<NameBundleInfo> bundleNameList;
};

// Which bundles the game loads, and when. A bundle that nothing here describes is never loaded by itself and has no
// variants.
class BundlesLoadSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<BundlesLoadSettings>& c);

    // Of the plain name; the first that matches, in the order of the lists below.
    Shared<IBundleLoadInfo> GetBundleInfo(std::string_view bundleName) const;
    // These take names with or without suffixes.
    bool ShouldUseVariants(std::string_view bundleName) const;
    bool ShouldUseCompressionVariants(std::string_view bundleName) const;
    bool ShouldCopyToStreamingAssets(std::string_view bundleName) const;
    // The name under which the bundle lists know a bundle: "base_ui~hd^1".
    std::string AppendVariants(std::string_view bundleName) const;

    std::vector<Shared<IBundleLoadInfo>> locationLoadInfos;
    std::vector<Shared<BundleLoadInfo>> settings; // what is always needed
    std::vector<Shared<HOBundleLoadInfo>> hoBundleLoadInfos;
    std::vector<Shared<AdditionalBundleLoadInfo>> additionalBundleLoadInfos;

private:
    Shared<IBundleLoadInfo> InfoOfVariant(std::string_view bundleName) const;
};
