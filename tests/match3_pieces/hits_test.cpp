/*
 * Deals small boards from text, strikes one cell, and compares the settled board and the goal
 * counters with what is expected. A piece's state is read back through Shows as the same kind of
 * text it was dealt with, so one line of a table can hold a piece and its results. MatchBeside and
 * Clear raise the session's EventCount before they strike. Tests that call OnExplode or
 * OnMatchNear themselves do so to land two hits before the board settles.
 */
#include "pieces_test.h"

using namespace Match3Engine;

struct Hits : PiecesTest {};

// What is left of a piece after cherries were matched beside it, after a blast, after the broom, and when it is
// cleared. The goal counts so much after each of them.
TEST_F(Hits, EachKindAnswersInItsOwnWay) {
    // The four entries of after stand for a match beside the piece, a blast, the broom and a
    // clearing, in that order. They are not stages of one game, because the board is dealt again
    // for each. "_+Stone2" stays whole after the match, drops to Stone1 after the blast and again
    // after the broom, and is gone when cleared.
    const struct {
        const char* dealt;
        const char* after[4];
        // Rows that name no goal are dealt goal 99 and expect its count to stay at 0.
        int goal = 99;
        // Runs in the same order as after. Bottle3 counts 1 for a hit that takes one layer, but 3
        // when it is cleared whole.
        std::array<int, 4> counted{};
    } kinds[] = {
        {"_+Block2", {"_+Block1", "_+Block1", "_+Block1", "_"}},
        {"a+Block1", {"a", "a", "a", "_"}},
        {"a+Ice2", {"a+Ice2", "a+Ice1", "a+Ice1", "_"}},
        {"Nut+Ice1", {"Nut", "Nut", "Nut", "_"}},
        {"_+Stone2", {"_+Stone2", "_+Stone1", "_+Stone1", "_"}},
        {"_+Stone1", {"_", "_", "_", "_"}},
        {"a+Soil2", {"a+Soil1", "a+Soil1", "a+Soil1", "_"}},
        {"a+LockAbility1", {"a+LockAbility1", "a", "a", "_"}},
        {"Umbrella2:c+LockAbility1", {"Umbrella2:c", "Umbrella2:c", "Umbrella2:c", "_"}},
        {"Umbrella2:a+LockAbility1", {"Umbrella2:a+LockAbility1", "Umbrella2:a", "Umbrella2:a", "_"}},
        {"a+LockAbility1+Ice1+Block1", {"a+LockAbility1+Ice1", "a+LockAbility1+Ice1", "a+LockAbility1+Ice1", "_"}},
        {"a+Yogurt", {"a", "a", "a", "_"}, 16, {1, 1, 1, 1}},
        {"_+Statue2", {"_+Statue2", "_+Statue1", "_+Statue2", "_"}, 211, {0, 0, 0, 1}},
        {"_+Water", {"_+Water", "_+Water", "_+Water", "_+Water"}},
        {"_+Lifebuoy1:c", {"_+Water", "_+Water", "_+Water+Lifebuoy1:c", "_+Water"}, 210, {1, 1, 0, 1}},
        {"_+Lifebuoy2:p",
         {"_+Water+Lifebuoy2:p", "_+Water+Lifebuoy1:p", "_+Water+Lifebuoy2:p", "_+Water"},
         210,
         {0, 0, 0, 1}},
        {"a+Snail", {"a+Snail2", "a+Snail1", "a+Snail1", "_"}, 50, {0, 0, 0, 1}},
        {"a+Butterfly", {"a+Butterfly", "a", "a", "_"}, 302, {0, 1, 1, 1}},
        {"_+Grass2", {"_+Grass2", "_+Grass1", "_+Grass1", "_"}, 301, {0, 0, 0, 1}},
        {"a+Ice1+Grass1", {"a+Ice1+Grass1", "a+Grass1", "a+Grass1", "_"}, 301, {0, 0, 0, 1}},
        {"Nut", {"_", "_", "_", "_"}, 6, {1, 1, 1, 1}},
        {"Popcorn", {"_", "_", "_", "_"}, 59, {1, 1, 1, 1}},
        {"BerryWS1", {"BerryWS1", "_", "_", "_"}, 41, {0, 1, 1, 1}},
        {"Lizard1", {"Lizard1+LizardHole", "_+LizardHole", "_+LizardHole", "_+LizardHole"}, 15, {0, 1, 1, 1}},
        {"Umbrella2:c", {"Umbrella1:c", "Umbrella1:c", "Umbrella1:c", "_"}, 56, {0, 0, 0, 1}},
        {"Umbrella1:a", {"Umbrella1:a", "_", "_", "_"}, 56, {0, 1, 1, 1}},
        {"Cellphone3:c+Grass1",
         {"Cellphone3:c+Grass1", "Cellphone4:c+Grass1", "Cellphone4:c+Grass1", "_"},
         57,
         {0, 0, 0, 1}},
        {"Cellphone4:c+Grass1", {"Cellphone4:c+Grass1", "_", "_", "_"}, 57, {0, 1, 1, 1}},
        {"Juice", {"Juice", "Juice", "Juice", "_"}, 8, {0, 0, 0, 1}},
        {"AlarmClock1", {"AlarmClock2", "AlarmClock2", "AlarmClock2", "_"}, 58, {0, 0, 0, 1}},
        {"AlarmClock4", {"AlarmClock4", "AlarmClock4", "AlarmClock4", "_"}, 58, {0, 0, 0, 1}},
        {"Ground3", {"Ground2", "Ground2", "Ground2", "_"}, 12, {0, 0, 0, 1}},
        {"Ground1", {"_", "_", "_", "_"}, 12, {1, 1, 1, 1}},
        {"ColorBlock2:c", {"ColorBlock1:c", "ColorBlock1:c", "ColorBlock1:c", "_"}, 17, {0, 0, 0, 1}},
        {"ColorBlock1:a", {"ColorBlock1:a", "_", "_", "_"}, 17, {0, 1, 1, 1}},
        {"Bottle3", {"Bottle2", "Bottle2", "Bottle2", "_"}, 13, {1, 1, 1, 3}},
        {"Moss", {"Moss1", "Moss1", "Moss1", "Moss2"}},
        {"Candle", {"_", "_", "_", "_"}, 64, {1, 1, 1, 1}},
        {"Toaster", {"_", "_", "_", "Toaster"}, 66, {1, 1, 1, 0}},
        {"FruitBox:a", {"FruitBox2", "FruitBox2", "FruitBox2", "FruitBox3"}},
        {"GardenBox1", {"GardenBox1", "_", "_", "GardenBox1"}, 51, {0, 1, 1, 0}},
        {"ColorBottle3:a", {"ColorBottle3:a", "ColorBottle3:a", "ColorBottle3:a", "ColorBottle3:a"}},
        {"Boat3:a", {"Boat3:a", "Boat3:a", "Boat3:a", "Boat3:a"}},
    };
    for (const auto& kind : kinds)
        for (size_t hit = 0; hit < 4; ++hit) {
            // All rows share the two checks below, so a failure needs the row and the hit spelled
            // out.
            SCOPED_TRACE(kind.dealt + std::string(", hit ") + std::to_string(hit));
            // A goal of nine is above the highest count in the table, which is 3, so no row meets
            // its goal.
            Deal(kind.dealt, Goal(kind.goal, 9));
            // No colour is given, so colour 0 is matched. That is the colour written ":c":
            // Umbrella2:c loses a layer to it, while Umbrella1:a doesn't answer.
            if (hit == 0)
                MatchBeside("a1");
            else if (hit == 1)
                Explode("a1");
            else if (hit == 2)
                Broom("a1");
            else
                Clear("a1");
            EXPECT_TRUE(Shows(kind.after[hit]));
            EXPECT_EQ(Collected(kind.goal), kind.counted[hit]);
        }
}

