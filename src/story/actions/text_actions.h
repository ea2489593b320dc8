#pragma once
#include "story/scenarios/sc_action_base.h"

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
