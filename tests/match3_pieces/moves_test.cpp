// What pieces do by themselves after a move.
#include "match3/pieces/covers/layers.h"
#include "match3/pieces/covers/yogurt.h"
#include "match3/pieces/creatures/butterfly.h"
#include "match3/pieces/creatures/lizard.h"
#include "match3/pieces/goods/touched.h"
#include "match3/pieces/goods/umbrella.h"
#include "pieces_test.h"

using namespace Match3Engine;

// PassMove is for tests that look at the board once everything has come to rest. Those that must
// step in while something is on its way use SpendMove and a short Wait, and let it finish with
// Settle.
struct AfterAMove : PiecesTest {};

TEST_F(AfterAMove, YogurtSpreadsUnlessSomeWasRemoved) {
    // The blast counts for the first move, so nothing spreads then. The second move brings the
    // yogurt on the board back to two.
    Deal("c+Yogurt a+Yogurt b l Juice", Goal(ChipType::Yogurt, 2));
    Explode("a1");
    PassMove();
    EXPECT_TRUE(Shows("c a+Yogurt b l Juice"));
    PassMove();
    EXPECT_EQ(Count<Yogurt>(), 2);
    // One collected and two on the board make 3. The need grows with what spreads, so that new
    // yogurt is wanted too.
    EXPECT_EQ(Needed(ChipType::Yogurt), 3);
    // Two moves are enough to cover b and l; the others show that the juice stays bare. The need
    // ends at 1 collected + 4 on the board = 5.
    for (int move = 0; move < 4; ++move) PassMove();
    EXPECT_TRUE(Shows("c+Yogurt a+Yogurt b+Yogurt l+Yogurt Juice"));
    EXPECT_EQ(Needed(ChipType::Yogurt), 5);

    Deal("c+Yogurt a+Yogurt b l Juice", Goal(ChipType::Yogurt, 1));
    Explode("a1");
    // Again the first move only follows the removal, and the second one spreads.
    for (int move = 0; move < 2; ++move) PassMove();
    EXPECT_EQ(Count<Yogurt>(), 2);
    EXPECT_EQ(Needed(ChipType::Yogurt), 1) << "a goal that is met stays so";
}

TEST_F(AfterAMove, MossGrowsBackWhenItIsLeftAlone) {
    Deal(". Moss . . / c c a c");
    // The match passes under b2 and takes a layer. The moss doesn't grow back in the same move,
    // but in the next, when nothing has touched it.
    Swap("d1", "c1");
    EXPECT_TRUE(Shows(". Moss1 . . / _ _ _ a"));
    PassMove();
    EXPECT_TRUE(Shows(". Moss2 . . / _ _ _ a"));

    Deal("Moss . . . / c c | c");
    Swap("d1", "c1"); // with a cracker, whose blast doesn't reach it
    EXPECT_EQ(At("a2").GetChip()->Layers(), 1);
    PassMove();
    EXPECT_EQ(At("a2").GetChip()->Layers(), 2);
}

TEST_F(AfterAMove, AnIcebergFreezesUpToItsLimitUnlessItIsStunned) {
    // The iceberg fills a1 to b2 and may throw at three cells, but only c1 can take ice: c2 is
    // locked, d2 holds a nut, and d1 is already at the limit of 2.
    Deal("# # c+LockAbility1 Nut / Iceberg+icebergSpawnCount=3+icebergMaxFreezeLevel=2 # a b+Ice2");
    PassMove();
    const char* const frozenOnce = "# # c+LockAbility1 Nut / Iceberg # a+Ice1 b+Ice2";
    EXPECT_TRUE(Shows(frozenOnce));
    // b2 is one of the iceberg's own cells. The blast stuns it for the three moves that follow, so
    // c1 keeps its single layer.
    Explode("b2");
    for (int move = 0; move < 3; ++move) PassMove();
    EXPECT_EQ(At("c1").GetFirstSlotAbility()->Layers(), 1);
    // The first of these moves brings c1 to Ice2, and the second shows that it goes no further.
    for (int move = 0; move < 2; ++move) {
        PassMove();
        EXPECT_TRUE(Shows("# # c+LockAbility1 Nut / Iceberg # a+Ice2 b+Ice2"));
    }
}

TEST_F(AfterAMove, ASnowballWhoseChipIsGoneLandsOnNothing) {
    Deal("# # . / Iceberg # a");
    SpendMove();
    Wait(0.35f);
    // Without a snowball still in the air the rest would prove nothing, hence an ASSERT.
    ASSERT_TRUE(At("c1").waitChip);
    At("c1").OnExplode();
    Settle();
    EXPECT_TRUE(Shows("# # . / Iceberg # _"));
}

