#pragma once
#include "core/singletons/mono_singleton.h"

// Counts the player's lives. So far nobody spends any.
class LivesController : public MonoSingleton<LivesController> {
public:
    static void Describe(ClassInfo<LivesController>& c) { c.Base<Component>(); }
    // Limits and recovery times of the current day of the story.
    void UpdateLivesRecoveryData() {}
};