// The middle one of three cherries is this piece, with a nut above it that hears of the match or doesn't.
TEST_F(Hits, AMatchOfItsOwnCell) {
    // The upper row of after tells whether the match was heard above: the nut goes when it was,
    // and stays when a cover or the piece itself kept the match to itself. In the last two rows
    // there is no match at all, and the lower row is back in the order in which it was dealt.
    const struct {
        const char *dealt, *after;
    } kinds[] = {
        {"c+Ice1", ". Nut . . / _ c _ a"},
        {"c+LockAbility2", ". _ . . / _ c+LockAbility1 _ a"},
        {"c+Soil1", ". _ . . / _ c _ a"},
        {"c+Yogurt", ". Nut . . / _ c _ a"},
        {"c+Butterfly", ". _ . . / _ c _ a"},
        {"c+Grass2", ". _ . . / _ _+Grass1 _ a"},
        {"Umbrella2:c", ". Nut . . / _ Umbrella1:c _ a"},
        {"Cellphone1:c", ". _ . . / _ Cellphone2:c _ a"},
        {"BerryWS0", ". _ . . / _ _ _ a"},
        {"c+Snail", ". Nut . . / c c+Snail2 a c"},
        {"c+Block1", ". Nut . . / c c+Block1 a c"},
    };
    for (const auto& kind : kinds) {
        SCOPED_TRACE(kind.dealt);
        // The piece lies in b1 with cherries in a1 and d1. Swapping d1 with c1 makes a1 to c1 a
        // line, if the piece in the middle can be matched.
        Deal(std::string(". Nut+gravitySide=1 . . / c ") + kind.dealt + " a c");
        Swap("d1", "c1");
        EXPECT_TRUE(Shows(kind.after));
    }
}

