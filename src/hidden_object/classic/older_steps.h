#pragma once
#include "prelude.h"

// For journeys. `find`, `miss` and `seconds` work in the older game as in any level.
//     older taught               no lesson of it comes any more
//     older 3 words              from the garden into that room, until it takes taps; also: silhouette, garbage, reverse, speed
//     older leave                back to the garden
//     wait older playing         it takes taps; also: left
//     expect older bonus 6       how often the next find counts
//     older_coins 900            of its purse; also older_stars, older_things (found in all levels), older_drops, older_clocks
namespace OlderSteps {
void Add();
Routine Find(int count); // -1: all
float SecondsLeft();
void AddSeconds(float seconds);
} // namespace OlderSteps
