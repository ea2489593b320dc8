#pragma once
#include "engine/draw/texture_file.h"

namespace engine {

// The picture at a half, a quarter, ... of its size, for drawing it small, `count` times. Made here rather than
// by the driver, as those without a card take many times as long. May run on any thread.
std::vector<Pixels> SmallerLevels(const Pixels& picture, int count = 4);

} // namespace engine
