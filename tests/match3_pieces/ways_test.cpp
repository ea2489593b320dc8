// Pieces that have a way to go, and those that send others on theirs.
#include "match3/pieces/goods/brought_down.h"
#include "match3/pieces/goods/touched.h"
#include "match3/pieces/vessels/liquid.h"
#include "pieces_test.h"

using namespace Match3Engine;

struct Ways : PiecesTest {};

TEST_F(Ways, WhatComesToRestOnACollectorCountsIfItIsReady) {
    Deal("Juice . AlarmClock3 . Juice+Ice1 . Nut / c+Collector . a+Collector . b+Collector . l+Collector",
         Goal(ChipType::Jam, 5) + Goal(ChipType::AlarmClock, 5, 2));
    // Each blast empties a collector so that what is above it can come down. The plain juice
    // counts on arrival. The clock at 3 doesn't fall yet, the iced juice lands but isn't ready,
    // and the nut isn't wanted.
    for (const char* cell : {"a1", "c1", "e1", "g1"}) Explode(cell);
    EXPECT_TRUE(Shows("_ . AlarmClock3 . _ . _ / _+Collector . _+Collector . Juice+Ice1+Collector . Nut+Collector"));
    // The match brings the clock to 4, and it then falls and counts. The blast on e1 takes the ice
    // off the juice where it lies, and that makes the second jar.
    MatchBeside("c2");
    Explode("e1");
    EXPECT_EQ(Collected(ChipType::Jam), 2);
    EXPECT_EQ(Collected(ChipType::AlarmClock), 1);
}

TEST_F(Ways, ARocketForAJarStrikesWhatIsInItsWay) {
    // The rocket strikes along the way the jar would fall. From a3 it passes over the jar in a2 to
    // the cherry in a1; from c3, whose gravity is turned, it goes to d3. An iced jar is struck
    // itself.
    Deal("Juice Juice+Ice1 Juice+gravitySide=3 l / Juice a b g / c . . .");
    EXPECT_EQ(At("a3").GetChip()->GetSlotForBRocket(), &At("a1"));
    EXPECT_EQ(At("b3").GetChip()->GetSlotForBRocket(), &At("b3"));
    EXPECT_EQ(At("c3").GetChip()->GetSlotForBRocket(), &At("d3"));
}

TEST_F(Ways, ARocketForACoveredJarLeavesTheCatsCushionInItsPlace) {
    Deal(". . Juice+Ice1 / Animal+AnimalRoad+animalRoadId=0 c+AnimalRoad+animalRoadId=1 "
         "Animal+AnimalRoad+animalRoadId=2+animalTarget");
    At("c2").GetChip()->OnRocketHit();
    Settle();
    EXPECT_TRUE(Shows(". . Juice / Animal+AnimalRoad c+AnimalRoad Animal+AnimalRoad"));
    // The cat and its cushion both read as Animal, so the board text can't tell that the target is
    // still the target.
    EXPECT_TRUE(At("c1").GetChip()->IsTarget());
}

TEST_F(Ways, ChipsHopAcrossWholeWaterOnly) {
    // The cherry in the left column passes over the water to the cell below it; the one on the
    // right has water that isn't whole, and stays.
    Deal("c . a / _+Water+whole . _+Water / _ . _");
    EXPECT_TRUE(Shows("_ . a / _+Water1 . _+Water / c . _"));
}

TEST_F(Ways, APortalHandsChipsOnWhileItsExitIsFree) {
    // Chips enter at the negative number and leave at the positive one with the same value. The c
    // of a1 comes out in c2 and falls to c1, a follows and stops in c2, and b has to wait in a1.
    // In the second board -1 and 2 are no pair, so nothing moves.
    Deal("b . . / a . _+rabbitHole=3 / c+rabbitHole=-3 . _");
    EXPECT_TRUE(Shows("_ . . / _ . a+Portal / b+Portal . c"));
    Deal("c+rabbitHole=-1 . _+rabbitHole=2");
    EXPECT_TRUE(Shows("c+Portal . _+Portal"));
}

TEST_F(Ways, APortalThatLeadsBackToItselfComesToRest) {
    Deal("c _+rabbitHole=1 / a _ / b _+rabbitHole=-1");
    // What enters at a1 comes out at a3, above the same column. With two chips in three cells
    // there is room to go round, so either order will do, as long as they rest at the bottom.
    Deal("c+rabbitHole=1 / a / _+rabbitHole=-1");
    EXPECT_TRUE(Shows("_+Portal / c / a+Portal") || Shows("_+Portal / a / c+Portal"));
}

TEST_F(Ways, TheCatWalksAsFarAsHisRoadIsFree) {
    const auto road = [](const char* what, int place) {
        return what + std::string("+AnimalRoad+animalRoadId=") + std::to_string(place) + " ";
    };
    Deal(road("Animal", 0) + road("c", 1) + road("_", 2) + road("_+Block1", 3) + road("Animal+animalTarget", 4),
         Goal(ChipType::Animal, 1));
    // With b1 empty the cat crosses two free cells and stops in c1, before the block. When that is
    // gone he reaches the cushion, both leave the board, and they count as one.
    Explode("b1");
    EXPECT_TRUE(Shows("_+AnimalRoad _+AnimalRoad Animal+AnimalRoad _+Block1+AnimalRoad Animal+AnimalRoad"));
    Explode("d1");
    EXPECT_TRUE(Shows("_+AnimalRoad _+AnimalRoad _+AnimalRoad _+AnimalRoad _+AnimalRoad"));
    EXPECT_EQ(Collected(ChipType::Animal), 1);
}

