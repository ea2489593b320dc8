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

private:
    std::string currentSceneName;
};
