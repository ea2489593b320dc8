/*
 * Plays small boards written as text and checks which cells each powerup empties, alone, in chains
 * and in pairs. A test deals a board, fires or swaps cells by name (column letter, then row
 * counted from the bottom), and once the board is at rest compares what is left with another text.
 * Meanwhile the fixture's witness listens on the event bus, so that blasts can be counted and
 * their energy summed. It lives as long as one test and keeps its tallies from deal to deal, so a
 * test either clears them or counts on from them.
 */
#include "match3/powerups/bomb_rocket.h"
#include "match3/powerups/line_bomb.h"
#include "match3/powerups/rainbow.h"
#include "support/board_test.h"

using namespace Match3Engine;

namespace {

// Keeps what the bus is told.
struct Witness : Watched, IMatch3BombHandler, IMatch3RainbowHandler {
    // Listens from the moment the fixture is built, before the test body deals its first board.
    Witness() { EventManager::AddHandler(static_cast<IMatch3BombHandler*>(this)); }
    void OnBombCollect(Bomb& bomb, ExplosionMixType mix) override {
        mixes.push_back(mix);
        energy += bomb.Energy;
    }
    void OnCollapseAllPowerups() override {}
    void OnRainbowCollect(Rainbow&) override { ++rainbows; }
    std::vector<ExplosionMixType> mixes;
    int energy = 0, rainbows = 0;
};

} // namespace

struct Powerups : BoardTest {
    // Fruit that neither falls nor matches by itself, so that what is left shows the blast: these two stand in the
    // middle cell and to its left.
    void DealAround(int size, const std::string& left, const std::string& middle, const std::string& settings = {}) {
        std::string text;
        for (int y = 0; y < size; ++y, text += '/')
            for (int x = 0; x < size; ++x) {
                // The left cell is replaced only if a text is given for it; with an empty one it
                // stays fruit, as for a bomb fired alone.
                const bool isMiddle = y == size / 2 && x == size / 2, isLeft = y == size / 2 && x + 1 == size / 2;
                // Five letters, shifted by two on each row: y = 0 reads c a b l g and y = 1 reads
                // b l g c a, so no cell has its like beside, above or below it.
                text += (isMiddle                  ? middle
                         : isLeft && !left.empty() ? left
                                                   : std::string(1, "cablg"[(x + 2 * y) % 5])) +
                        " ";
            }
        Deal(text, settings);
        // Locked once the board is dealt, so that emptied cells stay empty and can be counted.
        for (const Ref<Slot>& slot : Board()->allSlots) slot->lockGravity = true;
    }
    static int Emptied() {
        return int(std::ranges::count_if(Board()->allSlots, [](const Ref<Slot>& slot) { return !slot->GetChip(); }));
    }
    Witness witness;
};

TEST_F(Powerups, EachBombClearsItsReach) {
    // The number leaves out the bomb's own cell, which is added below: a line bomb takes the other
    // 12 cells of its line of 13.
    for (const auto& [bomb, cleared] : {std::pair{"|", 12}, {"^", 4}, {"1", 12}, {"2", 28}, {"3", 56}, {"4", 88}}) {
        DealAround(13, "", bomb);
        Fire("g7");
        EXPECT_EQ(Emptied(), cleared + 1) << bomb;
        EXPECT_EQ(MovesMade(), 1) << bomb;
    }
}

TEST_F(Powerups, AChainIsOfOneMove) {
    // The vase takes five: two of the first bomb, and three of the second only if it follows from the first.
    const auto brings = [this](const char* board, std::initializer_list<const char*> fired) {
        BareBoard::Deal(BoardText::Level(board), Moves, 5);
        // A shuffle of a board without a move would stir up what the fired bombs have left.
        Session()->mayShuffle = false;
        Settle();
        for (const char* cell : fired) Fire(cell);
        Wait(3);
        Settle();
        return std::ranges::count_if(Board()->allSlots,
                                     [](const auto& slot) { return slot->Holds(Constants::RAINBOW); });
    };
    // Here the bomb on a1 reaches the one on c1. In the second board g1 lies beyond that reach and
    // is fired by itself, so the two blasts don't add up and no rainbow appears.
    EXPECT_EQ(brings("1 c 1 a b . . l c a b g", {"a1"}), 1);
    EXPECT_EQ(brings("1 c a b . . 1 a b . . l c a b g", {"a1", "g1"}), 0);
}

