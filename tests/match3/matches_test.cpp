/*
 * Makes swaps on boards written as text and compares what remains after matches, new pieces and
 * falls. Most tests deal, swap and compare, and count moves to see whether the swap was paid for;
 * the last one begins a swap and looks at it before it has ended.
 */
#include "match3/session/animation_assistant.h"
#include "support/board_test.h"

using namespace Match3Engine;

struct Matches : BoardTest {};

TEST_F(Matches, EachShapeMakesItsPiece) {
    // In "four in a row" c comes down to b1 and completes the line, so the new piece stands there.
    // The a that went up to b2 can't fall onto it and slides to c1, which has a hole above.
    const struct {
        const char *what, *before, *from, *to, *after;
    } shapes[] = {
        {"three", "l c g / c a c", "b2", "b1", "_ _ _ / l a g"},
        {"four in a row", ". c . . / c a c c", "b2", "b1", ". _ . . / _ - a _"},
        {"four in a column", ". c / . c / c a / . c", "a2", "b2", ". _ / . _ / a _ / . |"},
        {"five", ". . c . . / c c a c c", "c2", "c1", ". . _ . . / _ a 1 _ _"},
        {"a corner", ". c . . / . c . . / c a c c", "a1", "b1", ". _ . . / . _ . . / a 1 _ _"},
        {"six", ". c . . / . c . . / c a c c / . c . .", "b1", "b2", ". _ . . / . _ . . / _ 2 _ _ / . a . ."},
        {"seven", ". . c . . / . . c . . / c c a c c / . . c . .", "c1", "c2",
         ". . _ . . / . . _ . . / _ _ 3 _ _ / . . a . ."},
        {"a square", "c c . / c a c", "c1", "b1", "_ _ . / _ ^ a"},
        {"a square and one", "c c . / c a c / . c .", "b1", "b2", "_ _ . / _ ^2 _ / . a ."},
        {"a lone one beside a line stays", "c . . . / c c a c", "d1", "c1", "_ . . . / c _ _ a"},
    };
    for (const auto& shape : shapes) {
        SCOPED_TRACE(shape.what);
        Deal(shape.before);
        Swap(shape.from, shape.to);
        EXPECT_TRUE(Shows(shape.after));
        EXPECT_EQ(MovesMade(), 1);
    }
}

TEST_F(Matches, ASwapThatMakesNothingGoesBackForFree) {
    // On the second board c would complete three in a row, but the wall right of a forbids the
    // swap.
    for (const char* board : {"c a b / l g r", "c c a+borderR c / l g r b"}) {
        Deal(board);
        const std::string before = BoardText::Now();
        Swap("c2", Board()->FieldWidth() == 3 ? "b2" : "d2");
        EXPECT_TRUE(Shows(before));
        EXPECT_EQ(MovesMade(), 0);
    }
}

TEST_F(Matches, AChipMayBeMovedIntoAnEmptySlot) {
    Deal("c c _ c");
    Swap("d1", "c1");
    EXPECT_TRUE(Shows("_ _ _ _"));
    Deal("c a _ c");
    Swap("d1", "c1");
    EXPECT_TRUE(Shows("c a _ c"));
}

TEST_F(Matches, FallsMakeCascadesThatClimbAndCount) {
    // The swap lines up three c in the first column. Once they are gone, l falls to a2 beside the
    // other two, which makes the second match. The goal of 10 is more than the 3 collected.
    Deal("l . . / c . . / c . . / a l l / c . .", Goal(ChipType::Lemon, 10));
    Swap("a1", "a2");
    EXPECT_TRUE(Shows("_ . . / _ . . / _ . . / _ _ _ / a . ."));
    EXPECT_EQ(Collected(ChipType::Lemon), 3);
    EXPECT_GT(Session()->CascadePitch(), 0);
    EXPECT_EQ(MovesMade(), 1);
}

TEST_F(Matches, ASwapAnswersInTheFrameOfTheTouchAndAloneUntilItEnds) {
    Deal("c a c / a c a");
    const Ref<Chip> chip = At("b1").GetChip();
    const Vector3 before = chip->Position();
    BeginSwap("b1", "b2");
    EXPECT_GT(chip->Position().y, before.y);
    bool refused = false;
    // A second swap during the first is turned down at once, through its last callback, without a
    // frame in between.
    Animations()->SwapChipTo(*At("a1").GetChip(), Side::Top, {}, [&] { refused = true; });
    EXPECT_TRUE(refused);
    Settle();
    EXPECT_TRUE(Shows("_ _ _ / _ _ _"));
}
