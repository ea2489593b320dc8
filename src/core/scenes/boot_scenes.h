#pragma once
#include "prelude.h"

// The components of scenes that come before the game's first one, or lead to it.

// Makes the device ready, then adds "MenuScene".
class LoadStartScene : public Component {
public:
    static void Describe(ClassInfo<LoadStartScene>& c) {
        c.Base<Component>();
        FIELDS(c, duration, shown);
    }
    void OnStarted() override { StartRoutine(Boot()); }

private:
    Routine Boot();
    float duration = 0; // seconds, for which `shown` is seen
    Ref<SceneObject> shown;
};

// Signs in to the platform's games service, without asking.
class Entry : public Component {
public:
    void OnStarted() override;
};

class LoadMain : public Component {
public:
    static void Describe(ClassInfo<LoadMain>& c) {
        c.Base<Component>();
        FIELDS(c, IsLoadGame);
    }
    void OnCreated() override;
    bool IsLoadGame = false;
};

// Loads another scene, once, when a button or an animation says so.
class AutoSceneLoad : public Component {
public:
    static void Describe(ClassInfo<AutoSceneLoad>& c);
    void OnCreated() override;
    void ForcedLoad();
    void LoadSceneInstantly(bool single);

private:
    Routine LoadAfterWait();
    std::string loadSceneName;
    float waitTime = 0;
    bool loadAdditive = false, sceneStartLoad = false;
};
