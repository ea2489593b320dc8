/*
 * Checks that settings assets load and that lookups in them give the right answer at the borders
 * between entries. Some cases fill a settings object in memory, while others go through
 * ResourceManager or the asset store and so depend on shipped content. The calendar, the account's
 * Id and the singletons are shared state, which a case sets before it asks. Cipher results are
 * compared with fixed bytes and then read back.
 */
#include "core/cipher/string_cipher.h"
#include "core/settings/feature_settings.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/experiments/ab_test_controller.h"
#include "data/experiments/remote_config.h"
#include "data/time/date_time_utils.h"
#include "engine/crypto/crypto.h"
#include "network/server/game_server_account.h"
#include "support/game_test.h"
#include "tutorial/fue_utils.h"

using SettingsTest = GameTest;

TEST_F(SettingsTest, StartUpFindsItsSettings) {
    const auto general = ResourceManager::GetGeneralSettings();
    ASSERT_TRUE(general);
    EXPECT_EQ(general, ResourceManager::GetGeneralSettings());
    EXPECT_TRUE(general->GetCurrentEnvironmentSettings());
    EXPECT_GE(general->simultaneousBundlesLoad, 1);
    EXPECT_GT(general->GetBuildNumber(), 0);
    EXPECT_FALSE(general->DebugMode || general->IsCheatMode());
    EXPECT_TRUE(ResourceManager::GetGameSettings());
    EXPECT_TRUE(ResourceManager::GetBoosterSettings()->GetSettingItem(BoosterType::Magnet));
    EXPECT_TRUE(ResourceManager::GetMatch3Settings());
    EXPECT_TRUE(ResourceManager::GetJournalSettings());

    // The asset exists, but asking for it as the wrong class gives the same empty result as an
    // unknown name.
    EXPECT_FALSE(ResourceManager::GetResource<GameSettings>("GeneralSettings")); // of another class
    EXPECT_FALSE(ResourceManager::GetResource<GameSettings>("Nowhere"));
    EXPECT_FALSE(ResourceManager::GetABTestController());
}

TEST_F(SettingsTest, ProductionAllowsNoSwitches) {
    GeneralSettings settings;
    settings.CheatMode = settings.disableServerTime = true;
    EXPECT_TRUE(settings.IsCheatMode() && settings.DisableServerTime());
    settings.environment = GeneralSettings::Environment::Production;
    EXPECT_FALSE(settings.IsCheatMode() || settings.DisableServerTime());
    // CheatMode has no effect in Production, but this switch still turns cheats on there.
    settings.QACheatMode = true;
    EXPECT_TRUE(settings.IsCheatMode());
}

TEST_F(SettingsTest, PricesComeFromTheFirstEntryThatFits) {
    GameSettings settings;
    // Both boosters carry level 7, but only Clock has its last field set, so level 7 reports Clock
    // although Radar stands first.
    settings.boosterSettings = {{BoosterType::Radar, 40, 7, false}, {BoosterType::Clock, 50, 7, true}};
    EXPECT_EQ(settings.GetBoosterPrice(BoosterType::Radar), 40);
    EXPECT_EQ(settings.GetBoosterPrice(BoosterType::Magnet), 9999);
    EXPECT_EQ(settings.GetBoosterMinMatch3Level(BoosterType::Magnet), 0);
    BoosterType unlocked;
    EXPECT_TRUE(settings.IsNewBoosterUnlocked(7, unlocked));
    EXPECT_EQ(unlocked, BoosterType::Clock);
    EXPECT_FALSE(settings.IsNewBoosterUnlocked(8, unlocked));

    // Thresholds run from high to low, and a time equal to one reaches it: 900 costs 3, 300 costs
    // 2, and 10 falls through to the entry for 0. Without that entry nothing fits 10 and the price
    // is 0.
    settings.speedUpPrices = {{600, 3}, {300, 2}, {0, 1}};
    EXPECT_EQ(settings.GetSpeedUpPrice(900), 3);
    EXPECT_EQ(settings.GetSpeedUpPrice(300), 2);
    EXPECT_EQ(settings.GetSpeedUpPrice(10), 1);
    settings.speedUpPrices.pop_back();
    EXPECT_EQ(settings.GetSpeedUpPrice(10), 0);
}

TEST_F(SettingsTest, SkinsHaveTheirSeason) {
    GameSettings settings;
    // No date has day 0, so the first skin is passed over. The other lasts 2,592,000 seconds, or
    // 30 days, from 1 December, and its first and last second both belong to it.
    settings.TematicGameSkins = {{"never", 0, 12, 2'592'000}, {"winter", 1, 12, 2'592'000}};
    const int start = DateTimeUtils::ParceDateString("2024-12-01");
    for (const auto& [seconds, name] : std::initializer_list<std::pair<int, std::string>>{
             {-1, ""}, {0, "winter"}, {2'592'000, "winter"}, {2'592'001, ""}}) {
        Clock::SetCalendar(start + seconds);
        EXPECT_EQ(settings.GetCurrentTematicSkinName(), name) << seconds;
    }
}

