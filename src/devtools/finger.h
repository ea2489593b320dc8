#pragma once
#include "tutorial/steps/step_data.h"

// Does that on the screen, as a hand would. A drag that `settles` stays so many seconds at its end, and has no swing.
Routine MakeGesture(Gesture gesture, float settles = 0);
inline Routine TapAt(Vector2 place) { return MakeGesture(Gesture::Tap(place)); }
