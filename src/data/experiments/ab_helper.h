#pragma once
#include "persistence/bundles/asset_bundles_loader.h"

// Settings that an A/B test may replace: an asset "Bank" has the variant "Bank_12_B" for group B of test 12.
class AbHelper {
public:
    static std::string CurrentAb();
    static std::string GetAbFormattedString(std::string_view configName);
    // The player's variant, else the plain asset.
    template <class T> static Ref<T> GetAbConfigByName(std::string_view bundleName, std::string_view configName) {
        if (!AssetBundlesLoader::HasInstance()) return {};
        const Ref<AssetBundlesLoader>& loader = AssetBundlesLoader::Instance();
        const std::string variant = GetAbFormattedString(configName);
        if (const Ref<T> asset = loader->template GetBundleAssetByName<T>(bundleName, variant, false)) return asset;
        TellMissing(variant, bundleName);
        return loader->template GetBundleAssetByName<T>(bundleName, configName, false);
    }

private:
    static void TellMissing(std::string_view variant, std::string_view bundleName);
};
