#pragma once
#include "engine/animation/figure.h"
#include "engine/animation/particles.h"
#include "engine/scene/layout.h"
#include "prelude.h"

// Tells when the particles beside it are all gone.
class ParticleEffectFinishedCallback : public Component {
public:
    static void Describe(ClassInfo<ParticleEffectFinishedCallback>& c);
    void OnCreated() override;
    Event<> OnStopped;

private:
    void Stopped();
    engine::Wire stoppedCallback;
};

// Turns for ever.
class Wheel : public Component {
public:
    static void Describe(ClassInfo<Wheel>& c);
    void OnFrame() override;

private:
    float speed = 45; // degrees a second
};

// Plays the animations of the figure beside it one after another, as chance will have it.
class SpineAnimatorController : public Component {
public:
    static void Describe(ClassInfo<SpineAnimatorController>& c);
    void OnEnabled() override { StartRoutine(Idle()); }
    // Answers how many seconds it takes; 1 if the figure doesn't have it.
    float PlayAnim(const std::string& animName, bool loop);

private:
    Routine Idle();
    std::vector<std::string> idleAnimations;
};
