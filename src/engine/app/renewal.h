#pragma once
#include "engine/base/event.h"
#include "engine/scene/world.h"

// The game begins anew in its own window.
namespace engine::Renewal {
// Asks for it: at the end of the frame all that lives ends as if the process did, with all assets and whoever waits for
// an answer; `between` is called when nothing lives, and the first scene comes as at the start.
void Ask(std::string firstScene, Action<> between);
// What the app does after each frame; true when the world is a new one.
bool Do(World& world);
} // namespace engine::Renewal
