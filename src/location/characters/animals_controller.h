#pragma once
#include "core/singletons/mono_singleton.h"

// Lets animals live in the location. So far they are a part of its scene, and this one only holds them.
class AnimalsController : public MonoSingleton<AnimalsController> {
public:
    void Initialize() {}
    void PauseSystem(bool status) { paused = status; }
    bool IsPaused() const { return paused; }
    void SpamAnimals(bool spamFromQuest) {}

private:
    bool paused = false;
};
