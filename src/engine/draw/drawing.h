#pragma once
#include <memory>

// The front door of everything that is seen: classes, and the step of a frame that draws.
namespace engine {

class Surface;
class World;

void AddDrawClasses();

// Lets the world draw itself in each frame: cameras in their order, then what lies over them all.
void DrawEachFrame(World& world);
// Whether the last frame drew anything new, so that Screen::Present has something to show.
bool HasDrawn();
// What is on the screen, to stand there while all changes beneath it; none without a card.
std::shared_ptr<Surface> CopyOfScreen();
// The first copies have to wait for their memory: makes one ready ahead, and tells whether it did.
bool PrepareCopies();

} // namespace engine
