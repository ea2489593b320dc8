#pragma once
#include "prelude.h"

namespace Match3Engine {

class Slot;

// Where so many rockets do most for the goals that are still open: a slot for each, in the order of firing. What needs
// several hits stands there several times. All are reserved; there are none when no goal is open.
std::vector<Ref<Slot>> ChooseRocketTargets(int rocketCount);

} // namespace Match3Engine
