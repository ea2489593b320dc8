/*
 * Fits rectangles to the safe area by setting their horizontal anchors as fractions of the
 * screen's width. All ScreenSize components share the last seen orientation, resolution and safe
 * area; in OnFrame the first to notice a change stores it, and a turn or a new safe area is then
 * applied to every helper. ScreenSizeEvents works apart from them, once.
 */
#include "core/screen/screen_size.h"

#include "engine/ui/canvas.h"
#include "engine/ui/mirroring.h"
#include "ui/windows/ui_main_controller.h"

using engine::RectTransform;
using engine::Screen::Orientation;

void ScreenSize::Describe(ClassInfo<ScreenSize>& c) {
    c.Base<Component>();
    FIELDS(c, bothSide);
}

void ScreenSize::OnCreated() {
    // Only the first helper fills the shared values; later ones must not overwrite a change that
    // the others haven't been told of yet.
    if (helpers.empty()) {
        lastOrientation = engine::Screen::Held();
        lastResolution = Resolution();
        lastSafeArea = GetSafeArea();
        isLandscape = lastResolution.y < lastResolution.x;
    }
    helpers.push_back(this);
    TakeCanvas();
    ApplySafeArea();
}

// True if there is one now and there was none before.
bool ScreenSize::TakeCanvas() {
    if (canvas || !UIMainController::HasInstance()) return false;
    canvas = engine::Canvas::RootOf(Windows()->Object());
    return bool(canvas);
}

void ScreenSize::ApplySafeArea() {
    RectTransform* own = RectTransform::Of(&Object());
    if (!own || !canvas) return;
    const Rect safe = GetSafeArea();
    const float width = std::max(Resolution().x, 1.f);
    const Orientation held = bothSide ? Orientation::None : engine::Screen::Held();
    float left = held == Orientation::LandscapeRight ? 0 : safe.x / width;
    float right = held == Orientation::LandscapeLeft ? 1 : safe.Right() / width;
    // Mirrored layouts count from the other side. On a width of 2000 with a safe area from 100 to
    // 1900, LandscapeLeft gives 0.05 to 1, which becomes 0 to 0.95 here.
    if (engine::Mirroring::At(Object())) std::tie(left, right) = std::pair(1 - right, 1 - left);
    own->SetAnchors({left, 0}, {right, 1});
}

void ScreenSize::OnFrame() {
    if (engine::Screen::Held() != lastOrientation) OrientationChanged();
    if (Resolution() != lastResolution) ResolutionChanged();
    if (GetSafeArea() != lastSafeArea) SafeAreaChanged();
    // The interface may come later than this component; until then ApplySafeArea does nothing, so
    // it is made up for here.
    if (TakeCanvas()) ApplySafeArea();
}

void ScreenSize::OrientationChanged() {
    lastOrientation = engine::Screen::Held();
    lastResolution = Resolution();
    isLandscape = lastOrientation == Orientation::LandscapeLeft || lastOrientation == Orientation::LandscapeRight;
    ApplyToAll(); // also if the safe area looks the same, as when the screen is turned by half
}

void ScreenSize::SafeAreaChanged() {
    lastSafeArea = GetSafeArea();
    ApplyToAll();
}

void ScreenSize::ApplyToAll() {
    for (ScreenSize* helper : helpers) helper->ApplySafeArea();
}

void ScreenSize::ResolutionChanged() {
    lastResolution = Resolution();
    isLandscape = lastResolution.y < lastResolution.x;
}

void ScreenSizeEvents::Describe(ClassInfo<ScreenSizeEvents>& c) {
    c.Base<Component>();
    FIELDS(c, safeAreaEvent);
}

void ScreenSizeEvents::OnStarted() {
    const Rect safe = ScreenSize::GetSafeArea();
    const float width = std::max(float(engine::Screen::Width()), 1.f);
    // Insets of up to 1% of the width are ignored. Beyond that both sides give way by a fixed
    // 3.5%, however wide the notch is: 60 of 2000 on one side is enough.
    if (safe.x / width > 0.01f || safe.Right() / width < 0.99f) safeAreaEvent->SetAnchors({0.035f, 0}, {0.965f, 1});
}
