#pragma once
#include "match3/levels/level_data.h"

// How hard the stall's levels are for the machine player, on the real board.
namespace Match3Engine::LevelTable {

// The cooked ladder, and the level of one of its entries.
std::vector<Match3Level::LevelBalance> Ladder();
Shared<FieldData> LevelOf(const Match3Level::LevelBalance& entry);

// Plays one game without a limit, in the world that there is, and answers the fewest moves with which it would have
// been won: one run tells the wins for any limit. Whoever hasn't won with GivingUp moves never does.
constexpr int GivingUp = 70;
int MovesNeeded(const Match3Level::LevelBalance& entry, int game);

// The share of its games that the machine should win: ten levels rise, rest in their middle, and end with a wall.
float WantedWins(int number);

// Prints the table of those levels, and for each the first board that was given up. Uses all cores, and answers the
// process's exit code: 1 if a board hung or logged an error, or a level is won less than one time in four.
int Command(int games, int first, int last);

} // namespace Match3Engine::LevelTable