TEST_F(Powerups, EachPairOfBombsHasItsBlast) {
    using enum ExplosionMixType;
    // Two line bombs take a row and a column that share one cell: 13 + 13 - 1 = 25. R3x1_vert
    // takes three of each, which share nine: 39 + 39 - 9 = 69.
    const struct {
        const char *a, *b;
        ExplosionMixType mix;
        int emptied, energy;
    } pairs[] = {
        {"|", "|", R1x1, 25, 2},      {"|", "1", R2x1_vert, 29, 3}, {"2", "|", R3x1_vert, 69, 5},
        {"|", "3", R4x1_vert, 89, 3}, {"1", "1", R2x2, 29, 4},      {"1", "2", R3x2_rad, 57, 4},
        {"3", "1", R4x2_rad, 89, 6},  {"2", "2", R3x3, 57, 6},      {"2", "3", R4x3_rad, 89, 5},
        {"3", "3", R4x4, 121, 9},     {"4", "4", R4x4, 121, 11},
    };
    for (const auto& pair : pairs) {
        SCOPED_TRACE(std::string(pair.a) + " with " + pair.b);
        DealAround(13, pair.a, pair.b);
        // The tallies start again for each pair, which must then be told of in a single call.
        witness.mixes.clear();
        witness.energy = 0;
        Swap("f7", "g7");
        EXPECT_EQ(witness.mixes, std::vector{pair.mix});
        EXPECT_EQ(Emptied(), pair.emptied);
        EXPECT_EQ(witness.energy, pair.energy);
        EXPECT_EQ(MovesMade(), 1);
    }
}

TEST_F(Powerups, AWideCrossClearsItsRowsFirst) {
    DealAround(5, "|", "2");
    BeginSwap("b3", "c3");
    // Stops between the halves of the blast: a2 lies in one of the three rows but in no cleared
    // column, c5 in a column but in no cleared row.
    Wait(0.42f);
    EXPECT_FALSE(At("a2").GetChip());
    EXPECT_TRUE(At("c5").GetChip());
    Settle();
    EXPECT_TRUE(Shows("c _ _ _ g / _ _ _ _ _ / _ _ _ _ _ / _ _ _ _ _ / l _ _ _ b"));
}

TEST_F(Powerups, ALineBombTurnsWithEveryMoveAndFiresAcrossAnother) {
    Deal("c | a / b | l / g c a");
    PassMove();
    EXPECT_TRUE(Shows("c - a / b - l / g c a"));
    // The second move turns both bombs upright again. Fired from b3, the column alone would spare
    // a2 and c2; they go because b2, struck along its own line, fires across it.
    PassMove();
    for (const Ref<Slot>& slot : Board()->allSlots) slot->lockGravity = true;
    Fire("b3");
    EXPECT_TRUE(Shows("c _ a / _ _ _ / g _ a"));
}

TEST_F(Powerups, ABombSwappedWithFruitGoesOffAfterThatHasMatched) {
    Deal("c c | c g l", Goal(ChipType::Cherry, 9));
    Swap("c1", "d1");
    EXPECT_TRUE(Shows("_ _ _ _ g l"));
    EXPECT_EQ(Collected(ChipType::Cherry), 3);
    Deal("1 _ c a b");
    // The blast starts from b1, where the swap has carried the bomb, and so reaches two cells on
    // to d1. From a1 it would have ended at c1.
    Swap("a1", "b1");
    EXPECT_TRUE(Shows("_ _ _ _ b"));
    EXPECT_EQ(MovesMade(), 1);
}

TEST_F(Powerups, ABombIsSafeInTheEventThatMadeIt) {
    Deal("c a b");
    const Ref<Bomb> bomb = Board()->AddPowerup(0, 0, 1, true);
    // Struck before the board has moved on, the new bomb stays. Cleared after settling, it goes
    // off and takes both fruits.
    At("a1").OnExplode();
    Settle();
    EXPECT_TRUE(Shows("1 a b"));
    bomb->OnClear();
    Settle();
    EXPECT_TRUE(Shows("_ _ _"));
}

TEST_F(Powerups, ADoubleBombGoesOffAgainAfterTheRefillAndCountsOnce) {
    Deal("c+birth / a / b / l / 5", Goal(ChipType::Bomb_R5, 5));
    Fire("a1");
    EXPECT_EQ(witness.mixes.size(), 2u);
    EXPECT_EQ(Collected(ChipType::Bomb_R5), 1);
    EXPECT_EQ(MovesMade(), 1);
    Deal("5 a b l g");
    // Cleared directly and with no refill above it, the bomb is told of once more: 2 + 1 = 3.
    At("a1").GetChip()->OnClear();
    Settle();
    EXPECT_EQ(witness.mixes.size(), 3u);
}

