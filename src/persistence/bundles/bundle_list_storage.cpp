#include "persistence/bundles/bundle_list_storage.h"

#include "core/logs/debug_log.h"
#include "engine/files/files.h"
#include "engine/formats/json.h"
#include "engine/text/format.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/storage_controller.h"
#include <climits>

using engine::JsonReader;
using engine::Token;

namespace {

Ref<StreamingAssetsBundlesVersions> ShippedList() {
    return ResourceManager::GetResource<StreamingAssetsBundlesVersions>("StreamingAssetsBundleList");
}

// Keys become parts of addresses and file names.
bool IsBundleKey(std::string_view key) { return engine::Files::IsSafeName(key) && key.find('/') == key.npos; }

// Goes through a map: read(key) finds the reader on the value's first token and leaves it on its last.
template <class F> void ReadMap(JsonReader& reader, F&& read) {
    if (reader.Current() != Token::Map) reader.Fail("a map is missing");
    while (reader.Next() != Token::MapEnd) {
        const std::string key(reader.Text());
        reader.Next();
        read(key);
    }
}

// Versions are added up, and added to the major one; with these limits no sum overflows.
constexpr int LargestVersion = 99'999;
constexpr size_t MostBundles = 10'000;

int ReadInt(JsonReader& reader, int largest = INT_MAX) {
    if (reader.Current() != Token::Int) reader.Fail("a whole number is missing");
    if (reader.Int() < 0 || reader.Int() > largest) reader.Fail("a number is out of range");
    return int(reader.Int());
}

// Either the version alone or everything about it.
BundleParams ReadBundle(JsonReader& reader, const std::string& key) {
    BundleParams bundle;
    bundle.name = key;
    if (reader.Current() == Token::Int && reader.Int() != 0) {
        bundle.version = ReadInt(reader, LargestVersion);
        return bundle;
    }
    bool hasHash = false;
    ReadMap(reader, [&](const std::string& member) {
        if (member == "v") {
            bundle.version = ReadInt(reader, LargestVersion);
        } else if (member == "fs") {
            bundle.filesize = ReadInt(reader);
        } else if (member == "crc") {
            const auto hash = reader.Current() == Token::Text ? BundleHash::Parse(reader.Text()) : std::nullopt;
            if (!hash) reader.Fail("the hash of " + key + " isn't one");
            bundle.hash = *hash;
            hasHash = true;
        } else if (member == "isExist") {
            bundle.isExist = reader.Bool();
        } else if (member == "qa") {
            bundle.qa = ReadInt(reader);
        } else {
            reader.Skip();
        }
    });
    if (!hasHash) reader.Fail(key + " has no hash");
    return bundle;
}

std::vector<BundleParams> ReadList(std::string_view json) {
    JsonReader reader(json);
    reader.Next();
    std::vector<BundleParams> bundles;
    bool hasList = false;
    ReadMap(reader, [&](const std::string& outer) {
        if (outer != "data") return reader.Skip();
        ReadMap(reader, [&](const std::string& inner) {
            if (inner != "main") return reader.Skip();
            hasList = true;
            ReadMap(reader, [&](const std::string& key) {
                const BundleParams bundle = ReadBundle(reader, key);
                if (IsBundleKey(key))
                    bundles.push_back(bundle);
                else
                    Log::Warning("A bundle list names a bundle that can't be: " + key);
            });
        });
    });
    reader.RequireEnd();
    if (bundles.size() > MostBundles) reader.Fail("there are too many bundles");
    if (!hasList) reader.Fail("there is no list of bundles");
    return bundles;
}

// Than what is shipped: going back to that would cost what the player has reached since.
bool HasPlayedNewerContent() {
    const Shared<SavesData> save = HasSave() ? Save()->SavesData() : Shared<SavesData>();
    int shippedVersion = 0;
    if (const auto list = ShippedList())
        for (const BundleVersion& shipped : list->versions) shippedVersion += shipped.version;
    return save && save->bundleVersion > shippedVersion;
}

} // namespace

std::string BundleListStorage::GetBundlesFileName() const {
    return engine::Format("bundles_gv{0}.json", ResourceManager::GetGeneralSettings()->MajorBundleVersionInt());
}

std::string BundleListStorage::BundlesFilePath() const {
    return engine::Files::DataFolder() + "/" + GetBundlesFileName();
}

int BundleListStorage::GetFullBundleVersion(int version) const {
    return version + ResourceManager::GetGeneralSettings()->MajorBundleVersionInt() * 10000;
}

bool BundleListStorage::SaveBundlesList(const std::string& text) {
    if (text.empty() || !ReadBundlesJson(text)) return false;
    engine::Files::Write(BundlesFilePath(), text);
    return true;
}

void BundleListStorage::KeepBundlesList(const std::string& text) {
    engine::Guard(nullptr, [&] {
        if (!ReadList(text).empty()) engine::Files::Write(BundlesFilePath(), text);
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
    std::vector<BundleParams> bundles;
    try {
        bundles = ReadList(text);
    } catch (const engine::FormatError& error) {
        Log::Error(engine::Format("Exception reading bundles json {0}", error.what()));
        return false;
    }
    if (bundles.empty()) return false;
    const Ref<AssetBundlesLoader>& loader = AssetBundlesLoader::Instance();
    loader->ClearBundleParams();
    const GeneralSettings& settings = *ResourceManager::GetGeneralSettings();
    for (BundleParams& bundle : bundles) {
        bundle.fullVersion = GetFullBundleVersion(bundle.version);
        bundle.url = engine::Format("{0}{1}{2}/gv{3}/v{4}/{5}.bundle", settings.GetBaseURL(), "v2-bundles/", "android",
                                    settings.MajorBundleVersionInt(), bundle.version, bundle.name);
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
    const bool isStored =
        engine::Files::Exists(BundlesFilePath()) && ReadBundlesListFromFile() && !loader->IsServerBundlesOutdated();
    if (isStored && (loader->IsListedContentHere() || HasPlayedNewerContent())) return true;
    return ReadBundleListFromStreamingAssetsList() || isStored;
}
