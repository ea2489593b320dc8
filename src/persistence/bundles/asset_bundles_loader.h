#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/assets/asset.h"

enum class BundleLoadType { Resources, Location };
// Which pictures this device gets.
enum class AssetBundlesVariant { GraphicsHD, GraphicsSD };

// Loads bundles and hands out what is in them. So far no bundle is ever loaded.
class AssetBundlesLoader : public MonoSingleton<AssetBundlesLoader> {
public:
    bool IsAssetBundleLoaded(std::string_view bundleName) const { return false; }
    // Asked for, and neither loaded nor given up yet.
    bool IsAssetBundleLoading(std::string_view bundleName) const { return false; }
    void LoadAssetBundle(std::string bundleName, bool necessaryLoad, Action<bool> callback, BundleLoadType loadType) {
        callback(false);
    }

    template <class T>
    Ref<T> GetBundleAsset(std::string_view bundleName, std::string_view fullPath, bool useAssetCache) {
        return {};
    }
    template <class T>
    Ref<T> GetBundleAssetByName(std::string_view bundleName, std::string_view assetName, bool useAssetCache) {
        return {};
    }
    template <class T>
    Ref<T> GetResourceAsset(std::string_view bundleName, std::string_view path, std::string_view assetName,
                            std::string_view extension, bool useAssetsCache) {
        return {};
    }
};
