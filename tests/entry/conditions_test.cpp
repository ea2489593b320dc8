/*
 * Makes condition nodes from JSON, as content describes them, and checks their answers against the
 * save of a regular player. Node builds one from its class name and members, and the fixture's Ask
 * builds a fresh one and asks it at once. The tests change progress or the story between two
 * questions to see the answer turn.
 */
#include "engine/formats/records.h"
#include "entry/regular_player.h"
#include "story/conditions/condition_node.h"

namespace {

struct Conditions : RegularPlayer {
    static Shared<ConditionNode> Node(const std::string& kind, const std::string& members = {}) {
        // The leading :: reaches the class, because inside this fixture Node is the function. The
        // members are the inside of a JSON object without braces; the comma before them is written
        // only if there are some.
        Shared<::Node> node;
        engine::FromJson(R"({"class": ")" + kind + '"' + (members.empty() ? "" : ", ") + members + "}", node, engine::RecordStyle::Content);
        return node.As<ConditionNode>();
    }
    static bool Ask(const std::string& kind, const std::string& members = {}) { return Node(kind, members)->Ask(); }
};

TEST_F(Conditions, AnswerOnlyWhenAskedAndKeepTheirAnswer) {
    const auto node = Node("EnergyConditionNode", R"("energy": 100)");
    EXPECT_FALSE(node->GetState());
    // Update works out the answer and GetState only repeats it, so it stays true when the hearts
    // fall to 99. Ask looks again and finds less than 100.
    node->Update();
    progress->hearts = 99;
    EXPECT_TRUE(node->GetState());
    EXPECT_FALSE(node->Ask());
}

TEST_F(Conditions, CompareAtTheirThresholds) {
    // Without a compareType, being equal is enough: the player has exactly 50, which passes here
    // and fails with Greater.
    EXPECT_TRUE(Ask("KeysEarnedConditionNode", R"("amountToEarn": 50)"));
    EXPECT_FALSE(Ask("KeysEarnedConditionNode", R"("amountToEarn": 50, "compareType": "Greater")"));
    EXPECT_FALSE(Ask("GlobalSuccessfulEnterenceCountConditionNode", R"("value": 50, "compareType": "Less")"));
    EXPECT_TRUE(Ask("GlobalSuccessfulEnterenceCountConditionNode", R"("value": 50, "compareType": "Equal")"));
    // No members are given, so the node's own limit decides. It lets 4 pass and stops 6.
    progress->streak = 4;
    EXPECT_TRUE(Ask("IncreaseStreakConditionNode"));
    progress->streak = 6;
    EXPECT_FALSE(Ask("IncreaseStreakConditionNode"));
}

TEST_F(Conditions, FollowTheStory) {
    const std::string door = R"("questName": "training_2_door", "isComplete": true)";
    EXPECT_FALSE(Ask("CompleteQuestConditionNode", door));
    EXPECT_FALSE(Ask("HiddenObjectUnlockedConditionNode", R"("id": 2)"));
    // One jump in the story turns both answers. The object is unlocked afterwards and therefore no
    // longer available for unlocking.
    game->GoToProgress("training_2_signpost", false);
    EXPECT_TRUE(Ask("CompleteQuestConditionNode", door));
    EXPECT_TRUE(Ask("HiddenObjectUnlockedConditionNode", R"("id": 2)"));
    EXPECT_FALSE(Ask("HiddenObjectAvailableConditionNode", R"("unlockId": 2)"));
}

} // namespace
