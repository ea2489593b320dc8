#pragma once
#include "engine/base/event.h"

namespace engine {

// Work beside the game: reading, decoding. It must not touch anything that the main thread uses meanwhile.
namespace Background {
// Runs `work` on the worker thread, one after another, and `done` on the main thread at the start of a later frame.
void Run(std::function<void()> work, Action<> done);
// Called at the start of every frame. On clocks set by hand it waits for all work, so that a test sees the same frames
// each time.
void Deliver();
} // namespace Background

} // namespace engine
