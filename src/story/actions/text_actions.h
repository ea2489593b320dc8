#pragma once
#include "story/scenarios/sc_action_base.h"

// The frame of a scene. It is over when the pictures that the scene names are read, so that none of its frames waits
// for one.
struct ShowCutSceneAction : ScActionBase {
    static void Describe(ClassInfo<ShowCutSceneAction>& c);
    void Start() override;
    int GetStepsCount() const override { return 1; }
    void ReadPictures(Action<> ready) const;
    std::vector<std::string> atlases;
};

// Takes the dialogue's panel away for a while; skipping goes on past it.
class LowerTextAction : public ScActionBase {
public:
    void Start() override;
    void Update() override;
    void ForceFinish() override;
};

// Ends a dialogue: skipping goes as far as this.
class HideTextAction : public LowerTextAction {
public:
    void Start() override;
};
