#pragma once
#include "core/singletons/mono_singleton.h"

namespace Assets::Scripts::Cutscene {

// Plays scenarios: what characters do and say, one action after the other. So far it plays none.
class ActionManager : public MonoSingleton<ActionManager> {
public:
    static void Describe(ClassInfo<ActionManager>& c) { c.Base<Component>(); }
    bool isRunning = false; // a scenario plays
    bool isCutSceneOpen = false;

    // Brings the progress of older saves up to today's content; counts as a scenario meanwhile.
    void ApplyFixes();
};

} // namespace Assets::Scripts::Cutscene