TEST_F(Ways, ATurtleStepsForItsColourAndCountsBeforeWater) {
    Deal("Turtle+moveRight+colors=0,1 b+Ice2 _+Stone3 _+Water", Goal(ChipType::Turtle, 1));
    // Its first colour is 0, so neither this match nor the blast moves it. The match of 0 takes it
    // over b1, ice and all, and it then wants colour 1.
    MatchBeside("a1", 1);
    Explode("a1");
    EXPECT_TRUE(Shows("Turtle:c b+Ice2 _+Stone3 _+Water"));
    MatchBeside("a1", 0);
    EXPECT_TRUE(Shows("_ Turtle:a _+Stone3 _+Water"));
    // The broom moves it whatever its colour. It goes through the stone, and with water ahead it
    // has nowhere further to go, so it leaves and counts.
    Broom("b1");
    EXPECT_TRUE(Shows("_ _ _ _+Water"));
    EXPECT_EQ(Collected(ChipType::Turtle), 1);
}

TEST_F(Ways, WhatATurtleMeets) {
    const struct {
        const char *ahead, *after;
    } cases[] = {
        {"Turtle:a+moveRight", "Turtle:c Turtle:a _ _"},
        {"AlarmClock2", "Turtle:c AlarmClock2 _ _"},
        {"AlarmClock4", "_ Turtle:c _ _"},
        {"Moss", "Turtle:c Moss2 _ _"},
        {"_+Water", "Turtle:c _+Water _ _"},
        {"*", "_ Turtle:c _ _"},
        {"1", "_ Turtle:c _ _"},
        {"Turtle:a", "_ Turtle:c _ _"}, // they pass each other, and the other one is at its edge
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.ahead);
        // The turtle in a1 takes one step at most, so its place in after tells whether what was in
        // b1 gave way. A clock at 2 holds it back, a clock at 4 doesn't.
        Deal(std::string("Turtle:c+moveRight ") + one.ahead + " _ _");
        MatchBeside("a1");
        EXPECT_TRUE(Shows(one.after));
    }
}

TEST_F(Ways, ABottleTakesWhatItHasRoomForAndThenItsNextColour) {
    Deal("ColorBottle2+cBId=0,1 ColorBottle1:l c c c+Block1 a a",
         Goal(ChipType::ColorBottle, 3) + Goal(ChipType::Lemon, 1, 2));
    // The bottle wants colour 0 first, so the a from f1 is lost, while the c from c1 fills one of
    // its two places.
    Explode("f1");
    Explode("c1");
    EXPECT_TRUE(Shows("ColorBottle1:c ColorBottle1:l _ c c+Block1 _ a"));
    // Not settled before e1 is cleared, so two cherries are offered at once while there is room
    // for one. The one too many isn't held over: the bottle starts its next colour with both
    // places empty.
    At("d1").OnExplode();
    Clear("e1");
    EXPECT_TRUE(Shows("ColorBottle2:a ColorBottle1:l _ _ _ _ a"));
    EXPECT_EQ(Collected(ChipType::ColorBottle), 1);
}

// One that is no piece: whoever listens hears how full it is.
TEST_F(Ways, APlainBottleFillsAndEmptiesAtItsOwnSpeed) {
    const auto bottle = Read<Match3Engine::LiquidBottle>(R"(<LiquidBottle ProccesSpeed="2" capacity="3"/>)");
    std::string told;
    float shown = 0;
    bottle->onProccesing.Add([&](Match3Engine::LiquidBottle& its) { shown = its.FillingProgress(); });
    bottle->onFilled.Add([&](Match3Engine::LiquidBottle&) { told += "full "; });
    bottle->onEmptied.Add([&](Match3Engine::LiquidBottle&) { told += "empty "; });
    // At a speed of 2 a second, 0.25 seconds bring it to 0.5, halfway to what was poured in.
    bottle->FillIn(1);
    Wait(0.25f);
    EXPECT_NEAR(shown, 0.5f, 0.05f);
    bottle->FillIn(7); // more than it holds
    // At most 2.5 are still to go, which takes 1.25 seconds. Emptying all 3 later takes 1.5, so
    // the wait of 2 covers that too.
    Wait(1.5f);
    EXPECT_EQ(shown, 3);
    bottle->FillIn(-3);
    // Asks for more than is there. The bottle stops at 0 and tells of it once.
    bottle->FillIn(-3);
    Wait(2);
    EXPECT_EQ(shown, 0);
    EXPECT_EQ(told, "full empty ");
}

