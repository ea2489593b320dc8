#pragma once
#include "engine/ui/slider.h"
#include "prelude.h"

// Gives the scrollbar beside it a handle of one size, and lets a list that is seen as a whole stay at its start.
class ScrollbarSizeCorrector : public Component {
public:
    static void Describe(ClassInfo<ScrollbarSizeCorrector>& c);
    void OnCreated() override;
    void OnEnabled() override;

private:
    void PreventTwitch(float value);
    Ref<engine::Scrollbar> targetScrollbar;
    float desiredSize = 0.2f, TopValueLimit = 1, BottomValueLimit = 0;
};

// A handle that is always as small as it may be; the list begins at its top.
class ScrollBarFix : public Component {
public:
    static void Describe(ClassInfo<ScrollBarFix>& c);
    void OnEnabled() override { scrollbar->SetValue(1); }
    void OnLateFrame() override { scrollbar->SetSize(0); }

private:
    Ref<engine::Scrollbar> scrollbar;
};
