/*
 * Sets the dark, the ring and the hands to what a stage asks, and catches touches beside the hole.
 * Show clears pointsAt, so a part to point at must be given after it; each late frame then carries
 * the hands to wherever Fingertip lies.
 */
#include "tutorial/overlay/fue_spotlight.h"

#include "engine/animation/tween.h"

void Describe(EnumNames<FUEAsks>& names) {
    using enum FUEAsks;
    names.Add("Nothing", Nothing).Add("Read", Read).Add("Tap", Tap).Add("Touch", Touch).Add("Hold", Hold);
    names.Add("Free", Free);
}

void FUESpotlight::Describe(ClassInfo<FUESpotlight>& c) {
    c.Base<Graphic>();
    FIELDS(c, shade, hole, ring, hands, hand, holdingHand, darkness);
}

void FUESpotlight::Show(FUEAsks asks) {
    const bool isDark = asks != FUEAsks::Nothing && asks != FUEAsks::Free;
    // A stage to be read is dark too, but takes no touches here.
    raycastTarget = isDark && asks != FUEAsks::Read;
    pointsAt = nullptr;
    ring->SetActive(isDark);
    hand->SetActive(asks == FUEAsks::Tap || asks == FUEAsks::Touch || asks == FUEAsks::Free);
    holdingHand->SetActive(asks == FUEAsks::Hold);
    engine::Tween::Kill(shade);
    engine::Tween::Fade(Ref<Graphic>(shade), isDark ? darkness : 0, 0.3f);
}

void FUESpotlight::Beckon() {
    engine::Tween::Complete(ring);
    engine::Tween::PunchScale(ring, {0.12f, 0.12f, 0}, 0.45f, 4);
}

Vector3 FUESpotlight::Fingertip() const {
    return (pointsAt ? *pointsAt->Get<engine::RectTransform>() : *hole).WorldRect().Center();
}

void FUESpotlight::OnLateFrame() {
    hands->SetPosition(Fingertip());
    // The hands grow and shrink with the hole.
    hands->SetLocalScale(hole->Object().LocalScale());
}

// Inside the hole this answers no, so the touch passes on to what lies beneath.
bool FUESpotlight::IsTouchedAt(Vector2 local) const {
    return !hole->WorldRect().Contains(Object().WorldPlacement().Point(local).XY());
}
