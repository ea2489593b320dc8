#pragma once
#include <string>

// Steps of a journey that plays with the game's server:
//     server off        nobody answers any more; `server on` ends every trouble
//     server slow 5     each answer takes so many seconds of game time
//     server lossy 10   of so many requests one gets lost, late, cut off or sent twice
//     conflict 12       another device of this player has saved a garden of that day, and now this one saves
//     expect server online    it answered last time; or offline
//     elsewhere level ho_1_gates words | find all | wait object EndLevelDialog
//                       another device, which has what this one saved last, plays so far while this one lies on the
//                       table
//     neighbour player named | wait scene GardenScene | tickets 5
//                       somebody else's game on this one's server; his garden is there again the next time
//     valley shared     this one's own server counts as one that others know, so that its links lead somewhere
//     save lost         as the first step after `restart`: the save and its copy are gone
void AddNetworkSteps();

// For testers: a push with a present, by its token; none ever arrives here.
void BringPush(const std::string& token);