TEST_F(Powerups, RocketsFlyToTheFirstGoalThenToTheSecond) {
    const std::string goals = Goal(ChipType::Lemon, 5) + Goal(ChipType::Grape, 5, 2);
    Deal("^ a b c l c g a", goals);
    Fire("a1");
    EXPECT_TRUE(Shows("_ _ b c _ c g a"));
    Deal("^ ^ a b c l c g a", goals); // three rockets, and the last finds no goal left
    Swap("a1", "b1");
    // The six empty cells are a1, b1, the neighbour c1, the lemon, the grape and one more for the
    // last rocket.
    EXPECT_EQ(Collected(ChipType::Lemon), 1);
    EXPECT_EQ(Collected(ChipType::Grape), 1);
    EXPECT_EQ(Emptied(), 6);
    Deal("^ | a b c l c g a", goals); // a bomb adds one
    Swap("a1", "b1");
    EXPECT_TRUE(Shows("_ _ _ b c _ c _ a"));
}

TEST_F(Powerups, NoRocketFliesWithoutAGoalOrWhereATutorialForbids) {
    Deal("^ a b c l");
    Fire("a1");
    EXPECT_TRUE(Shows("_ _ b c l"));
    Deal("^ a l c l", Goal(ChipType::Lemon, 5));
    // The nearer lemon is barred to rockets, so the one on e1 is struck instead.
    BombRocket::fueBlockedSlots = {&At("c1")};
    Fire("a1");
    EXPECT_TRUE(Shows("_ _ l c _"));
}

TEST_F(Powerups, ARainbowStrikesTheColourThatItIsSwappedWith) {
    Deal("* c a c b c", Goal(ChipType::FruitMix, 3));
    Swap("a1", "b1");
    EXPECT_TRUE(Shows("_ _ a _ b _"));
    EXPECT_EQ(Collected(ChipType::FruitMix), 1);
    EXPECT_EQ(witness.rainbows, 1);
    EXPECT_EQ(MovesMade(), 1);
}

TEST_F(Powerups, ARainbowTakesALayerOfIceFromItsColourAlone) {
    Deal("* c a c+Ice1 b c+Ice2 a+Ice1");
    // The bare cherry goes. Those under ice stay and lose one layer, so Ice1 leaves plain fruit
    // and Ice2 leaves Ice1.
    Swap("a1", "b1");
    EXPECT_TRUE(Shows("_ _ a c b c+Ice1 a+Ice1"));
}

TEST_F(Powerups, ARainbowOutlivesBlastsAndIsSweptAtTheCommonestColour) {
    Deal("1 * c l a b a l");
    Fire("a1");
    EXPECT_TRUE(Shows("_ * _ l a b a l"));
    // What is left is l a b a l, a tie of two and two, and the a's are the ones to go.
    Broom("b1");
    EXPECT_TRUE(Shows("_ _ _ l _ b _ l"));
}

TEST_F(Powerups, ARainbowScattersCopiesOfEveryBomb) {
    for (const char* kind : {"|", "1", "2", "3", "4", "5", "^"}) {
        DealAround(9, "*", kind, Goal(ChipType::Cherry, 99));
        // Read before the swap, which uses the bomb up. The goal of 99 is more than the 81 cells
        // hold.
        const int least = At("e5").GetChip<Bomb>()->mixBombRange.min;
        witness.mixes.clear();
        Swap("d5", "e5");
        EXPECT_GT(int(witness.mixes.size()), least) << kind;
        EXPECT_TRUE(Board()->GetChips<Bomb>().empty()) << kind;
        EXPECT_TRUE(Board()->GetChips<Rainbow>().empty()) << kind;
    }
}

TEST_F(Powerups, TwoRainbowsClearTheBoard) {
    DealAround(9, "*", "*", Goal(ChipType::FruitMix, 9));
    Swap("d5", "e5");
    EXPECT_EQ(Emptied(), 81);
    EXPECT_EQ(Collected(ChipType::FruitMix), 2);
}

TEST_F(Powerups, NothingOfABusyBoardReachesTheNext) {
    for (const char* pair : {"* *", "* 1", "^ ^", "| 3", "5 c"})
        for (const float seconds : {0.1f, 0.3f, 0.9f}) {
            Deal(std::string("?+birth ?+birth ?+birth / ? ? ? / ? ? ? / ") + pair + " ?", Goal(ChipType::Apple, 99));
            BeginSwap("a1", "b1");
            // The three waits cut the blast short at different stages; anything still pending then
            // has three seconds to disturb the new board.
            Wait(seconds);
            Deal("c a b / l g c");
            Wait(3);
            EXPECT_TRUE(Shows("c a b / l g c")) << pair << " after " << seconds;
            EXPECT_TRUE(Session()->CanIFinish());
            EXPECT_EQ(MovesMade(), 0);
        }
}
