#pragma once
#include "match3/board/side.h"

#include <optional>

namespace Match3Engine {

class Slot;

// Equal chips around one slot: a line of three or more through it, or a square.
struct Solution {
    bool waiting = false; // it touches an equal chip that is still busy; nothing else is known of it then
    int potencial = 0;    // the chips of its lines, and one for each square
    int id = 0, x = 0, y = 0;
    bool v = false, h = false;          // it has a line that way
    int tV = 0, bV = 0, rH = 0, lH = 0; // equal chips upwards, downwards, to the right and left
    int squares = 0;
    // Its other cells: to the right, left, up and down, then the corners of its squares.
    std::vector<Point> slots;
};

// A swap that would make a shape.
struct Move {
    int fromX = 0, fromY = 0, toX = 0, toY = 0;
    Solution solution;
};

// The shape around a slot's chip, if it has one.
std::optional<Solution> MatchAnaliz(const Slot& slot);
// The same unless it has to wait.
std::optional<Solution> ReadySolution(const Slot& slot);

// All shapes of the board; none at all while one of them has to wait.
std::vector<Solution> FindSolutions();
// All swaps of two chips that make a shape: those to the right first, then those upwards.
std::vector<Move> FindMoves();

} // namespace Match3Engine
