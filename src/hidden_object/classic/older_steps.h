#pragma once
#include "prelude.h"

// For journeys. `find`, `miss` and `seconds` work in the older game as in any level.
//     older taught               no lesson of it comes any more
//     older 3 words              into that room, until it takes taps; also: silhouette, garbage, reverse, speed
//     older leave                back to the garden
//     older activate 1           brings the rest of that collection home, and activates it
//     wait older playing         it takes taps; also: left
//     expect older bonus 6       how often the next find counts
//     expect older activated 1   that collection
//     expect older garden_unchanged   since he first went to a room, but for times of saving
//     older_coins 900            of its purse; also older_stars, older_drops, older_clocks, and older_things,
//                                which were found in all levels
//     league                     the week's window, as testers open it
//     expect league Done         how far the player was led in
//     finds 90                   in his best play of the first room; "expect finds 95" asks for all rooms together
//     lesson HOTutorial          goes on in the next level
namespace OlderSteps {
void Add();
Routine Find(int count); // -1: all
bool TakesTaps();        // a level is there, and no window or lesson holds it
void TeachEverything();
void BringToLife(int collection); // and home what is still missing of it
float SecondsLeft();
void AddSeconds(float seconds);
} // namespace OlderSteps
