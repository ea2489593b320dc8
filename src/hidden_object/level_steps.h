#pragma once
#include "economy/booster_type.h"
#include "hidden_object/ho_mode_type.h"

// Steps of a journey in hidden-object levels. Tests and benchmarks start the same routines.
//     level ho_3_greenhouse silhouette   from the garden straight into that room and mode, until it takes taps
//     level ho_1_gates words 2 Clock     in that layout (from 1), and with boosters taken along
//     level ho_6_attic words everything  all that lies in the room is wanted
//     find 3                             taps so many wanted things where they are, dragging the room if need be
//     find all
//     miss 4                             taps beside everything, in quick succession
//     wheel 2                            turns the mouse's wheel by so many notches, up to come closer
//     clock 2                            leaves the level no more seconds than that; also: seconds 2
//     expect found 3                     so many are collected
//     expect clock 40 45                 the seconds that are left lie between these
//     wait level running                 it takes taps; also: wait level won
//     expect wins 5                      levels won, and starts, in all rooms
//     expect streak 2                    wins in a row; a level that is cut short ends them
class IHiddenObject;

namespace LevelSteps {

void Add();

// A level by the room's own rules; a mode that this lacks gets a task and a time all the same. With
// `everything` in it, all things that may lie in the room are wanted.
struct Choice {
    std::string bundle;
    HOModeType mode = HOModeType::words;
    std::optional<int> layout; // from 0; none: as chance has it
    bool everything = false;
    std::vector<BoosterType> takenAlong;
};
Routine Enter(Choice choice); // by way of the garden, and with the energy for it
Routine GoHome();
Routine Find(int count); // -1: all. Throws when a tap on one doesn't find it
Routine Miss(int count);
// For who takes it as it comes: one tap on a wanted thing, after dragging it into view.
bool IsAnyWanted();
// Drags the room until the thing lies clear of the HUD, or nothing takes taps any more.
Routine BringIntoView(Shared<IHiddenObject> item, std::function<bool()> takesTaps);
float EffortOfNext(); // the share of first looks that miss it
Routine TryToFind();

} // namespace LevelSteps
