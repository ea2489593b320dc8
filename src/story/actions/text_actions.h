#pragma once
#include "story/scenarios/sc_action_base.h"

// Ends a dialogue: skipping goes as far as this.
class HideTextAction : public PassingAction {
    void Apply() override {}
};
