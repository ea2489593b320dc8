/*
 * Checks the conditions of the story against a player whose progress the tests change directly.
 * Ask works out the answer anew, while GetState returns the one kept by the last Update. The
 * conditions of a stage are filled from XML instead of by their fields, and reading reports
 * whether it succeeded.
 */
#include "engine/formats/xml.h"
#include "hidden_object_entry/regular_player.h"
#include "story/conditions/level_conditions.h"
#include "story/conditions/stage_conditions.h"
#include "story/conditions/story_conditions.h"

namespace {

using Conditions = RegularPlayer;

TEST_F(Conditions, AnswerOnlyWhenAskedAndKeepTheirAnswer) {
    EnergyConditionNode node;
    node.energy = 100;
    EXPECT_FALSE(node.GetState());
    node.Update();
    // The hearts fall below the 100 needed after Update, so the kept answer stays true while a new
    // one is false.
    progress->hearts = 99;
    EXPECT_TRUE(node.GetState());
    EXPECT_FALSE(node.Ask());
}

TEST_F(Conditions, CompareAtTheirThresholds) {
    using enum CompareType;
    KeysEarnedConditionNode keys;
    keys.amountToEarn = 50;
    // The player holds exactly the 50 keys asked for, which is where the four comparisons differ.
    for (const CompareType how : {GreaterOrEqual, Equal, Less, Greater}) {
        keys.compareType = how;
        EXPECT_EQ(keys.Ask(), how == GreaterOrEqual || how == Equal);
    }
    progress->streak = 4;
    EXPECT_TRUE(IncreaseStreakConditionNode().Ask());
    progress->streak = 6;
    EXPECT_FALSE(IncreaseStreakConditionNode().Ask());
}

TEST_F(Conditions, FollowTheStory) {
    CompleteQuestConditionNode door;
    door.questName = "training_2_door";
    door.isComplete = true;
    HiddenObjectUnlockedConditionNode open;
    HiddenObjectAvailableConditionNode played;
    open.id = played.unlockId = 2;
    // Both must be false here and both true below, hence the change from || to &&.
    EXPECT_FALSE(door.Ask() || open.Ask());
    game->GoToProgress("training_2_signpost", false);
    EXPECT_TRUE(door.Ask() && open.Ask());
    // Reaching the quest unlocks the level but does not count as having played it.
    EXPECT_FALSE(played.Ask());
}

TEST_F(Conditions, OfAStageAreReadFromXml) {
    const auto read = [](ScConditionBase& condition, const std::string& parameters) {
        return condition.ReadXml(engine::XmlElement::Parse("<condition>" + parameters + "</condition>"));
    };
    ConditionMatch3LevelAction level;
    EXPECT_TRUE(read(level, "<match3level>7</match3level><mood>fine</mood><comparetype>Less</comparetype>"));
    EXPECT_EQ(level.levelCount, 7);
    EXPECT_EQ(level.compareType, ConditionMatch3LevelAction::CompareType::Less);
    ConditionCompleteQuestAction quest;
    EXPECT_TRUE(read(quest, "<questid>training_2_door</questid><iscomplete>True</iscomplete>"));
    EXPECT_TRUE(quest.isComplete && quest.questName == "training_2_door");
    // Declared just before the one read that is meant to fail, since "seven" is not a number.
    engine::ExpectedErrors errors;
    EXPECT_FALSE(read(level, "<match3level>seven</match3level>"));
}

} // namespace
