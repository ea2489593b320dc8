#pragma once

namespace engine {

// How many pixels the quickest picture in view went between the last two frames that were drawn.
float LastMotion();

} // namespace engine
