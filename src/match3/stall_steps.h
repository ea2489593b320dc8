#pragma once
#include "prelude.h"

// Steps of a journey at Maud's stall:
//     stall                            opens the window of the coming level
//     match3 14                        from the garden straight into that level
//     move                             drags the machine player's next swap; also: move 5, move all
//     moves 3                          leaves the level so many
//     wait turn                        the board takes touches
//     expect match3 15                 the coming level
//     booster Radar BuyBoosterDialog   that window, about that booster
void AddStallSteps();

namespace Match3Engine {

class MachinePlayer;
bool BoardTakesTouches();
bool BoardIsInPlay(); // neither won nor out of moves
// Shows that level, whichever is the coming one, until its board takes touches.
Routine ShowMatch3Level(int level);
// With a finger, if the player sees a move.
Routine TryToMove(MachinePlayer& player);

} // namespace Match3Engine
