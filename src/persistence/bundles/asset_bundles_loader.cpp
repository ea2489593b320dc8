/*
 * Takes requests for bundles, opens a limited number at a time and looks up where each one comes
 * from. A request goes from LoadAssetBundle into queue; StartQueued moves it to loading and starts
 * Load, which opens the shipped copy or the downloaded file, tells the caller and starts the next.
 * A necessary bundle that fails goes into failed and is asked for again when the connection window
 * has closed. The lists have to be filled before a load, because an unlisted name ends as a
 * failure.
 */
#include "persistence/bundles/asset_bundles_loader.h"

#include "core/logs/debug_log.h"
#include "data/device/app_utils.h"
#include "engine/text/format.h"
#include "persistence/bundles/bundle_cache.h"
#include "persistence/bundles/load_infos/bundles_load_settings.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

using engine::AssetStore;
using engine::Format;

namespace {

// A download that hasn't moved for so long has stalled, unless the game itself stood still meanwhile.
constexpr double StallSeconds = 208;
// Both limits must be passed: after a long pause of the game the seconds have run up, but hardly
// any frames.
constexpr int StallFrames = 25;

} // namespace

void AssetBundlesLoader::Init() {
    // The set of loaded names is static, so it may still hold what a former component opened.
    UnloadAssetBundles();
    const bool isSmall = AppUtils::GetAssetBundleVariant() == AssetBundlesVariant::GraphicsSD;
    Log::Info(isSmall ? "Selected graphics: GraphicsSD" : "Selected graphics: GraphicsHD");
    Object().KeepAcrossScenes();
}

// ---- Loading

void AssetBundlesLoader::LoadAssetBundle(std::string bundleName, bool necessaryLoad, Action<bool> callback,
                                         BundleLoadType loadType) {
    // A name that only waits in the queue isn't turned away here; StartQueued drops the repeated
    // request when its turn comes.
    if (IsAssetBundleLoaded(bundleName) || loading.contains(bundleName)) return;
    queue.push_back({std::move(bundleName), necessaryLoad, std::move(callback)});
    StartQueued();
}

void AssetBundlesLoader::StartQueued() {
    // At least one, or a setting of 0 would leave the queue standing forever.
    const int limit = std::max(1, ResourceManager::GetGeneralSettings()->simultaneousBundlesLoad);
    // Both conditions are read anew in each round, since Load changes loading and calls
    // StartQueued itself when it ends.
    while (!queue.empty() && int(loading.size()) < limit) {
        LoadBundleData request = std::move(queue.front());
        queue.pop_front();
        // The bundle may have been loaded or started since the request was queued. Such a request
        // goes without its callback being called.
        if (IsAssetBundleLoaded(request.bundleName) || loading.contains(request.bundleName)) continue;
        // Entered before the routine starts, so that the place counts towards the limit and a
        // second request finds the name on its way. The empty call is replaced in Download.
        loading.emplace(request.bundleName, engine::WebCall());
        StartRoutine(Load(std::move(request)));
    }
}

Routine AssetBundlesLoader::Load(LoadBundleData request) {
    const std::string name = request.bundleName;
    DebugLog("Load Asset Bundle " + name);
    // A copy, because the lists may be cleared and filled again while this routine waits.
    const BundleParams bundle = GetBundleParams(name);
    // Stays false for an unlisted bundle, whose entry has an empty name, and when something below
    // throws.
    bool isLoaded = false;
    try {
        if (bundle.isStreamingAssets) {
            co_await NextFrame();
            // No download can mend what came with the game; it goes on without these pictures.
            if (!AssetStore::Open(name)) Log::Error("The shipped bundle " + name + " can't be opened");
            isLoaded = true;
        } else if (!bundle.name.empty()) {
            if (!BundleCache::Has(name, bundle)) co_await Download(name, bundle);
            // A scene may have opened the bundle that was shipped with the game.
            AssetStore::Close(name, AssetStore::Taken::Stays);
            isLoaded = AssetStore::Open(name, BundleCache::PathOf(name, bundle));
            // A file that can't be opened would be found in the cache again on every try; without
            // it the next try downloads.
            if (!isLoaded) BundleCache::Forget(name, bundle);
        }
    } catch (const std::exception& error) {
        Log::Error(error.what());
    }
    if (isLoaded) loaded.insert(name);
    // Must come before the callback: if it asks for the same bundle again, a name still in loading
    // would make LoadAssetBundle ignore it.
    loading.erase(name);
    if (!isLoaded && request.necessaryLoad) engine::Guard(this, [&] { RetryWithConnection(name); });
    engine::Guard(this, [&] { request.callback(isLoaded); });
    if (isLoaded) OnAssetBundleLoad.Raise(name);
    // Done after failures too, as the place that has become free is what the waiting requests
    // need.
    StartQueued();
}

