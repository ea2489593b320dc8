#pragma once
#include "prelude.h"

// A hint on a loading screen. Its badge about scores is only seen while there is a tournament; the hint stands
// elsewhere without it.
class PreloaderHintElement : public Component {
public:
    static void Describe(ClassInfo<PreloaderHintElement>& c);
    void SetScoreEnabled(bool isEnabled);
    // From then on nobody else decides.
    void SetScoreEnabledManual(bool isEnabled);
    void OnCreated() override;
    void OnEnabled() override;

private:
    void Init();
    Ref<SceneObject> ScoreObj;
    Vector3 position;
    std::optional<Vector3> defPosition;
    bool scoreSetEnabledManually = false;
};

// Turns about the way that it faces.
class LoadingRotation : public Component {
public:
    static void Describe(ClassInfo<LoadingRotation>& c);
    void OnFrame() override;

private:
    float speedOfRotation = 90; // degrees a second
};
