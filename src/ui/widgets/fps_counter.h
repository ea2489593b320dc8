#pragma once
#include "engine/ui/control.h"
#include "engine/ui/text.h"
#include "prelude.h"

// Tells testers how many pictures a second the game draws. Players never see it, nor the button under it.
class FpsCounterC : public Component {
public:
    static void Describe(ClassInfo<FpsCounterC>& c);
    void OnStarted() override;
    void OnFrame() override;
    void SetTextActive(bool active);
    void SetButtonActive(bool active);
    bool IsButtonInteractable() const { return IsCheatsEnable() && buttonActiveUI && buttonActiveUI->Interactable(); }

private:
    static bool IsCheatsEnable();
    Ref<engine::Text> text;
    Ref<engine::Button> buttonActiveUI;
    float updateInterval = 0.5f, timeleft = 0;
    int frames = 0;
};