TEST_F(Hits, WhatIsCoveredOrFixedIsNeitherSwappedNorSelected) {
    // Two cherries to the left and one to the right mean that a swap of c1 and d1 would make three
    // in a row, if the piece let itself be moved.
    for (const std::string piece :
         {"a+Ice1", "a+LockAbility1", "a+Soil1", "a+Yogurt", "a+Block1", "a+Snail", "a+Butterfly", "_+Stone1",
          "_+Water", "Ground1", "Moss", "Candle", "AlarmClock1", "Turtle:a", "Boat3:a"}) {
        SCOPED_TRACE(piece);
        Deal("c c " + piece + " c");
        // Read back after the deal, because a piece may show itself in other words than it was
        // dealt: a Snail reads as Snail2.
        const std::string before = BoardText::Now();
        // Tried from both sides, since the piece can be either the first or the second cell of a
        // swap.
        Swap("d1", "c1");
        Swap("c1", "d1");
        Tap("c1");
        Tap("d1");
        EXPECT_TRUE(Shows(before));
        EXPECT_EQ(MovesMade(), 0);
    }
}

// Moss is the exception that proves the hits arrive: one blast leaves Moss1, and here both count
// and leave nothing. The others lose a single layer to the two blasts.
TEST_F(Hits, SomeTakeOneHitAnEvent) {
    for (const auto& [dealt, after] : {std::pair{"Ground3", "Ground2"},
                                       {"Bottle3", "Bottle2"},
                                       {"ColorBlock2:c", "ColorBlock1:c"},
                                       {"GardenBox3", "GardenBox2"},
                                       {"Umbrella2:c", "Umbrella1:c"},
                                       {"Moss", "_"}}) {
        Deal(dealt);
        // Raised once for both blasts, which makes them one event. Raising it again between them
        // would let the second one count as well.
        ++Session()->EventCount;
        At("a1").OnExplode();
        At("a1").OnExplode();
        Settle();
        EXPECT_TRUE(Shows(after));
    }
}

