#pragma once
#include "prelude.h"

// Another garden comes into the running game: the game begins anew with the save that lies on the device now, in the
// same window, as at any start. With the last garden ends all that lives in a scene or is kept across scenes, every
// window, controller and asset, and whoever waits for an answer; so nobody has to forget it by himself.
//
// What outlives a garden:
//  - window, sound card, language, preferences: they are the device's, whoever plays;
//  - the valley inside the game: it holds all gardens of the house;
//  - `GlobalStorageController`: on a full device the next garden lies only there;
//  - the link that opened the game, until somebody has played: it is for whoever opened it;
//  - the older game's purse and rooms, which only testers open: they were never part of a garden;
//  - the outside services that `services/` stands in for: they know by themselves who is signed in.
namespace BeginAnew {
// At the end of this frame; until then nothing is saved. `whenThere` is called once the garden has come.
void Now(Action<> whenThere = {});
void InSameGarden(Action<> whenThere = {}); // a tester has only changed its save
void IsThere();                             // the scene loader says so once the garden has come
// What main has to set up before each first scene.
inline Action<> prepare;
} // namespace BeginAnew
