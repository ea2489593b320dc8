#pragma once
#include "ui/windows/ui_main_controller.h"

namespace EscapeButtonProcessor {

// The back key closes the topmost window; when only the HUD is open it asks whether to quit.
class DefaultProcessEscapeButton : public IProcessEscapeButton {
public:
    void ProcessButton(const std::vector<Ref<BaseDialog>>& activeWindows) override;
    virtual void ShowQuitGameWindow(); // only in the garden
};

// In a level the level decides.
class HOProcessEscapeButton : public DefaultProcessEscapeButton {
public:
    void ShowQuitGameWindow() override;
};

} // namespace EscapeButtonProcessor
