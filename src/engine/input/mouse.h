#pragma once

namespace engine::Input {

// Whether the player has a mouse: one has moved without a button, or its wheel has turned.
bool HasMouse();

} // namespace engine::Input
