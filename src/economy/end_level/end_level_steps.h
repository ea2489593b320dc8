#pragma once
#include "economy/end_level/animations_processor.h"

// A step that works on the result window of a level, or on one of its rows.
class EndLevelDialogAnimationProcess : public AnimationProcess {
public:
    void SetEndLevelDialog(const Ref<::EndLevelDialog>& dialog) override { endLevelDialog = dialog; }

protected:
    ::EndLevelDialog& EndLevelDialog() const; // the usual one, unless it was told of another

private:
    Ref<::EndLevelDialog> endLevelDialog;
};

// The kinds of step, under the names by which queues list them: one table in end_level_steps.cpp.
void AddEndLevelSteps();
