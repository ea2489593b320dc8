#include "support/bundles_test.h"

#include "engine/draw/sprite.h"
#include "network/backend/server.h"
#include "persistence/bundles/initial_bundles_loader.h"

// The real content, as it lies beside the game: a new player on a machine without any network gets all of it.
TEST_F(BundlesTest, TheFirstStartNeedsNoNetwork) {
    engine::AssetStore::Clear();
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    engine::AssetStore::SetFolders({SOURCE_DIR "/content", program / "bundles"});
    engine::Web::SetReachable(false);

    bool isListed = false;
    Server::CreateInstance(true)->GetBundleList([&] { isListed = true; });
    ASSERT_TRUE(isListed) << "at once: there is nothing to wait for";
    EXPECT_FALSE(loader->IsServerBundlesOutdated());

    InitialBundlesLoader initial;
    EXPECT_FALSE(initial.IsNeedDownload());
    bool isLoaded = false;
    initial.LoadInitialBundles([&](bool) { isLoaded = true; });
    ASSERT_TRUE(FramesUntil([&] { return isLoaded; }));
    EXPECT_TRUE(loader->IsAssetBundleLoaded("gardenscene"));
    EXPECT_TRUE(loader->GetBundleAssetByName<engine::Sprite>("base_ui", "coin"));
    engine::Web::SetReachable({});
}
