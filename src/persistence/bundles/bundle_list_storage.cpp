/*
 * Turns the text of a bundle list into the tables of AssetBundlesLoader and keeps that text in a
 * file per major version. A list meant for use now goes through ReadBundlesJson, which parses it,
 * compares it with the shipped list and only then replaces the table. The shipped bundles
 * themselves fill a second table in ReadStreamingAssetsJson. ReadStoredBundlesList picks between
 * the stored and the shipped list. The AssetBundlesLoader instance has to exist before a list is
 * read into its tables.
 */
#include "persistence/bundles/bundle_list_storage.h"

#include "core/logs/debug_log.h"
#include "engine/files/files.h"
#include "engine/formats/tokens.h"
#include "engine/text/format.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/bundles/bundle_list.h"
#include "persistence/bundles/initial_bundles_loader.h"
#include "persistence/storage_controller.h"

namespace {

Ref<StreamingAssetsBundlesVersions> ShippedList() {
    return ResourceManager::GetResource<StreamingAssetsBundlesVersions>("StreamingAssetsBundleList");
}

// Whether this game can read it, which may be older or newer. Another machine draws the same pictures a little
// differently: what it has made of the same sources is what came with the game.
bool Fits(BundleList& list) {
    const auto shipped = ShippedList();
    if (!shipped || shipped->bundleListText.empty()) return true;
    // This may throw a FormatError too; the catch in ReadBundlesJson takes it, and the new list is
    // then refused.
    const BundleList ours = BundleList::Read(shipped->bundleListText);
    if (!list.program.empty() && list.program != ours.program) {
        Log::Info("The content on the server is for another version of the game");
        return false;
    }
    // Where both lists tell the same sources for a name, the whole shipped entry, with its
    // version, size and hash, replaces the listed one. Names that are missing in either `sources`,
    // or differ there, keep the server's entry.
    for (const BundleParams& own : ours.bundles) {
        const auto theirs = list.sources.find(own.name);
        if (theirs == list.sources.end() || !ours.sources.contains(own.name) ||
            ours.sources.at(own.name) != theirs->second)
            continue;
        std::ranges::replace_if(
            list.bundles, [&](const BundleParams& each) { return each.name == own.name; }, own);
    }
    return true;
}

// Adds up the versions of all shipped bundles, so 3, 4 and 5 give 12, and no list gives 0.
// ReadStoredBundlesList compares the sum with the version in the save.
int ShippedVersion() {
    int sum = 0;
    if (const auto list = ShippedList())
        for (const BundleVersion& shipped : list->versions) sum += shipped.version;
    return sum;
}

} // namespace

std::string BundleListStorage::GetBundlesFileName() const {
    return engine::Format("bundles_gv{0}.json", ResourceManager::GetGeneralSettings()->MajorBundleVersionInt());
}

std::string BundleListStorage::BundlesFilePath() const {
    return engine::Files::DataFolder() + "/" + GetBundlesFileName();
}

// Major version 3 and version 12 give 30012.
int BundleListStorage::GetFullBundleVersion(int version) const {
    return version + ResourceManager::GetGeneralSettings()->MajorBundleVersionInt() * 10000;
}

bool BundleListStorage::SaveBundlesList(const std::string& text) {
    // Reading comes first, so that a list which is refused never overwrites the file.
    if (text.empty() || !ReadBundlesJson(text)) return false;
    engine::Files::Write(BundlesFilePath(), text);
    return true;
}

void BundleListStorage::KeepBundlesList(const std::string& text) {
    engine::Guard(nullptr, [&] {
        // Only parsed here, as the tables in use must not change. Whether it fits this game is
        // checked when the file is read.
        if (!BundleList::Read(text).bundles.empty()) engine::Files::Write(BundlesFilePath(), text);
    });
}

bool BundleListStorage::ReadBundlesListFromFile() {
    const std::string path = BundlesFilePath();
    DebugLog("Try read file from path: " + path);
    const std::optional<std::string> text = engine::Files::Read(path);
    if (!text) {
        Log::Error("Bundles file not exists");
        return false;
    }
    return ReadBundlesJson(*text);
}

bool BundleListStorage::ReadBundlesJson(std::string_view text) {
    BundleList list;
    try {
        list = BundleList::Read(text);
        if (!Fits(list)) return false;
    } catch (const engine::FormatError& error) {
        Log::Error(engine::Format("Exception reading bundles json {0}", error.what()));
        return false;
    }
    // Has to come before the table is cleared, or an empty list would wipe it.
    if (list.bundles.empty()) return false;
    const Ref<AssetBundlesLoader>& loader = AssetBundlesLoader::Instance();
    loader->ClearBundleParams();
    const int major = ResourceManager::GetGeneralSettings()->MajorBundleVersionInt();
    for (BundleParams& bundle : list.bundles) {
        // The list comes without these two values. They are set after Fits, so entries taken over
        // from the shipped list get them as well.
        bundle.fullVersion = GetFullBundleVersion(bundle.version);
        bundle.url = BundleList::UrlOf(bundle, major);
        loader->AddBundleParams(std::move(bundle));
    }
    return true;
}

void BundleListStorage::ReadStreamingAssetsJson(const Action<>& callback) {
    const Ref<AssetBundlesLoader>& loader = AssetBundlesLoader::Instance();
    loader->ClearStreamingAssetsParams();
    if (const auto list = ShippedList()) {
        for (const BundleVersion& shipped : list->versions) {
            BundleParams bundle;
            bundle.name = shipped.name;
            bundle.url = shipped.name + ".bundle";
            bundle.version = shipped.version;
            // A hash that can't be parsed counts as unknown; the bundle is listed all the same.
            bundle.hash = BundleHash::Parse(shipped.hash).value_or(BundleHash());
            bundle.fullVersion = GetFullBundleVersion(shipped.version);
            bundle.isStreamingAssets = true;
            loader->AddStreamingAssetsParams(std::move(bundle));
        }
    }
    callback();
}

bool BundleListStorage::ReadBundleListFromStreamingAssetsList() {
    const auto list = ShippedList();
    return list && SaveBundlesList(list->bundleListText);
}

bool BundleListStorage::ReadStoredBundlesList() {
    const Ref<AssetBundlesLoader>& loader = AssetBundlesLoader::Instance();
    // The order matters: the file is read into the tables before the loader is asked whether they
    // are outdated.
    const bool isStored =
        engine::Files::Exists(BundlesFilePath()) && ReadBundlesListFromFile() && !loader->IsServerBundlesOutdated();
    // Kept in a lambda because InitialBundlesLoader creates its tasks when constructed, which is
    // only needed when some listed content is missing.
    const auto isEnough = [] {
        return HasPlayedMoreThan(ShippedVersion()) && !InitialBundlesLoader().IsNeedDownload();
    };
    if (isStored && (loader->IsListedContentHere() || isEnough())) return true;
    // When the shipped list is refused, the tables still hold the stored one, so `isStored` is the
    // answer.
    return ReadBundleListFromStreamingAssetsList() || isStored;
}

bool BundleListStorage::HasPlayedMoreThan(int bundleVersion) {
    return HasSave() && Save()->SavesData()->bundleVersion > bundleVersion;
}
