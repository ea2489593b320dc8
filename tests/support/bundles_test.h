/*
 * Sets up bundle loading from files that a test writes itself. The constructor ships the settings
 * first, then creates the loader and the storage, and gives the storage an empty save. A test goes
 * on with ShipList for what is shipped, and with List and Entry to build a list as JSON text.
 */
#pragma once
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/app/app.h"
#include "engine/assets/asset_store.h"
#include "engine/files/files.h"
#include "engine/text/format.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/storage_controller.h"
#include "support/game_test.h"
#include "support/local_server.h"

// The game's services and content, with files of their own in front: what is shipped lies in "shipped", what the player
// has in "data".
struct BundlesTest : GameTest {
    BundlesTest() {
        engine::AddEngineClasses();
        // GameTest made the folder itself the data folder. A subfolder keeps the player's files
        // apart from the shipped ones, and both go when GameTest removes the folder.
        engine::Files::SetDataFolder(folder + "/data");
        engine::AssetStore::SetFolders({folder + "/shipped", SOURCE_DIR "/content", engine::ContentFolders().back()});
        Ship("builtin/GeneralSettings.json",
             R"({"simultaneousBundlesLoad": 2, "environmentSettings": ["builtin/TestEnvironment"]})");
        Ship("builtin/TestEnvironment.json", R"({"class": "EnvironmentSettings", "majorBundleVersion": 3})");
        Ship("builtin/GameSettings.json", "{}");
        Ship("builtin/StreamingAssetsBundleList.json", "{}");
        // A raw string keeps both backslashes and JSON reads them as one, so the name arrives as
        // loc\d+_.
        Ship("builtin/BundlesLoadSettings.json", R"({
            "locationLoadInfos": [{"class": "FormattedLoadInfo", "formattedBundleName": "loc\\d+_"}],
            "settings": [{"bundleName": "sharp", "useVariants": true, "useCompressionVariants": true},
                         {"bundleName": "packed", "useCompressionVariants": true, "bundleType": "Common"},
                         {"bundleName": "plain", "bundleType": "Common"}],
            "additionalBundleLoadInfos": [{"bundleName": "sea", "useCompressionVariants": true, "bundleType": "Common"}]})");
        loader = AssetBundlesLoader::CreateInstance(true);
        storage = StorageController::CreateInstance(true);
        storage->SetSavesData(MakeShared<SavesData>());
    }
    // Runs before GameTest's destructor, so the files are still there while the bundles are
    // unloaded.
    ~BundlesTest() override { loader->UnloadAssetBundles(); }

    void Ship(const std::string& path, const std::string& text) {
        engine::Files::Write(folder + "/shipped/" + path, text);
    }
    // The list of what is shipped, as the packing tool writes it.
    void ShipList(const std::vector<BundleVersion>& bundles, const std::string& serverList = {}) {
        // The list is changed in place, and must be filled before the storage is told to read.
        const auto list = ResourceManager::GetResource<StreamingAssetsBundlesVersions>("StreamingAssetsBundleList");
        list->versions = bundles;
        list->bundleListText = serverList;
        storage->ReadStreamingAssetsJson({});
    }
    static std::string List(const std::string& entries) { return R"({"data":{"main":{)" + entries + "}}}"; }
    // Size and crc are both taken from content, so they agree with it: "abc" gives fs 3. Doubled
    // braces come out single, and the caller puts commas between entries.
    static std::string Entry(const std::string& key, int version, const std::string& content) {
        return engine::Format(R"("{0}":{{"v":{1},"fs":{2},"crc":"{3}","isExist":true,"qa":0}})", key, version,
                              content.size(), BundleHash::Of(content).Text());
    }
    void SetServer(const std::string& address) {
        ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl = address;
    }

    Ref<AssetBundlesLoader> loader;
    Ref<StorageController> storage;
};
