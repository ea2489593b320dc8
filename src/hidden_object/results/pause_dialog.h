#pragma once
#include "ui/windows/base_dialog.h"

namespace engine {
class Toggle;
}

// A break in a level, with the switches for sound and music. It doesn't open once everything is found. Whoever opens it
// hears of the close only when the player goes on.
class PauseDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<PauseDialog>& c);
    void ContinueButtonClick() { Close(); }
    void LeaveButtonClick();

    using BaseDialog::Open;
    void Open(PopupCallback onClose, Params param) override;
    void OnOpen(const Params& param) override;
    void TryCloseWindowByEscapeButton() override { ContinueButtonClick(); }

private:
    void OnSwitchSound(bool on);
    void OnSwitchMusic(bool on);
    Ref<engine::Toggle> soundToggle, musicToggle;
};
