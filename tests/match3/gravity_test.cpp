/*
 * Lets chips fall on boards written as text and compares what is left. Deal sets up a board and
 * Shows compares it; tests that look into the fall itself run single frames. The last test needs
 * no falling: it counts what the weighted refill draws.
 */
#include "match3/board/chip_set.h"
#include "match3/board/gravity.h"
#include "support/board_test.h"

using namespace Match3Engine;

struct Gravity : BoardTest {};

TEST_F(Gravity, ChipsFallStraightAndSlideOnlyWhereNothingComesFromAbove) {
    // Rows are written from the top, "_" is an empty slot and "." a hole. In the case of the
    // column that fills itself, b first drops two rows to the bottom right, and only then does l
    // slide into the slot above it.
    const struct {
        const char *what, *before, *after;
    } boards[] = {
        {"down", "c / a / _ / _", "_ / _ / c / a"},
        {"not across a hole", "c / . / _", "c / . / _"},
        {"nor a wall", "c / _ / _+borderU", "_ / c / _"},
        {"under a hole", "c . / a _", "_ . / a c"},
        {"under a wall", "c b / a _+borderU", "_ b / a c"},
        {"not round two walls", "c+borderR+borderD . / a _", "c . / a _"},
        {"not into a column that fills itself", "l b / c _ / a _", "_ _ / c l / a b"},
        {"nor under a birth point", "c _+birth / a _", "c ? / a ?"},
        {"upwards", "_+gravitySide=1 / c+gravitySide=1", "c / _"},
        {"round a corner", "c . . / _+gravitySide=3 _+gravitySide=3 _+gravitySide=3", "_ . . / _ _ c"},
    };
    for (const auto& board : boards) {
        Deal(board.before);
        EXPECT_TRUE(Shows(board.after)) << board.what;
    }
}

TEST_F(Gravity, TheBoardIsNeverStillWhileItFills) {
    Deal("c+birth / a / b / l / |");
    BareBoard::Tap(At("a1"));
    BareBoard::Tap(At("a1"));
    for (int frames = 0; !Session()->CanIWait(); ++frames) {
        // A board that never comes to rest fails here instead of looping forever.
        ASSERT_LT(frames, 1000);
        Frame();
    }
    EXPECT_EQ(BareBoard::Unrest(), "");
    EXPECT_TRUE(Shows("? / ? / ? / ? / ?"));
}

TEST_F(Gravity, AChipFallsFasterAndFasterAndLandsWithASquash) {
    Deal("c / a / b / l");
    const Ref<Chip> top = At("a4").GetChip();
    for (const char* cell : {"a1", "a2", "a3"}) At(cell).GetChip()->HideChip();
    Frame();
    // Each frame must cover more than the one before; exchange hands out the old step while
    // storing the new one. The loop stops 0.3 above the goal, before landing can shorten a step.
    for (float last = 0; top->Object().LocalPosition().y > 0.3f;) {
        const float before = top->Position().y;
        Frame();
        ASSERT_GT(before - top->Position().y, std::exchange(last, before - top->Position().y));
    }
    Frame(4);
    EXPECT_TRUE(top->IsAnimationPlaying("BumpDown"));
    EXPECT_EQ(top->Position(), At("a1").Position());
}

TEST_F(Gravity, AChipThatGoesInMidFallGivesItsHoldBack) {
    Deal("c / a / b");
    At("a1").GetChip()->HideChip();
    Frame(3);
    ASSERT_EQ(Session()->gravity.Count(), 2);
    // Slots own chips that are still on their way: a already belongs to a1 and c to a2. One is
    // hidden, the other goes with an explosion, and both must lower the count.
    At("a1").GetChip()->HideChip();
    At("a2").OnExplode();
    Frame();
    EXPECT_EQ(Session()->gravity.Count(), 0);
}

TEST_F(Gravity, TheRefillGoesByTheWeights) {
    Deal("c");
    ChipSet::Clear();
    EXPECT_EQ(ChipSet::GetRandomChipId(), 0);
    for (const auto& [id, weight] : {std::pair{1, 30}, {2, 0}, {3, 70}}) ChipSet::AddChip(id, weight);
    int counts[4] = {};
    for (int i = 0; i < 4000; ++i) ++counts[ChipSet::GetRandomChipId()];
    // The weights add up to 30 + 100 + 70 = 200, so 4000 draws give 4000 * 30 / 200 = 600 of the
    // first.
    EXPECT_NEAR(counts[1], 600, 100);
    EXPECT_NEAR(counts[2], 2000, 150); // no weight counts as 100
    ChipSet::AddLevelChip(4, 10);
    EXPECT_EQ(ChipSet::GetRandomColorId(), 4); // although none falls any more
}
