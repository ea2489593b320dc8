#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/assets/asset_store.h"
#include "engine/web/web.h"
#include "persistence/bundles/bundle_params.h"
#include "persistence/bundles/bundle_type.h"

#include <deque>
#include <set>
#include <unordered_map>

enum class BundleLoadType { Resources, Location };

// Brings the bundles onto the device and into the game, and hands out what is in them. It is there from the first scene
// on. Everybody asks for a bundle by its plain name, "base_ui"; only the lists know the suffixes of its variants.
//
// A bundle that is shipped with the game in the wanted version is taken from there, any other is downloaded once and
// kept. A few load at a time, the others wait; a request that fails, or that asks for what is there already, never
// holds up the next.
class AssetBundlesLoader : public MonoSingleton<AssetBundlesLoader> {
public:
    // ---- Loading
    // Without a necessary bundle the game can't go on: when it fails, the player is asked for a connection and it is
    // tried again. The callback hears whether it was loaded; nobody hears of a request for a bundle that is loaded or
    // on its way.
    void LoadAssetBundle(std::string bundleName, bool necessaryLoad, Action<bool> callback, BundleLoadType loadType);
    Event<std::string> OnAssetBundleLoad;
    bool IsAssetBundleLoaded(std::string_view bundleName) const { return loaded.contains(bundleName); }
    // Asked for, and neither loaded nor given up yet.
    bool IsAssetBundleLoading(std::string_view bundleName) const;
    // Whether it could be loaded without a download.
    bool IsBundleCached(std::string_view bundleName) const;
    float GeBundleLoadingProgress(std::string_view bundleName) const; // 0 to 1
    // What was taken out of it stays, unless told otherwise.
    void UnloadAssetBundle(std::string_view bundleName, bool unloadAllLoadedObjects);
    void UnloadAssetBundles();

    // ---- What is in them; none when the bundle isn't loaded or has nothing of that name and class. Every asset is one
    // live object, so there is no second cache: `useAssetCache` only says what the caller expects.
    // By the whole path in the bundle, "Assets/SettingsBundles/Waypoints/Stars.asset".
    template <class T>
    Ref<T> GetBundleAsset(std::string_view bundleName, std::string_view fullPath, bool useAssetCache) {
        return Found(engine::AssetStore::Get<T>(bundleName, fullPath), bundleName, fullPath);
    }
    template <class T>
    Ref<T> GetBundleAssetByName(std::string_view bundleName, std::string_view assetName, bool useAssetCache = false) {
        return GetBundleAsset<T>(bundleName, assetName, useAssetCache);
    }
    template <class T>
    Ref<T> GetSettingsAsset(std::string_view bundleName, std::string_view path, std::string_view assetName,
                            std::string_view extension) {
        return GetBundleAsset<T>(bundleName, PathOf("Assets/SettingsBundles", path, assetName, extension), false);
    }
    Ref<engine::TextAsset> GetSettingsXMLAsset(std::string_view bundleName, std::string_view path,
                                               std::string_view assetName) {
        return GetSettingsAsset<engine::TextAsset>(bundleName, path, assetName, "xml");
    }
    Ref<engine::TextAsset> GetSettingsXMLAsset(std::string_view path, std::string_view assetName) {
        return GetSettingsXMLAsset("settings", path, assetName);
    }
    template <class T>
    Ref<T> GetResourceAsset(std::string_view bundleName, std::string_view path, std::string_view assetName,
                            std::string_view extension, bool useAssetsCache) {
        return GetBundleAsset<T>(bundleName, PathOf("Assets/Prefabs/ResBundles", path, assetName, extension), false);
    }
    // Read beside the game; the callback comes in a later frame, or at once when there is nothing to read. The name may
    // be a whole path.
    template <class T>
    void GetBundleAssetAsync(std::string_view bundleName, std::string_view name, Action<Ref<T>> callback) {
        engine::AssetStore::GetLater<T>(bundleName, name, std::move(callback));
    }
    // The asset with all sprites of a location's bundle.
    static std::string GetMapperName(std::string_view bundleName);

    // ---- The bundle lists
    // All versions together: tells which content a player has.
    int BundleVersion() const { return bundleVersion; }
    void ClearBundleParams();
    // The first of a name stays.
    void AddBundleParams(BundleParams bundle);
    void ClearStreamingAssetsParams() { shipped.clear(); }
    void AddStreamingAssetsParams(BundleParams bundle) { shipped.try_emplace(bundle.name, std::move(bundle)); }
    // The name under which the lists know a bundle.
    std::string AppendBundleVariants(std::string_view bundleName) const;
    // Where to take a bundle from: the shipped entry when that is the listed version. For an unlisted bundle this and
    // the next ones tell an error and answer an empty entry.
    const BundleParams& GetBundleParams(std::string_view bundleName) const;
    const BundleParams& GetServerBundleParams(std::string_view bundleName) const;
    bool IsListed(std::string_view bundleName) const { return listed.contains(AppendBundleVariants(bundleName)); }
    int GetBundleFullVersion(std::string_view bundleName) const {
        return GetServerBundleParams(bundleName).fullVersion;
    }
    BundleHash GetBundleCrc(std::string_view bundleName) const { return GetServerBundleParams(bundleName).hash; }
    double GetBundleSize(std::string_view bundleName) const { return GetServerBundleParams(bundleName).filesize; }
    std::vector<std::string> GetServerBundlesNames() const;
    // Whether the list lacks something that is shipped, or knows only an older or another version of it.
    bool IsServerBundlesOutdated() const;
    // Whether what is shipped is on the device in the listed versions, too.
    bool IsListedContentHere() const;

    void Init() override;

    // After the player was asked for a connection.
    void TryReloadFailesBundles();

private:
    struct LoadBundleData {
        std::string bundleName;
        bool necessaryLoad;
        Action<bool> callback;
    };
    void StartQueued();
    Routine Load(LoadBundleData request);
    Routine Download(std::string name, BundleParams bundle); // throws what went wrong
    void RetryWithConnection(const std::string& bundleName);
    // In debug mode tells of what is missing.
    template <class T> static Ref<T> Found(Ref<T> asset, std::string_view bundleName, std::string_view assetName) {
        if (!asset) ReportMissing(bundleName, assetName);
        return asset;
    }
    static void ReportMissing(std::string_view bundleName, std::string_view assetName);
    static std::string PathOf(std::string_view root, std::string_view path, std::string_view name,
                              std::string_view extension);

    std::unordered_map<std::string, engine::WebCall> loading;
    std::deque<LoadBundleData> queue;
    std::vector<std::string> failed; // necessary ones, until the player has a connection
    OrderedMap<std::string, BundleParams> listed, shipped;
    int bundleVersion = 0;
    static inline std::set<std::string, std::less<>> loaded; // outlives this component, as the bundles do
};