TEST_F(SettingsTest, PlayersAreSpreadOverVariants) {
    ABTestController controller;
    // The numbers are upper limits for a player's bucket, and the index of the first one that
    // holds is the variant. Nobody is under -1, so "off" gives 1. Where no limit holds, as in
    // "none", the answer is 0.
    controller.scenarios = {{"halves", {49, 99}}, {"off", {-1, 99}}, {"none", {-1}}};
    GameServer::Instance().CurrentAccount()->Id = "12345";
    EXPECT_EQ(controller.GetVariant("halves"), 0);
    EXPECT_EQ(controller.GetVariant("off"), 1);
    EXPECT_EQ(controller.GetVariant("none"), 0);
    EXPECT_EQ(controller.GetVariant("unknown"), 0);
    GameServer::Instance().CurrentAccount()->Id = "170";
    EXPECT_EQ(controller.GetVariant("halves"), 0); // the bucket stays
    ABTestController later;
    later.scenarios = controller.scenarios;
    EXPECT_EQ(later.GetVariant("halves"), 1);
}

TEST_F(SettingsTest, RemoteValuesReplaceBuiltInOnes) {
    EXPECT_EQ(RemoteConfig::CreateInstance(false)->GetString("IDFA_config"),
              R"({"type":"Custom","placements":["GameStart","Ancor2"],"min":"14.4","day":3})");
    // The old instance has to go, so that the next one is created when the file is already there.
    RemoteConfig::Instance()->Object().Destroy();
    engine::Files::Write(folder + "/remote_config.json", R"({"IDFA_config":"{}","snow":"true"})");
    EXPECT_EQ(RemoteConfig::CreateInstance(false)->GetString("IDFA_config"), "{}");
    EXPECT_TRUE(RemoteConfig::Instance()->GetBool("snow"));
}

namespace StringCipher = EncryptStringSample::StringCipher;
using CipherTest = GameTest;

TEST_F(CipherTest, BytesAreFixedForEver) {
    // Worked out with another program: files and servers elsewhere depend on them.
    EXPECT_EQ(engine::ToHex(StringCipher::Encrypt("", "")), "24b2586d1eeebee82ed338add5190054");
    EXPECT_EQ(StringCipher::EncryptText("Brookhollow", "0123456789abcdef"), "6ozRzzCMLfsPDO/m9q82VQ==");
    EXPECT_EQ(StringCipher::ComputeHmac("what do ya want for nothing?", "Jefe"), "7/zfauXrL6LSdBbV8YTfnCWafHk=");
}

TEST_F(CipherTest, ReadsBackOnlyItsOwn) {
    for (const size_t length : {0, 5, 16, 21}) {
        const std::string plain(length, 'x'), bytes = StringCipher::Encrypt(plain, "phrase");
        // Padding is added even to full blocks: 5 bytes become 16, but 16 become 32. One byte less
        // is no multiple of 16 and can't be decrypted.
        EXPECT_EQ(bytes.size(), 16 * (length / 16 + 1));
        EXPECT_EQ(StringCipher::Decrypt(bytes, "phrase"), plain);
        EXPECT_FALSE(StringCipher::Decrypt(bytes.substr(0, bytes.size() - 1), "phrase"));
    }
    const std::string text = StringCipher::EncryptText("a text", "phrase");
    EXPECT_EQ(StringCipher::DecryptText(text, "phrase"), "a text");
    // With a wrong phrase the padding may look right by chance, so the test asks only for a
    // different result.
    EXPECT_NE(StringCipher::DecryptText(text, "another"), "a text");
    EXPECT_FALSE(StringCipher::DecryptText("not Base64!", "phrase"));
}

static bool NamesItsClass(const std::string& file) {
    return engine::Files::Read(SOURCE_DIR "/content/" + file).value_or("").find("\"class\"") != std::string::npos;
}

TEST_F(SettingsTest, AllShippedSettingsAreWhole) {
    for (const char* bundle : {"builtin", "settings"}) {
        ASSERT_TRUE(engine::AssetStore::Open(bundle));
        for (const std::string& file : engine::AssetStore::Files(bundle))
            if (file.ends_with(".json") && NamesItsClass(std::string(bundle) + "/" + file)) {
                EXPECT_TRUE(engine::AssetStore::Get<engine::Asset>(bundle, file)) << bundle << "/" << file;
            }
    }
}

TEST(FueFlagsTest, WantsAllOfOneAndNoneOfTheOther) {
    // 10 is B and D together (2 + 8). The second argument must be set in it, the third must not,
    // and None asks for nothing.
    enum class Step { None, A = 1, B = 2, C = 4, D = 8 };
    EXPECT_TRUE(FueUtils::CheckFUEFlags(10, Step::B, Step::C));
    EXPECT_FALSE(FueUtils::CheckFUEFlags(10, Step::B, Step::D));
    EXPECT_FALSE(FueUtils::CheckFUEFlags(10, Step::A, Step::C));
    EXPECT_TRUE(FueUtils::CheckFUEFlags(10, Step::None, Step::A));
}