TEST_F(Hits, ALineOfUmbrellasIsMatchedOnceToOpenAndOnceToGo) {
    // The line matches as soon as it is dealt, without a move. The first match takes each umbrella
    // from 2 to 1 and the second removes it. The grass under a1 is mowed both times, from 3 to 1.
    Deal("Umbrella2:c+Grass3 Umbrella2:c Umbrella2:c", Goal(ChipType::Umbrella, 9));
    EXPECT_TRUE(Shows("_+Grass1 _ _"));
    EXPECT_EQ(Collected(ChipType::Umbrella), 3);
}

// What the player reads on the crate of the only goal.
static int Left() {
    // This can run ahead of Collected: with two of three candles lit, Left is 1 while Collected is
    // still 0.
    const CollectingProgressData goal = Logic()->GoalsAsSeen().at(0);
    return goal.need - goal.collected;
}

TEST_F(Hits, ThickLawnIsCountedByItsMowings) {
    // The goal is given as 2, but what is left starts from the layers, 3 + 1 = 4, so the first
    // blast leaves 3.
    Deal("_+Grass3 _+Grass1", Goal(ChipType::Grass, 2));
    for (const auto& [cell, left] : {std::pair{"a1", 3}, {"b1", 2}, {"a1", 1}, {"a1", 0}}) {
        Explode(cell);
        EXPECT_EQ(Left(), left);
    }
}

TEST_F(Hits, CandlesCountTogetherOnceAllAreLit) {
    Deal("Candle Candle Candle", Goal(ChipType::Candle, 3));
    Explode("a1");
    // A candle that is already lit doesn't count again; otherwise Left would be 0 after the match
    // beside b1.
    Explode("a1");
    MatchBeside("b1");
    EXPECT_TRUE(Shows("Candle1 Candle1 Candle"));
    EXPECT_EQ(Collected(ChipType::Candle), 0);
    EXPECT_EQ(Left(), 1);
    MatchBeside("c1");
    EXPECT_TRUE(Shows("_ _ _"));
    EXPECT_EQ(Collected(ChipType::Candle), 3);
}

TEST_F(Hits, ATrayLosesACupForEachOfItsCellsThatIsHit) {
    // The tray fills a2 to b3. The match in a1 to c1 touches it from below at a1 and b1, which
    // takes two cups at once.
    Deal("# # . . / CoffeeTray # . . / c c a c", Goal(ChipType::CoffeeTray, 9));
    Swap("d1", "c1");
    EXPECT_EQ(Collected(ChipType::CoffeeTray), 2);
    // Seven blasts after the first two cups would make nine, but the tray holds eight, so the last
    // one finds nothing. The goal of nine is not what stops the count.
    for (int hit = 0; hit < 7; ++hit) Explode("b3");
    EXPECT_EQ(Collected(ChipType::CoffeeTray), 8);
    EXPECT_TRUE(Shows("_ _ . . / _ _ . . / _ _ _ a"));
}

TEST_F(Hits, ACapGivesItsMovesOnce) {
    Deal("Cap5");
    // Both hits land before the board settles, so the cap is still being dealt with when the
    // second one comes.
    At("a1").OnExplode();
    At("a1").OnMatchNear(0);
    Settle();
    // The moves are given by lowering the number made: five from zero is -5, and a second gift
    // would make it -10.
    EXPECT_EQ(MovesMade(), -5);
    EXPECT_TRUE(Shows("_"));
}

TEST_F(Hits, StarsOfAnyColourCountWhereTheLevelSaysSo) {
    // The goal is written out in full, and both stars, 0 and 3, go to the one count of BerriesWS.
    Deal("BerryWS0 BerryWS3", R"(<StarGoal1 fruit="47" sum="5"/>)");
    Explode("a1");
    Explode("b1");
    EXPECT_EQ(Collected(ChipType::BerriesWS), 2);
}