Routine AssetBundlesLoader::Download(std::string name, BundleParams bundle) {
    // Cleared first, so that a failure of the connection isn't reported as the lack of room that
    // an earlier download met.
    BundleCache::isFull = false;
    // The old versions go before the new one has arrived, so its file finds their room free.
    BundleCache::ForgetOthers(name, bundle);
    engine::WebCall call = engine::Web::Send({.url = bundle.url});
    // From here on GeBundleLoadingProgress reads the progress of the real call.
    loading[name] = call;
    double loadTime = 0;
    int frames = 0;
    float progress = 0;
    while (!call.Done()) {
        co_await EndOfFrame();
        loadTime += Clock::UnscaledDelta();
        ++frames;
        // Progress is compared once per span of StallSeconds, not per frame. At 0.4 after the
        // first span the download goes on, measured against 0; still at 0.4 after the second, it
        // is cancelled if more than StallFrames frames went by. Otherwise both counters start
        // again.
        if (loadTime < StallSeconds) continue;
        if (call.Progress() <= progress && frames > StallFrames) {
            call.Cancel();
            throw std::runtime_error("Timeout error for bundle " + name);
        }
        progress = call.Progress();
        loadTime = frames = 0;
    }
    const engine::WebAnswer& answer = call.Answer();
    if (answer.Failed())
        throw std::runtime_error(Format("{0} {1} {2} {3}", name, answer.error, float(loadTime), frames));
    if (BundleCache::Keep(name, bundle, answer.body)) co_return;
    throw std::runtime_error(
        name + (BundleCache::isFull ? " finds no room" : " isn't the file that the bundle list tells of"));
}

void AssetBundlesLoader::RetryWithConnection(const std::string& bundleName) {
    // A list that isn't empty means that the window is open, so several failures share one
    // question.
    if (!failed.empty()) return failed.push_back(bundleName); // the player is being asked about the connection already
    const Ref<BaseDialog> window = Windows()->GetWindow("LostConnectionDialog");
    window->OnDialogCompletelyClose.Add(this, &AssetBundlesLoader::TryReloadFailesBundles);
    window->Open({}, {BundleCache::isFull ? TypeMessage::InsufficientMemory : TypeMessage::CheckConnection});
    // Added last: if opening the window threw, a name already in the list would keep later
    // failures from asking.
    failed.push_back(bundleName);
}

void AssetBundlesLoader::TryReloadFailesBundles() {
    // The list is emptied before the requests go out, so that a new failure opens the window
    // again. They carry no callback, since the first one has already heard false; success is told
    // by OnAssetBundleLoad.
    for (const std::string& name : std::exchange(failed, {}))
        LoadAssetBundle(name, true, {}, BundleLoadType::Resources);
}

bool AssetBundlesLoader::IsAssetBundleLoading(std::string_view bundleName) const {
    return loading.contains(std::string(bundleName)) ||
           std::ranges::any_of(queue, [&](const LoadBundleData& request) { return request.bundleName == bundleName; });
}

bool AssetBundlesLoader::IsBundleCached(std::string_view bundleName) const {
    const BundleParams& bundle = GetBundleParams(bundleName);
    // More than a look: BundleCache::Has may read and hash the whole file, and it deletes a
    // damaged one.
    return bundle.isStreamingAssets || (!bundle.name.empty() && BundleCache::Has(bundleName, bundle));
}

float AssetBundlesLoader::GeBundleLoadingProgress(std::string_view bundleName) const {
    if (IsAssetBundleLoaded(bundleName)) return 1;
    const auto call = loading.find(std::string(bundleName));
    // A bundle that still waits in the queue stands at 0, like one nobody asked for.
    return call == loading.end() ? 0 : call->second.Progress();
}

