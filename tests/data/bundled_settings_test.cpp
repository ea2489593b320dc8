/*
 * Checks where settings come from: the built-in copy, a loaded bundle, or the variant that an
 * experiment asks for. Ship fills a bundle, and Load lists it and runs frames until the loader has
 * it.
 */
#include "core/game/game_controller.h"
#include "core/settings/feature_settings.h"
#include "core/settings/game_settings.h"
#include "data/experiments/ab_helper.h"
#include "network/server/game_server_account.h"
#include "support/bundles_test.h"

namespace {

struct BundledSettingsTest : BundlesTest {
    // Makes a bundle known that Ship has filled.
    void List(const std::string& name) {
        ASSERT_TRUE(storage->ReadBundlesJson(BundlesTest::List(Entry(name, 1, name))));
        ShipList({{name, 1, BundleHash::Of(name).Text()}});
    }
    void Load(const std::string& name) {
        // The loader has to know the bundle before it is asked for it.
        List(name);
        loader->LoadAssetBundle(name, false, {}, BundleLoadType::Resources);
        ASSERT_TRUE(FramesUntil([&] { return loader->IsAssetBundleLoaded(name); }));
    }
};

} // namespace

TEST_F(BundledSettingsTest, TheBundlesCopyWinsOnceItIsLoaded) {
    Ship("settings/GameSettings.json", R"({"class": "GameSettings", "oneHeartPrice": 7})");
    // Asking before the load matters: this first answer must not be kept once the bundle is there.
    EXPECT_EQ(ResourceManager::GetGameSettings()->oneHeartPrice, 0);
    Load("settings");
    EXPECT_EQ(ResourceManager::GetGameSettings()->oneHeartPrice, 7);
    EXPECT_TRUE(ResourceManager::GetJournalSettings()); // still the built-in one
}

TEST_F(BundledSettingsTest, ATestMayReplaceSettings) {
    Ship("settings/Price.json", R"({"class": "ClockPrefailSettings", "clockPrefailPrice": 1})");
    Ship("settings/Price_12_B.json", R"({"class": "ClockPrefailSettings", "clockPrefailPrice": 2})");
    Load("settings");
    GameController::CreateInstance(true);
    const auto price = [] {
        return AbHelper::GetAbConfigByName<ClockPrefailSettings>("settings", "Price")->clockPrefailPrice;
    };
    EXPECT_EQ(price(), 1);
    // Test 12 with group B leads to the name Price_12_B, whose price is 2. The assignment is read
    // at each call, without another load.
    GameServer::Instance().CurrentAccount()->abStr = R"({"12":"B"})";
    EXPECT_EQ(price(), 2);
}
