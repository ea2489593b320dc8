#pragma once
#include "core/singletons/mono_singleton.h"

// Moves rewards to their counters. So far none fly.
class SpecialTweenManager : public MonoSingleton<SpecialTweenManager> {
public:
    static void Describe(ClassInfo<SpecialTweenManager>& c) { c.Base<Component>(); }
};
