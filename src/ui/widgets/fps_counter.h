#pragma once
#include "engine/ui/text.h"
#include "prelude.h"

// Tells testers how many pictures a second the game draws. Players never see it.
class FpsCounterC : public Component {
public:
    static void Describe(ClassInfo<FpsCounterC>& c);
    void OnStarted() override { SetTextActive(true); }
    void OnFrame() override;
    void SetTextActive(bool active);

private:
    static bool IsCheatsEnable();
    Ref<engine::Text> text;
    float updateInterval = 0.5f, timeleft = 0;
    int frames = 0;
};
