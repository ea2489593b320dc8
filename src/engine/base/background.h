#pragma once
#include "engine/base/event.h"

namespace engine {

// Work beside the game: reading, decoding. It must not touch anything that the main thread uses meanwhile.
namespace Background {
// Each lane is a thread, so that no picture waits for the disk to take a save.
enum class Lane { Files, Pictures };
// Runs `work` after all that its lane was given before, and `done` on the main thread at the start of a later frame.
void Run(std::function<void()> work, Action<> done, Lane lane = Lane::Files);
// Called at the start of every frame. On clocks set by hand it waits for all work, so that a test sees the same frames
// each time.
void Deliver();
// For who measures frames on such clocks: work takes as long as it does for a player.
inline bool takesItsTime = false;
} // namespace Background

} // namespace engine
