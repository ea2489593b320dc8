#pragma once
#include "devtools/match3/bare_board.h"
#include "devtools/match3/board_text.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "match3/board/field_assistant.h"
#include "match3/input/booster_visitors.h"
#include "match3/input/control_assistant.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/session/session_assistant.h"
#include "support/game_test.h"

// A match-3 board as text (see board_text.h), a move, and the board afterwards:
//     Deal("c a c / a c a");
//     Swap("b1", "b2");
//     EXPECT_TRUE(Shows("_ _ _ / _ _ _"));
// Nothing comes in but at cells with "+birth", and nothing is shuffled unless the session is told that it may. Every
// step waits until the board is at rest, and fails if it never is.
struct BoardTest : GameTest {
    using Slot = Match3Engine::Slot;
    static constexpr int Moves = 20;

    BoardTest() {
        engine::Screen::Resize(1280, 720);
        engine::Input::Reset();
        engine::StartEngine(world);
        Clock::SetByHand(1 / 64.0);
        Random::Seed(1);
    }
    ~BoardTest() override { engine::Input::Reset(); }

    void Deal(std::string_view board, std::string_view settings = {}) {
        Match3Engine::BareBoard::Deal(Match3Engine::BoardText::Level(board, settings), Moves);
        Match3Engine::Session()->mayShuffle = false;
        Settle();
    }
    // An element for the settings; the second goal is number 2.
    static std::string Goal(int id, int count, int number = 1) {
        return "<Goal" + std::to_string(number) + " fruit=\"" + std::to_string(id) + "\" sum=\"" +
               std::to_string(count) + "\"/>";
    }

    // ---- Moves
    void BeginSwap(std::string_view from, std::string_view to) {
        const auto step = Match3Engine::BoardText::CellNamed(to) - Match3Engine::BoardText::CellNamed(from);
        Match3Engine::BareBoard::Swap(At(from), Match3Engine::Utils::SideOf(step));
    }
    void Swap(std::string_view from, std::string_view to) {
        BeginSwap(from, to);
        Settle();
    }
    void Tap(std::string_view cell) {
        Match3Engine::BareBoard::Tap(At(cell));
        Settle();
    }
    // Two taps, which set a bomb off.
    void Fire(std::string_view cell) {
        Match3Engine::BareBoard::Tap(At(cell));
        Tap(cell);
    }
    void Broom(std::string_view cell) {
        Match3Engine::Control()->SetVisitor(Match3Engine::HammerHandlerVisitor::GetInstance());
        Tap(cell);
    }
    // A blast of its own on one cell, and a move that does nothing else.
    void Explode(std::string_view cell) {
        ++Match3Engine::Session()->EventCount;
        At(cell).OnExplode();
        Settle();
    }
    void PassMove() {
        ++Match3Engine::Session()->EventCount;
        SpendMove();
        Settle();
    }
    static void SpendMove() {
        Match3Engine::Session()->Act([] { return true; });
    }
    void Settle() { EXPECT_EQ(Match3Engine::BareBoard::Settle(), "") << Match3Engine::BoardText::Now(); }
    void Wait(float seconds) { Frame(int(std::ceil(seconds * 64))); }

    // ---- What came of them
    static Slot& At(std::string_view cell) { return Match3Engine::BareBoard::SlotAt(cell); }
    static testing::AssertionResult Shows(std::string_view board) {
        if (Match3Engine::BoardText::Shows(board)) return testing::AssertionSuccess();
        return testing::AssertionFailure() << "the board is\n" << Match3Engine::BoardText::Now();
    }
    static int MovesMade() { return Moves - Match3Engine::Session()->MovesCount(); }
    static int Collected(int goalId) { return Match3Engine::Logic()->GetCollectingProgressData(goalId)->collectedNow; }
};
