#pragma once
#include "core/singletons/mono_singleton.h"

// Lets people walk through the location. So far nobody comes.
class PassersController : public MonoSingleton<PassersController> {
public:
    static void Describe(ClassInfo<PassersController>& c) { c.Base<Component>(); }
    void Initialize() {}
    void PauseSystem(bool status) {}
};
