/*
 * Writes and reads local saves of the oldest kind, which are JSON text behind a pass phrase, and
 * the three forms in which boosters were stored. What can't be read gives an empty result.
 */
#include "persistence/older/older_saves.h"

#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "support/save_test.h"

using OlderSaves::BoostersSaveItem;

struct OlderSavesTest : SaveTest {
    // Set before each test, so that what one call writes the next can read.
    OlderSavesTest() { cipher.cachesPassPhrase = "0123456789abcdef"; }
};

TEST_F(OlderSavesTest, ASaveOfTheOldestKindIsReadOrSetAside) {
    // Nothing has been written yet, so there is no save to return.
    EXPECT_FALSE(OlderSaves::ReadLocalSaves());
    EXPECT_TRUE(OlderSaves::WriteLocalSaves(R"({"Progress": {"Match3Level": 7, "Currency": {"0": 250}}})"));
    const Shared<SavesData> save = OlderSaves::ReadLocalSaves();
    ASSERT_TRUE(save && save->progress);
    EXPECT_EQ(save->progress->match3Level, 7);
    EXPECT_EQ(save->progress->Coins(), 250);

    // The stored text is still there but no longer turns into JSON. That gives null and a logged
    // error, which the object below must be there to expect before the read.
    cipher.cachesPassPhrase = "another one here";
    engine::ExpectedErrors errors;
    EXPECT_FALSE(OlderSaves::ReadLocalSaves());
    EXPECT_TRUE(errors.Contains("Cant parse json!"));
}

TEST_F(OlderSavesTest, BoostersLayThereInThreeWays) {
    const std::vector<BoostersSaveItem> all{{BoosterType::Magnet, 3}, {BoosterType::Clock, 0}, {BoosterType::Radar, 1}};
    const std::vector<BoostersSaveItem> kept{{BoosterType::Magnet, 3}, {BoosterType::Radar, 1}};
    // The Clock with a count of 0 is dropped on the way, so three items come back as two.
    EXPECT_EQ(OlderSaves::ReadBoosters(OlderSaves::SaveBoosters(all, 3)), kept);
    EXPECT_TRUE(OlderSaves::ReadBoosters(OlderSaves::SaveBoosters(all, 1)).empty());
    // This form names the types in text. A name that is no booster, here "?", costs its own entry
    // and not the list.
    EXPECT_EQ(OlderSaves::ReadBoosters(
                  R"({"Version": 2, "Boosters": [{"Type": "Radar", "Count": 4}, {"Type": "?", "Count": 1}]})"),
              (std::vector<BoostersSaveItem>{{BoosterType::Radar, 4}}));
}
