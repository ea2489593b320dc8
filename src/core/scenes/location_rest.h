#pragma once

#include "prelude.h"

// The location while something that has no location takes the screen: a level at the stall, the older game. Nobody
// moves in it, nothing of it is seen, and nothing in it calls the player. It sleeps until the last hold is given back.
namespace LocationRest {
[[nodiscard]] Hold Take();
}
