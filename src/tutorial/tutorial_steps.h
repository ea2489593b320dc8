#pragma once
#include "devtools/finger.h"

// For whoever plays without a player.
// Whether a tutorial runs, also while it has nothing to ask for.
bool IsTutorialRunning();
// What it wants of the fingers right now; none while there is only to wait, and without a tutorial.
std::optional<Gesture> TutorialWish();

// Steps of a journey:
//     wait tutorial Combo      that one shows a step (in the garden: the name of its layout); without a key, any does
//     obey                     does what the step asks for, once
//     follow                   plays the running tutorial to its end
//     expect tutorial Combo seen
//     tutorial Combo Miss unseen   as if the player had never seen these; also: tutorial all unseen
void AddTutorialSteps();
