#pragma once
#include "prelude.h"

// Decides what a new player is shown. So far nothing.
class FUEController : public Watched {
public:
    bool ShouldShowNeedKeysFUE() const { return false; }
    bool ShouldShowCompleteQuestFUE() const { return false; }
    bool HasKeysForQuest() const { return false; }
    bool IsFUEDialogOpened() const { return false; }
};
