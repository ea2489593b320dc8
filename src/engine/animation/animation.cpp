/*
 * Registers the animation classes and hooks animation into the frame of a world. Tweens move
 * first, then the enabled components, and the calls they have queued come last, within the same
 * frame.
 */
#include "engine/animation/animation.h"

#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/figure.h"
#include "engine/animation/particles.h"
#include "engine/animation/tweens.h"
#include "engine/scene/world.h"

namespace engine {

void AddAnimationClasses() {
    Classes::Add<AnimationClip>("AnimationClip");
    Classes::Add<ClipPlayer>("ClipPlayer");
    Classes::Add<AnimatorStates>("AnimatorStates");
    Classes::Add<Animator>("Animator");
    Classes::Add<FigureData>("FigureData");
    Classes::Add<Figure>("Figure");
    Classes::Add<Tweens>("Tweens");
    Classes::Add<ParticleSystem>("ParticleSystem");
}

void StartAnimation(World& world) {
    Tween::Clear();
    // Holds no object, only a deleter. The frame action keeps a copy, so the tweens are cleared
    // when the world lets go of that action.
    const std::shared_ptr<void> endsWithTheWorld(nullptr, [](void*) { Tween::Clear(); });
    world.Each(Phase::Animation, Action<>([endsWithTheWorld] {
                   Tween::AdvanceAll();
                   Animated::AnimateAll();
                   CallWaiting();
               }));
}

} // namespace engine