void AssetBundlesLoader::UnloadAssetBundle(std::string_view bundleName, bool unloadAllLoadedObjects) {
    // Only closes what was loaded through this class; for other names nothing happens.
    if (loaded.erase(std::string(bundleName))) {
        using enum AssetStore::Taken;
        AssetStore::Close(bundleName, unloadAllLoadedObjects ? Goes : Stays);
        AssetStore::ReleaseUnused();
    }
}

void AssetBundlesLoader::UnloadAssetBundles() {
    for (const std::string& name : std::exchange(loaded, {})) AssetStore::Close(name, AssetStore::Taken::Stays);
}

// ---- What is in them

std::string AssetBundlesLoader::PathOf(std::string_view root, std::string_view path, std::string_view name,
                                       std::string_view extension) {
    // An empty path gets its own pattern, or there would be two slashes in a row and the asset's
    // path wouldn't match.
    return path.empty() ? Format("{0}/{1}.{2}", root, name, extension)
                        : Format("{0}/{1}/{2}.{3}", root, path, name, extension);
}

void AssetBundlesLoader::ReportMissing(std::string_view bundleName, std::string_view assetName) {
    DebugLog(Format("Failed to load Asset :{0} bundle:{1}", assetName, bundleName));
}

std::string AssetBundlesLoader::GetMapperName(std::string_view bundleName) {
    // "forest~2" becomes "forest_map". Without a '~' find gives npos and substr keeps the whole
    // name, so "base_ui" becomes "base_ui_map".
    return std::string(bundleName.substr(0, bundleName.find('~'))) + "_map";
}

// ---- The bundle lists

void AssetBundlesLoader::ClearBundleParams() {
    listed.clear();
    bundleVersion = 0;
}

void AssetBundlesLoader::AddBundleParams(BundleParams bundle) {
    // Read before the next line moves the bundle away. Only an entry that is taken in counts:
    // versions 3 and 5 make 8, and a second entry of either name changes nothing.
    const int version = bundle.version;
    if (listed.try_emplace(bundle.name, std::move(bundle)).second) bundleVersion += version;
}

std::string AssetBundlesLoader::AppendBundleVariants(std::string_view bundleName) const {
    const Ref<BundlesLoadSettings> settings = ResourceManager::GetBundlesLoadSettings();
    return settings ? settings->AppendVariants(bundleName) : std::string(bundleName);
}

const BundleParams& AssetBundlesLoader::GetServerBundleParams(std::string_view bundleName) const {
    // Static, because callers get a reference that has to outlive this call.
    static const BundleParams none;
    const std::string key = AppendBundleVariants(bundleName);
    const auto found = listed.find(key);
    if (found != listed.end()) return found->second;
    Log::Error("Bundle with name " + key + " is absent");
    return none;
}

const BundleParams& AssetBundlesLoader::GetBundleParams(std::string_view bundleName) const {
    const BundleParams& bundle = GetServerBundleParams(bundleName);
    const auto copy = shipped.find(bundle.name);
    // The hash alone decides: a shipped copy with another hash is passed over, whatever its
    // version, and the listed entry is used.
    return copy != shipped.end() && copy->second.hash == bundle.hash ? copy->second : bundle;
}

std::vector<std::string> AssetBundlesLoader::GetServerBundlesNames() const {
    std::vector<std::string> names;
    for (const auto& [name, bundle] : listed) names.push_back(name);
    return names;
}

bool AssetBundlesLoader::IsServerBundlesOutdated() const {
    return std::ranges::any_of(shipped, [this](const auto& entry) {
        const auto bundle = listed.find(entry.first);
        if (bundle == listed.end()) return true;
        const BundleParams &ours = entry.second, &theirs = bundle->second;
        // Shipped 7 against listed 6 is outdated, 7 against 8 isn't, and 7 against 7 is only when
        // the hashes differ.
        return ours.fullVersion > theirs.fullVersion ||
               (ours.fullVersion == theirs.fullVersion && !(ours.hash == theirs.hash));
    });
}

bool AssetBundlesLoader::IsListedContentHere() const {
    return std::ranges::all_of(shipped, [this](const auto& entry) {
        const auto bundle = listed.find(entry.first);
        // The lists' keys carry the variant, while the cache files a bundle under its plain name,
        // as Load passes it; so the suffix has to go before the cache is asked.
        return bundle != listed.end() &&
               (bundle->second.hash == entry.second.hash ||
                BundleCache::Has(BundlesUtils::RemoveBundleNameVariant(entry.first), bundle->second));
    });
}
