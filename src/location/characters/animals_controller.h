#pragma once
#include "core/singletons/mono_singleton.h"

// Lets animals live in the location. So far there are none.
class AnimalsController : public MonoSingleton<AnimalsController> {
public:
    static void Describe(ClassInfo<AnimalsController>& c) { c.Base<Component>(); }
    void Initialize() {}
    void PauseSystem(bool status) {}
    void SpamAnimals(bool spamFromQuest) {}
};
