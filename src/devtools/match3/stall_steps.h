#pragma once
#include "prelude.h"

// "stall" opens the window of the coming level, and "match3 14" goes from the garden straight into that level. "move",
// "move 5" and "move all" drag the machine player's next swaps, the last until the level is won or lost. "moves 3"
// leaves the level so many; "wait turn" waits until the board takes touches; "expect match3 15" asks for the coming
// level. "radar BuyBoosterDialog" opens that window about a booster.
void AddStallSteps();

namespace Match3Engine {

class MachinePlayer;
bool BoardTakesTouches();
bool BoardIsInPlay(); // neither won nor out of moves
// With a finger, if the player sees a move.
Routine TryToMove(MachinePlayer& player);

} // namespace Match3Engine
