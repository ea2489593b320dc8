#pragma once

namespace engine {

class World;

void AddAnimationClasses();

// Moves tweens, then clips, animators, figures and particles, in every frame of this world.
void StartAnimation(World& world);

} // namespace engine