TEST_F(Ways, TheLargestBottleIsFilledFirstAndBreaksAfterItsLastColour) {
    // The goal for one cherry is served before the bottles, so the first blast leaves them as they
    // were. The next cherry goes to the bottle with more room, and when both want one, to the left
    // one.
    Deal("ColorBottle2:c ColorBottle1:c c . c . c . c", Goal(ChipType::ColorBottle, 2) + Goal(ChipType::Cherry, 1, 2));
    for (const auto& [cell, after] :
         {std::pair{"c1", "ColorBottle2:c ColorBottle1:c _ . c . c . c"}, // the goal took it
          {"e1", "ColorBottle1:c ColorBottle1:c _ . _ . c . c"},
          {"g1", "_ ColorBottle1:c _ . _ . _ . c"},
          {"i1", "_ _ _ . _ . _ . _"}}) {
        Explode(cell);
        EXPECT_TRUE(Shows(after));
    }
    EXPECT_EQ(Collected(ChipType::ColorBottle), 2);
}

TEST_F(Ways, ABoatClearsItsWayAndBurstsAtTheEnd) {
    // The cherry in a1 is what sends the boats off. A boat with one layer leaves at once, Boat2
    // only loses a layer, and one cherry serves two boats. Without boatMoveSide a boat goes right;
    // 2 is left and 4 is up, and a gap ends its way.
    const struct {
        const char *dealt, *after;
    } boats[] = {
        {"c . Boat1:c a+Ice3 _+Stone3 b+Grass2", "_ . _ _ _ _"},
        {"c . Boat1:c a b+borderR l", "_ . _ _ _ l"}, // the burst reaches the cell with the wall
        {"c . g a . l Boat1:c+boatMoveSide=2 b", "_ . g a . _ _ b"},
        {"c . l Boat1:c", "_ . _ _"}, // nowhere to go
        {"c . Boat2:c a", "_ . Boat1:c a"},
        {"p . Boat1+boatId=6 a", "_ . _ _"},
        {"c . Boat1:c a . Boat1:c b", "_ . _ _ . _ _"},
        {". . Ground3 / . . Ground3 / c . Boat1:c+boatMoveSide=4", ". . _ / . . _ / _ . _"},
    };
    for (const auto& boat : boats) {
        SCOPED_TRACE(boat.dealt);
        Deal(boat.dealt, Goal(ChipType::Boat, 9));
        const int before = Board()->GetCachedItemsCount<Chip>();
        Explode("a1");
        EXPECT_TRUE(Shows(boat.after));
        EXPECT_EQ(Collected(ChipType::Boat) > 0, Board()->GetCachedItemsCount<Chip>() < before);
    }
}

TEST_F(Ways, AFruitBoxThrowsOntoOtherFruitAndEmptyCellsOnly) {
    Deal("FruitBox:a c . _ . a . b+Ice1 . Nut . l+rabbitHole=1");
    // The box takes matches of colour 3 although its own fruit is another. Its fruit lands on the
    // c and in the empty cell. The a is that fruit already, and the ice, the nut and the portal
    // keep it off the rest.
    for (int hit = 0; hit < 3; ++hit) MatchBeside("a1", 3);
    EXPECT_TRUE(Shows("FruitBox3 a . a . a . b+Ice1 . Nut . l+Portal"));
}

TEST_F(Ways, ShovelsWithoutRoomCountAtOnce) {
    Deal("GardenBox2 c . a", Goal(ChipType::Shovel, 9));
    Explode("a1");
    EXPECT_TRUE(Shows("GardenBox1 Shovel . Shovel"));
    // Two shovels found a place, in b1 and d1, and are not counted yet. The match beside b1 picks
    // one of them up, which makes the fourth.
    EXPECT_EQ(Collected(ChipType::Shovel), 3);
    MatchBeside("b1");
    EXPECT_EQ(Collected(ChipType::Shovel), 4);
}

TEST_F(Ways, WhatWasThrownLandsEvenIfItsBoxIsGone) {
    Deal("GardenBox2 c");
    ++Session()->EventCount;
    At("a1").OnExplode();
    Wait(0.2f);
    // The box is destroyed before Settle lets the throw finish, so the shovel has to land without
    // it.
    At("a1").GetChip()->DestroyChip();
    Settle();
    EXPECT_TRUE(Shows("_ Shovel"));
}

TEST_F(Ways, AChestOpensAfterFourMatchesHoweverLongTheyAre) {
    Deal("# # . . . . . . / DunmarsChest # . . . . . . / c+Collector c+Collector a+Collector c+Collector . b . l",
         Goal(ChipType::DunmarsChestItem, 4));
    Swap("d1", "c1");
    // The match lies under two of the chest's cells and still takes one of its four layers.
    EXPECT_EQ(At("b3").GetChip()->Layers(), 3);
    for (int hit = 0; hit < 3; ++hit) Explode("b3");
    EXPECT_FALSE(At("a2").GetChip() || At("b3").GetChip());
    EXPECT_EQ(Count<DunmarsChestItem>(), 2);
    // Two of the four are counted straight away, and the other two still lie on the board.
    EXPECT_EQ(Collected(ChipType::DunmarsChestItem), 2);
}
