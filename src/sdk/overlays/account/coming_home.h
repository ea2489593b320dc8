#pragma once
#include "prelude.h"

// A new garden waits for whoever has one already, on another device or as somebody who played here before: he finds it
// by the door of the welcome window, before the story begins.
namespace ComingHome {

// Calls back when the story may go on: at once in a garden that isn't new, unless another device has signed this one
// out. Whoever asks while the player still thinks hears nothing.
void AskFirst(Action<> goOn);
bool IsNewGarden(); // its story hasn't begun

// He has just been where he could have found his garden, and wants to play as a guest. The next start asks him.
void LetGuestBegin();

} // namespace ComingHome
