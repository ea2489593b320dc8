/*
 * Drives three components from engine callbacks: the stop of a particle system is passed on to a
 * wire and then to an event, a wheel is turned a little in each frame, and a figure plays randomly
 * picked animations in a coroutine.
 */
#include "ui/widgets/effects.h"

#include "data/collections/enumerable.h"

void ParticleEffectFinishedCallback::Describe(ClassInfo<ParticleEffectFinishedCallback>& c) {
    c.Base<Component>();
    FIELDS(c, stoppedCallback);
}

void ParticleEffectFinishedCallback::OnCreated() {
    if (const auto particles = Get<engine::ParticleSystem>())
        particles->OnStopped.Add(this, &ParticleEffectFinishedCallback::Stopped);
}

void ParticleEffectFinishedCallback::Stopped() {
    stoppedCallback.Call(*this);
    OnStopped.Raise();
}

void Wheel::Describe(ClassInfo<Wheel>& c) {
    c.Base<Component>();
    FIELDS(c, speed);
}

void Wheel::OnFrame() {
    const Vector3 turned = Object().LocalAngles();
    // fmod keeps the angle within one turn: 350 degrees and half a second at speed 45 make 372.5,
    // stored as 12.5.
    Object().SetLocalAngles({turned.x, turned.y, std::fmod(turned.z + speed * Clock::Delta(), 360.f)});
}

void SpineAnimatorController::Describe(ClassInfo<SpineAnimatorController>& c) {
    c.Base<Component>();
    c.Needs<engine::Figure>();
    FIELDS(c, idleAnimations);
}

float SpineAnimatorController::PlayAnim(const std::string& animName, bool loop) {
    const Ref<engine::Figure> figure = Get<engine::Figure>();
    figure->SetAnimation(animName, loop);
    return figure->Duration(animName);
}

Routine SpineAnimatorController::Idle() {
    // PlayAnim's result is the time to wait, so the next pick comes when this animation has run
    // out. An empty list ends the routine at once.
    while (!idleAnimations.empty())
        co_await Seconds(PlayAnim(IEnumerableExtentions::PickRandom(idleAnimations), false));
}
