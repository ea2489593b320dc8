#pragma once
#include "engine/ui/control.h"
#include "engine/ui/text.h"
#include "prelude.h"

// Tells testers how many pictures a second the game draws; a tap on it opens their panel. Players never see it.
class FpsCounterC : public Component {
public:
    static void Describe(ClassInfo<FpsCounterC>& c);
    void OnStarted() override;
    void OnFrame() override;
    void SetTextActive(bool active);
    bool IsTextActive() const { return text->Object().IsActiveSelf(); }
    void SetButtonActive(bool active);
    bool IsButtonInteractable() const { return IsCheatsEnable() && buttonActiveUI && buttonActiveUI->Interactable(); }

private:
    static bool IsCheatsEnable();
    void AddButton();
    Ref<engine::Text> text;
    Ref<engine::Button> buttonActiveUI;
    float updateInterval = 0.5f, timeleft = 0;
    int frames = 0;
};
