#pragma once
#include "core/singletons/mono_singleton.h"
#include "story/quests/quest.h"

namespace Assets::Scripts::Cutscene {

// Plays scenarios: what characters do and say, one action after the other. So far it plays none.
class ActionManager : public MonoSingleton<ActionManager> {
public:
    void Init() override { Object().KeepAcrossScenes(); }
    bool isRunning = false; // a scenario plays
    bool isCutSceneOpen = false;

    // Plays the scenario of that name and calls back at its end. Without one it only tells an error.
    void TryPlayCutscene(const std::string& questID, Action<Shared<Quest>> onComplete = {}) {
        if (!questID.empty()) Log::Error("TryPlayCutscene not found quest " + questID);
    }
    void PassAllStagesImmediately() {}
    Event<> OnQuestFinish;

    // Brings the progress of older saves up to today's content; counts as a scenario meanwhile.
    void ApplyFixes();
};

} // namespace Assets::Scripts::Cutscene
