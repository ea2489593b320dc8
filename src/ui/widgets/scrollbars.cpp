/*
 * Corrects a scrollbar's size, value and response to input. OnCreated finds the bar and subscribes
 * before it sets the first value, OnEnabled sets the handle's size a moment later, and
 * PreventTwitch answers the changes of value.
 */
#include "ui/widgets/scrollbars.h"

void ScrollbarSizeCorrector::Describe(ClassInfo<ScrollbarSizeCorrector>& c) {
    c.Base<Component>();
    FIELDS(c, targetScrollbar, desiredSize, TopValueLimit, BottomValueLimit);
}

void ScrollbarSizeCorrector::OnCreated() {
    if (!targetScrollbar) targetScrollbar = Get<engine::Scrollbar>();
    targetScrollbar->onChange.Add(this, &ScrollbarSizeCorrector::PreventTwitch);
    targetScrollbar->SetValue(TopValueLimit);
}

void ScrollbarSizeCorrector::OnEnabled() {
    CallLater(0.02, [this] {
        if (targetScrollbar->Object().IsActive()) targetScrollbar->SetSize(desiredSize);
    });
}

void ScrollbarSizeCorrector::PreventTwitch(float value) {
    const bool isWholeSeen = targetScrollbar->Size() > 0.98f;
    targetScrollbar->SetInteractable(!isWholeSeen);
    // With the default limits, a bar of size 1 whose value arrives as 0 is put back to 1; a
    // shorter bar keeps its value.
    if (isWholeSeen && value == BottomValueLimit) targetScrollbar->SetValue(TopValueLimit);
}

void ScrollBarFix::Describe(ClassInfo<ScrollBarFix>& c) {
    c.Base<Component>();
    FIELDS(c, scrollbar);
}
