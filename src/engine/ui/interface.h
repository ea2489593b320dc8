#pragma once

// The front door of everything that is touched: fingers and keys, canvases, controls, layouts.
namespace engine {

class World;

void AddInterfaceClasses();

// What the interface does in each frame. The app calls it once for its world, after Input::Start and Pointers::Start.
void StartInterface(World& world);

} // namespace engine
