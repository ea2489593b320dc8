#pragma once

// The front door of everything that is seen: classes, and the step of a frame that draws.
namespace engine {

class World;

void AddDrawClasses();

// Lets the world draw itself in each frame: cameras in their order, then what lies over them all.
void DrawEachFrame(World& world);
// Whether the last frame drew anything new, so that Screen::Present has something to show.
bool HasDrawn();

} // namespace engine
