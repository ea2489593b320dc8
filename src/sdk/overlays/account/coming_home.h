#pragma once
#include "prelude.h"

// A new garden waits for whoever has one already, on another device or as somebody who played here before: he finds it
// by the door of the welcome window, before the story begins.
namespace ComingHome {

// Calls back when the story may go on: at once in a garden that isn't new, unless another device has signed this one
// out. Whoever asks while the player still thinks hears nothing.
void AskFirst(Action<> goOn);
bool IsNewGarden(); // its story hasn't begun

// What the player says of himself before the garden is there in which it counts. The next start asks him again.
enum class Said {
    Nothing,
    HasGarden,   // somewhere else: on the welcome window
    PlaysAsGuest // though he has just been where he could have found his garden
};
inline Said said = Said::Nothing;

} // namespace ComingHome
