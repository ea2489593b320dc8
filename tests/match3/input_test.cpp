/*
 * Plays the board through touch events, from the screen point to the finished move. Finger turns a
 * cell into a screen position, feeds one phase and runs a frame; Touch joins a press and a lift.
 * Selected then tells what the default handler holds, while the boosters are tried by changing the
 * current handler. Settle must come before the board is compared, as swaps and falls take time.
 */
#include "match3/input/default_handler_visitor.h"
#include "match3/looks/field_camera.h"
#include "support/board_test.h"

using namespace Match3Engine;
using Phase = engine::Touch::Phase;

// With a real finger.
struct BoardInput : BoardTest {
    // The offset is in world units from the middle of the cell. Each phase gets its own frame, so
    // it is handled before the next one arrives.
    void Finger(Phase phase, std::string_view cell, Vector3 aside = {}) {
        engine::Input::FeedTouch(1, phase, FieldCamera::WorldToScreenPoint(At(cell).Position() + aside).XY());
        Frame();
    }
    void Touch(std::string_view cell) {
        Finger(Phase::Began, cell);
        Finger(Phase::Ended, cell);
    }
    static std::string Selected() {
        const Ref<Slot> slot = DefaultHandlerVisitor::GetInstance().GetSelectedSlot();
        return slot ? BoardText::NameOf(slot->Cell()) : "";
    }
};

TEST_F(BoardInput, ADragSwapsOnceItHasLeftTheCellAndOnlyOnce) {
    Deal("c c a c l l a l");
    Finger(Phase::Began, "c1");
    // The swap starts between 0.38 and 0.42 from the middle. With 0.42 across and 0.2 up, the
    // larger part gives the direction.
    Finger(Phase::Moved, "c1", {0.38f, 0});
    EXPECT_TRUE(Session()->CanIWait());
    Finger(Phase::Moved, "c1", {0.42f, 0.2f});
    EXPECT_FALSE(Session()->CanIWait());
    Settle();
    // The same finger goes on to h1. A second swap, of g1 and h1, would have made three l, so
    // their survival shows that there was none.
    Finger(Phase::Moved, "h1");
    Finger(Phase::Ended, "h1");
    Settle();
    EXPECT_TRUE(Shows("_ _ _ a l l a l"));
    EXPECT_EQ(Selected(), "");
}

TEST_F(BoardInput, AQuickSwipeInASlowFrameSwaps) {
    Deal("c c a c");
    // All three phases are fed before a frame runs, so none may be lost.
    for (const auto& [phase, cell] : {std::pair{Phase::Began, "d1"}, {Phase::Moved, "c1"}, {Phase::Ended, "c1"}})
        engine::Input::FeedTouch(1, phase, FieldCamera::WorldToScreenPoint(At(cell).Position()).XY());
    Frame(2);
    Settle();
    EXPECT_EQ(MovesMade(), 1);
}

TEST_F(BoardInput, TapsSelectAndSwap) {
    Deal("l g b l / c c a c");
    // A second tap on a cell lets it go. b2 touches a1 only at a corner and d1 is far from b2, so
    // the choice just moves on; c1 is beside d1, so they swap.
    for (const auto& [cell, selected] :
         {std::pair{"a1", "a1"}, {"a1", ""}, {"a1", "a1"}, {"b2", "b2"}, {"d1", "d1"}, {"c1", ""}}) {
        Touch(cell);
        EXPECT_EQ(Selected(), selected);
    }
    Settle();
    EXPECT_EQ(MovesMade(), 1);
}

TEST_F(BoardInput, ALockedBoardSeesNoFingerAndRemembersNone) {
    Deal("c c a c");
    Finger(Phase::Began, "c1");
    // Taken between press and lift: the board misses the end of this touch and must not keep its
    // beginning.
    Hold hold = Control()->busy.Take();
    Finger(Phase::Ended, "c1");
    Touch("a1");
    EXPECT_EQ(Selected(), "");
    hold.Release();
    Finger(Phase::Began, "d1", {2, 0}); // beside the board
    Finger(Phase::Moved, "d1", {2.2f, 0});
    Finger(Phase::Ended, "d1", {2.2f, 0});
    At("a1").locked = true;
    Touch("a1");
    EXPECT_EQ(Selected(), "");
    At("a1").locked = false;
    Settle();
    EXPECT_TRUE(Shows("c c a c"));
}

TEST_F(BoardInput, TheBroomStrikesOnceAndStaysInHandAfterAMiss) {
    Deal("c _ a b");
    Broom("b1");
    EXPECT_FALSE(Control()->IsCurrentHandlerDefault());
    // Striking b1 hit an empty slot, so the broom is still in hand for a1. The tap on c1 comes
    // after it is spent and only selects.
    Touch("a1");
    Touch("c1");
    Settle();
    EXPECT_TRUE(Shows("_ _ a b"));
    EXPECT_TRUE(Control()->IsCurrentHandlerDefault());
    EXPECT_EQ(MovesMade(), 0);
}

TEST_F(BoardInput, TheFreeSwapNeedsNoMatchAndEndsWithItself) {
    const auto freeSwap = [this](const char* first, const char* second) {
        Control()->SetVisitor(SwapBoosterHandlerVisitor::GetInstance());
        Touch(first);
        Touch(second);
        Settle();
        EXPECT_TRUE(Control()->IsCurrentHandlerDefault());
    };
    // The first two pairs change places without a match. The third has a wall between and the
    // fourth is diagonal, so they stay, yet the booster ends all the same. The last swap is an
    // ordinary one and goes back.
    Deal("c a+borderR b / 1 2 l");
    freeSwap("a2", "b2");
    freeSwap("a1", "b1");
    freeSwap("b2", "c2");
    freeSwap("a2", "b1");
    Swap("c1", "c2");
    EXPECT_TRUE(Shows("a c b / 2 1 l"));
    EXPECT_EQ(MovesMade(), 0);

    const auto* corner =
        SwapBoosterHandlerVisitor::CheckPatternForMask(SwapBoosterHandlerVisitor::GetSlotMask(At("a2")));
    EXPECT_STREQ(corner->name, "5");
    EXPECT_EQ(corner->rotation, 180);
}