TEST_F(AfterAMove, ASnailLeavesIceAndSleepsWhenItIsStuck) {
    // The wall to the right of b1 leaves the snail two cells to go between.
    Deal("c+Snail+afterMovingDelay=1+maxIceLevel=1+sleepMoves=1 a+borderR b");
    // It moves on the second and the fourth move, resting one move between, and ices the cell it
    // comes to rather than the one it left. Once both cells have their one layer it is stuck, and
    // from the sixth move it reads Snail1. Taking the ice off b1 wakes it again, as Snail2.
    for (const char* after :
         {"c+Snail2 a b", "c a+Ice1+Snail2 b", "c a+Ice1+Snail2 b", "c+Ice1+Snail2 a+Ice1 b", "c+Ice1+Snail2 a+Ice1 b",
          "c+Ice1+Snail1 a+Ice1 b", "c+Ice1+Snail1 a+Ice1 b", "c+Ice1+Snail1 a+Ice1 b"}) {
        PassMove();
        EXPECT_TRUE(Shows(after));
    }
    Explode("b1");
    PassMove();
    EXPECT_TRUE(Shows("c+Ice1+Snail2 a b"));
}

TEST_F(AfterAMove, ACrawlingSnailIgnoresBlastsButNotTheBroom) {
    Deal("c+Snail+sleepMoves=3 a", Goal(ChipType::Snail, 1));
    SpendMove();
    Wait(0.4f);
    // While it crawls the snail already belongs to b1, which is why it is struck there. The blast
    // is refused, but OnInteract takes a layer, so that a single blast afterwards collects it.
    EXPECT_FALSE(At("b1").OnExplode());
    At("b1").GetFirstSlotAbility()->OnInteract();
    Settle();
    EXPECT_TRUE(Shows("c a+Ice1+Snail1"));
    Explode("b1");
    EXPECT_EQ(Collected(ChipType::Snail), 1);
}

TEST_F(AfterAMove, ButterfliesComeAsLongAsTheyAreWantedAndChangeTheirChips) {
    Deal("c a b l g Nut",
         Goal(ChipType::Butterfly, 2) +
             R"(<ButterflySettings spawnCount="3" maxOnFieldCount="4" spawnStepDelay="1" moveStepDelay="2"/>)");
    // Three could come at once and four could be on the board, but the goal wants two, so two
    // come.
    PassMove();
    const auto first = Board()->GetItems<ButterflyAbility>();
    ASSERT_EQ(first.size(), 2u);
    // The cell is kept from before the move, to tell that the butterfly has really left it.
    const Ref<Slot> before = first[0]->GetSlot();
    PassMove();
    EXPECT_EQ(Count<ButterflyAbility>(), 2);
    EXPECT_FALSE(before->GetFirstSlotAbility());
    // The butterfly must also be drawn where its cell is, and not be left somewhere along its
    // flight.
    for (const auto& butterfly : first) EXPECT_EQ(butterfly->Position(), butterfly->GetSlot()->Position());
}

TEST_F(AfterAMove, ANewButterflyWithNowhereElseToGoComesToItsChipAndMayBeCaughtOnTheWay) {
    const std::string settings = Goal(ChipType::Butterfly, 2) + R"(<ButterflySettings maxOnFieldCount="4"/>)";
    Deal("c", settings);
    PassMove();
    EXPECT_EQ(At("a1").GetFirstSlotAbility()->Position(), At("a1").Position());
    Deal("c", settings);
    SpendMove();
    Wait(0.35f);
    EXPECT_TRUE(Control()->IsInputLocked());
    // Caught in flight, the butterfly must give the input back as well, or the player could not go
    // on.
    Explode("a1");
    EXPECT_FALSE(Control()->IsInputLocked());
    EXPECT_EQ(Collected(ChipType::Butterfly), 1);
}

TEST_F(AfterAMove, LizardsClimbPastWhatGivesWayAndEscapeAtTheTop) {
    // With none allowed on the field no new lizards come, and those that were dealt can be
    // followed one by one.
    const char* const noNewOnes = R"(<LizardSettings goal="9" max_on_field="0"/>)";
    Deal("a b+Ice1 l+LockAbility1 Ground1 g / Lizard0 Lizard1 Lizard2 Lizard3 Lizard4+borderU", noNewOnes);
    PassMove();
    // Lizards 0, 1 and 3 change places with what was above them, ice and ground included. The lock
    // holds back Lizard2, and the wall above e1 holds back Lizard4.
    EXPECT_TRUE(Shows("Lizard0 Lizard1 l+LockAbility1 Lizard3 g /"
                      "a+LizardHole b+Ice1+LizardHole Lizard2+LizardHole Ground1+LizardHole Lizard4+LizardHole"));
    PassMove();
    // The three in the top row have left, and the two that were held back remain. An escape takes
    // a lizard off the board without counting for the goal.
    EXPECT_EQ(Count<Lizard>(), 2);
    EXPECT_EQ(Collected(ChipType::Lizard), 0);
}

