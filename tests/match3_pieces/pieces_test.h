#pragma once
#include "support/board_test.h"

// Boards of one row or a few, on which little falls.
struct PiecesTest : BoardTest {
    // What a match of that colour in a neighbouring cell does to this one.
    void MatchBeside(std::string_view cell, int color = 0) {
        ++Match3Engine::Session()->EventCount;
        At(cell).OnMatchNear(color);
        Settle();
    }
    // As a boat or a turtle does it.
    void Clear(std::string_view cell) {
        ++Match3Engine::Session()->EventCount;
        if (At(cell).GetChip()) At(cell).GetChip()->OnClear();
        At(cell).OnClear();
        Settle();
    }
    template <class T> static int Count() { return Match3Engine::Board()->GetCachedItemsCount<T>(); }
    static int Needed(int goalId) { return Match3Engine::Logic()->GetCollectingProgressData(goalId)->need; }
};
