#pragma once
#include "engine/scene/world.h"
#include "match3/board/slot.h"

// A board without the game around it, and a hand to play it with: for tests, journeys and benchmarks.
namespace Match3Engine::BareBoard {

// For a command of its own: starts the game's classes and a world in which nothing is seen and time is turned by hand.
class Unseen {
public:
    Unseen();

private:
    engine::World world;
};

// Builds the level and shows it; where the world has no match-3 yet, it gets it. Nobody judges it: it goes on when
// its goals are met or its moves are out. `capacity`: the energy for a rainbow, 0 for none.
void Deal(Shared<FieldData> level, int moves, int capacity = 0);

// By its name, "b3". Throws for a hole.
Slot& SlotAt(std::string_view cell);
// What a finger would do, without one.
void Swap(Slot& from, Side side);
void Tap(Slot& slot);

// What is still going on, in words; empty when nothing is and every piece lies in its cell.
std::string Unrest();
// Runs frames until that has been so for `calm` seconds. Answers what was still going on after two minutes.
std::string Settle(float calm = 0.6f);
// The same, no longer than a player has to wait, and for a shuffle if the board needs one.
std::string SettleForMove();

// "board c a c / a c a" deals, "swap b1 b2", "poke a1" (a tap), "broom a1", "wait rest",
// "expect board c c c / ...". They begin with "scene BareBoard".
void AddJourneySteps();

} // namespace Match3Engine::BareBoard
