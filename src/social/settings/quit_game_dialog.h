#pragma once
#include "ui/windows/base_dialog.h"

// Asks whether the player really wants to leave.
class QuitGameDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<QuitGameDialog>& c);
    void OnYesButtonClick();
    void OnNoButtonClick() { OnDeclineButtonClick(); }
};