TEST_F(AfterAMove, NewLizardsTakeTheExtraHolesLastAndNeverOutnumberTheGoal) {
    // a1 is a common hole once its lizard has climbed; b1 is an extra one, whose lizards are of
    // kind 2.
    const char* const board = "a l / Lizard0 g+lizardExtBirth+lizardCol=2";
    Deal(board, R"(<LizardSettings goal="2" max_on_field="5"/>)");
    PassMove();
    // One climbed and one new make the two that the goal wants, so the extra hole stays empty
    // although five may be on the field. With a goal of 9 and room for three, it is used too.
    EXPECT_TRUE(Shows("Lizard0 l / Lizard0+LizardHole g+LizardHole"));
    Deal(board, R"(<LizardSettings goal="9" max_on_field="3"/>)");
    PassMove();
    EXPECT_TRUE(Shows("Lizard0 l / Lizard0+LizardHole Lizard2+LizardHole"));
}

TEST_F(AfterAMove, LifebuoysComeUpWithAColourAndALayer) {
    Deal("_+Water _+Water _+Water _+Lifebuoy1:c",
         Goal(ChipType::Lifebuoy, 3) + R"(<LifebuoySettings spawnCount="3" maxOnFieldCount="4"/>)");
    PassMove();
    PassMove();
    // One was dealt and three may come at a time, but the goal of three stops them before the four
    // that the board may hold.
    ASSERT_EQ(Count<Lifebuoy>(), 3);
    for (const Ref<Lifebuoy>& lifebuoy : Board()->GetItems<Lifebuoy>())
        lifebuoy->GetSlot()->OnMatchNear(lifebuoy->WantedColor());
    // One match of its own colour for each is enough to collect them, so the new ones came with a
    // single layer.
    EXPECT_EQ(Collected(ChipType::Lifebuoy), 3);
}

TEST_F(AfterAMove, ABeltCarriesChipsCoversAndGapsRound) {
    // Writes one cell of the belt; place is its position in the stream, counted from 0.
    const auto belt = [](const char* what, int place) {
        return what + std::string("+Transporter+streamNum=1+streamLen=") + std::to_string(place) + " ";
    };
    Deal(belt("c+Ice1", 0) + belt("_", 1) + belt("_+Stone2", 2) + belt("a", 3));
    PassMove();
    EXPECT_TRUE(Shows("a+Transporter c+Ice1+Transporter _+Transporter _+Stone2+Transporter"));
    PassMove();
    EXPECT_TRUE(Shows("_+Stone2+Transporter a+Transporter c+Ice1+Transporter _+Transporter"));
    // What rides on the cell must have arrived on the screen too, not just in the board's data.
    EXPECT_EQ(At("a1").GetFirstAbility()->Position(), At("a1").Position());
    EXPECT_FALSE(Control()->IsInputLocked());
}

TEST_F(AfterAMove, ABagThrowsPopcornThatTheGoalThenWantsUntilItIsBroken) {
    Deal("# # c a b / PopcornBox+popcornSpawnCount=2 # l g c",
         Goal(ChipType::Popcorn, 1) + Goal(ChipType::PopcornBag, 1, 2));
    PassMove();
    // Popcorn that is already collected is added in, as some may have gone before the move was
    // over.
    EXPECT_EQ(Count<Popcorn>() + Collected(ChipType::Popcorn), 2);
    // The 1 of the goal and the 2 thrown. The first blast doesn't change that; the second breaks
    // the bag and raises the need to 6.
    EXPECT_EQ(Needed(ChipType::Popcorn), 3);
    Explode("a2");
    EXPECT_EQ(Needed(ChipType::Popcorn), 3);
    Explode("b1");
    EXPECT_EQ(Needed(ChipType::Popcorn), 6);
    EXPECT_EQ(Collected(ChipType::PopcornBag), 1);
}

TEST_F(AfterAMove, TheRefillBringsNoMoreUmbrellasThanTheBoardMayHave) {
    // Eight empty cells below one source leave room for more than two umbrellas, and the goal's
    // sum of 9 would want them. max_on_field is what stops them.
    Deal("_+birth / _ / _ / _ / _ / _ / _ / _", R"(<UmbrellaGoal sum="9" chance="100000" max_on_field="2"/>)");
    EXPECT_EQ(Count<Umbrella>(), 2);
}
