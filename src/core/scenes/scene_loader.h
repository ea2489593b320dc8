#pragma once
#include "core/singletons/mono_singleton.h"

// Changes scenes. So far it only knows which one was loaded last.
class SceneLoader : public MonoSingleton<SceneLoader> {
public:
    static void Describe(ClassInfo<SceneLoader>& c) { c.Base<Component>(); }

    const std::string& CurrentSceneName() const { return currentSceneName; }
    void SetCurrentSceneName(std::string name) {
        const std::string previous = std::exchange(currentSceneName, std::move(name));
        OnSceneChanged.Raise(previous, currentSceneName);
    }
    Event<std::string, std::string> OnSceneChanged; // from, to

    // Between scenes of the garden, behind a loading screen. So far there is only one.
    void LoadSceneWithHideLoadingScreen(const std::string& sceneName) {}
    void LoadGardenScene(const std::string& sceneName = {}) {}
    float GetBundlesLoadingProgressValue() const { return 0; } // of the start, 0 to 1

private:
    std::string currentSceneName;
};
