/*
 * Checks the older game's hidden object part: rewards and delays by attempt, progress that
 * survives damaged files, item labels, and debris built from painted pieces. The tests reach their
 * data through DataHanler, whose configs and progress are shared by the whole process. The fixture
 * therefore empties them around each test.
 */
#include "data/older_game/data_hanler.h"
#include "engine/formats/records.h"
#include "engine/ui/text.h"
#include "hidden_object/classic/authoring.h"
#include "hidden_object/classic/hud/labels.h"
#include "hidden_object/classic/level_config_helper.h"
#include "support/game_test.h"

namespace {
// The base class doesn't know of this static data, so it is forgotten before a test and the
// configs and room progress are emptied after it. Otherwise levels added here would show up in
// later tests.
struct Classic : GameTest {
    Classic() { DataHanler::Forget(); }
    ~Classic() override {
        DataHanler::hoConfigs = {};
        DataHanler::Data().hidenObject.Reset();
    }
};
} // namespace

TEST_F(Classic, RulesFollowTheProgressAsItChanges) {
    HOLevelConfig& level = DataHanler::hoConfigs.levels.levelConfigs.emplace_back();
    level.SetId(1, 5, "porch");
    level.starArray = {{100, 10, 20, 5, 7}};
    level.attemptCoinReward = {50, 30, 20};
    level.delayCoinAttemptArray = {5, 10};
    level.newItemOrderArray = {{{1, 2}, 0}, {{3, 5}, 0.5f}};
    // Made once and asked again after each change below, so it has to read the progress on every
    // call and not keep a copy.
    const HOLevelConfigHelper rules(1, 5);
    EXPECT_EQ(rules.GetWinCoinReward(), 7);
    EXPECT_EQ(rules.GetDesireStartPoints(1), 0);
    // 9 lies beyond both ranges, 1 to 2 and 3 to 5, so the last one's share holds.
    EXPECT_EQ(rules.GetOldElementsPercent(9), 0.5f);

    const auto progress = DataHanler::Data().hidenObject.GetProgress(1, 5);
    progress->progressType = ProgressType::coin;
    EXPECT_EQ(rules.GetWinCoinReward(), 30);
    // Far more attempts than either list has entries, so the last ones count: 20 coins, and a
    // delay of 10 minutes, which is 600 seconds.
    progress->attempts = 7;
    EXPECT_EQ(rules.GetWinCoinReward(), 20);
    EXPECT_EQ(HOProgressHelper(1, 5).GetDelayToAttempt(), 600);
    // No config was added for level 4, so this is the timer that holds without one.
    EXPECT_EQ(HOLevelConfigHelper(1, 4).GetAttempTimerConfig(HOModeType::garbage)->time, 120);
}

TEST_F(Classic, ProgressOutlivesTheGameAndTheLossOfItsFile) {
    const std::string file = folder + "/HORoomsData.json";
    DataHanler::Data().hidenObject.GetProgress(2, 7)->currentStars = 4;
    DataHanler::InvokeSaveData();
    EXPECT_TRUE(engine::Files::Read(file)->starts_with(R"([{"rId":2,"hoData":[{"id":7,"curS":4,)"));
    engine::Files::Delete(file);
    // A new model has to read from disk, and with the main file gone the 4 stars can only come
    // from the second copy. Reading also puts the main file back, as the next check shows.
    EXPECT_EQ(HODataModel().GetProgress(2, 7)->currentStars, 4);

    ASSERT_TRUE(engine::Files::Exists(file));
    engine::ExpectedErrors errors;
    engine::Files::Write(file, R"([{"rId":2,"hoDa)");
    EXPECT_EQ(HODataModel().GetProgress(2, 7)->currentStars, 4);
    EXPECT_TRUE(errors.Contains("can't be read"));
    // With both copies cut off in the middle there is nothing to fall back on, and the progress
    // begins at 0 instead of failing.
    for (const char* name : {"/HORoomsData.json", "/HORoomsData_temp.json"})
        engine::Files::Write(folder + name, R"([{"rId":2,"hoDa)");
    EXPECT_EQ(HODataModel().GetProgress(2, 7)->currentStars, 0);
}

TEST_F(Classic, ProgressIsReadByItsShortKeys) {
    QZ::HO::HOProgress progress;
    // The time is on a leap day and has to come back letter for letter when written.
    engine::FromJson(R"({"id":3,"curS":2,"lsmd":[12,8],"lastAttemptTime":"2024-02-29T10:20:30"})", progress);
    EXPECT_EQ(progress.currentStars, 2);
    EXPECT_EQ(progress.NextMode(), HOModeType::words);
    EXPECT_EQ(progress.PreviousMode(), HOModeType::threeItems);
    EXPECT_NE(engine::ToJson(progress).find(R"("lastAttemptTime":"2024-02-29T10:20:30")"), std::string::npos);
}

TEST_F(Classic, ALabelWritesItsName) {
    const auto label = Read<TaskItemLabel>(R"(<TaskItemLabel with="Text"/>)");
    // The first letter takes two bytes in UTF-8, so raising a single byte wouldn't do. With true
    // the text is there at once, while with false the test allows two frames.
    label->UpdateName("öllampe", "lamp", true);
    EXPECT_EQ(label->Get<engine::Text>()->GetText(), "Öllampe");
    label->UpdateName("key", "key", false);
    Frame(2);
    EXPECT_EQ(label->Get<engine::Text>()->GetText(), "Key");
}

TEST_F(Classic, DebrisIsPutTogetherFromThePiecesOfAPainting) {
    HOGarbageSceneConfigNoSprite debris;
    // The pieces of the first group are told apart by name: web_sh becomes the shadow, web the
    // item and L_web an overlay. The item's order 4 becomes 1004, while the overlay keeps its
    // 1200. The 216 downwards comes out as -2. The second group is also a web and adds no second
    // object.
    RoomAuthoring::SetData(debris, {{{"web_sh", 3, {}}, {"web", 4, {108, 216}}, {"L_web", 1200, {}}}, {{"web", 1, {}}}},
                           10);
    ASSERT_EQ(debris.hoObjects.size(), 1u);
    const PositionConfigNoSprite& first = debris.hoObjects[0].positionConfig.at(0);
    EXPECT_EQ(first.itemImage.order, 1004);
    EXPECT_NEAR(first.itemImage.position.y, -2, 1e-4);
    EXPECT_EQ(first.shadowImage.spriteName, "web_sh");
    EXPECT_EQ(first.backgroundItemsOverlay.at(0).order, 1200);
}
