#pragma once
#include "hidden_object/ho_mode_type.h"
#include "prelude.h"

enum class BoosterType;
struct HiddenObjectCompleteData;
struct HiddenObjectFinishData;
struct HOInitializationData;

// What a won room yielded, worked out once for all fairs, wishes and outings that count something of it. What is paid
// is counted as it was paid, with the level's multiplier.
struct Harvest {
    Harvest(const HiddenObjectFinishData& finish, const HiddenObjectCompleteData& complete);

    int multiplier;                 // 1 in most rooms; more with a stamp
    int things;                     // found
    int parts;                      // leaves, throws, a toy's missing parts: what outings count of each room
    int keys, coins;                // 0 if the room pays none
    int score, timeBonus;           // of its points
    int stars;                      // paid, and those that would have been if the room had any left
    std::optional<int> secondsLeft; // on the clock, without the multiplier; none in a room that has no clock
    int secondsSpent;               // of the time that it gave
    int attempt;                    // of this room since it was won last, beginning with 1
    HOModeType mode;
    static int Used(BoosterType helper);                   // how many of that kind
    static int PartsOf(const HOInitializationData& level); // a room that costs much energy counts twice
    static int PartsOfNext();                              // of the level that is chosen now
    int Shown(int amount) const { return multiplier ? amount / multiplier : 0; } // before the stamp falls
};
