#include "engine/animation/animation.h"

#include "engine/animation/tween.h"
#include "engine/scene/world.h"

namespace engine {

void StartAnimation(World& world) {
    Tween::Clear();
    world.Each(Phase::Animation, Action<>([] { Tween::AdvanceAll(); }));
}

} // namespace engine
