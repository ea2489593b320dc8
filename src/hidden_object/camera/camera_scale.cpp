/*
 * Zooms the rig by pinch, wheel or tween, and reports double taps. The direct ways go through
 * ZoomBy, which holds the point under the fingers or the mouse; while a tween runs they are
 * ignored, so that the two don't fight over the size.
 */
#include "hidden_object/camera/camera_scale.h"

#include "engine/draw/screen.h"
#include "engine/input/input.h"

void CameraScaleCenter::FrameUpdate() {
    const auto fingers = engine::Input::Touches();
    if (fingers.empty() || fingers[0].phase != engine::Touch::Phase::Ended) return;
    const bool isSecond = lastClickTime && Clock::UnscaledNow() - *lastClickTime <= CLICK_TIME;
    // A pair uses up both taps: of three at 0, 0.15 and 0.3 s, only the second raises the event.
    lastClickTime = isSecond ? std::nullopt : std::optional(Clock::UnscaledNow());
    if (isSecond) OnDoubleClick.Raise();
}

void CameraScale::FrameUpdate() {
    center.FrameUpdate();
    if (tween) return;
    const CameraConfig& config = rig.Config();
    // By the way that the fingers have come, however long the frame was.
    const float forEachPixel = config.zoomSpeed * REF_DPI / engine::Screen::Dpi() / 60;
    if (const auto fingers = engine::Input::Touches(); fingers.size() == 2) {
        const engine::Touch &a = fingers[0], &b = fingers[1];
        // Taking off this frame's deltas gives the former distance. Fingers that close in make the
        // size grow, which shows more of the room.
        const float before = (a.position - a.delta - b.position + b.delta).Length();
        ZoomBy((before - (a.position - b.position).Length()) * forEachPixel, (a.position + b.position) / 2);
        const bool letGo = std::max(a.phase, b.phase) >= engine::Touch::Phase::Ended;
        // With minScale 3 and borderReturnValue 0.5, letting go at 3.4 leads to 3.6, past the 3.5
        // where this begins.
        if (letGo && rig.Size() <= config.minScale + config.borderReturnValue)
            ScaleToSize(config.minScale + config.borderReturnValue * 1.2f);
    }
    constexpr float pixelsForANotch = 25;
    if (const float wheel = engine::Input::Wheel().y)
        ZoomBy(-wheel * pixelsForANotch * forEachPixel, engine::Input::Pointer());
}

void CameraScale::ZoomBy(float change, Vector2 screen) {
    // Must be taken before the size changes; the shift afterwards makes up for the drift.
    const Vector2 held = rig.UnderPoint(screen);
    rig.SetSize(rig.Size() + change);
    rig.SetPosition(rig.Position() + (held - rig.UnderPoint(screen)) * rig.Config().scaleMoveCoef);
}

void CameraScale::ScaleToSize(float size) {
    tween.Kill();
    tween =
        engine::Tween::Number(rig.Size(), size, rig.Config().borderReturnTime, [this](float now) { rig.SetSize(now); });
    tween.Ease(rig.Config().easeType).Target(rig.Main().Get());
}

void CameraScale::SetToCenter() {
    ScaleToSize(rig.Config().centerScale);
    // Scales the starting place, not the current one, so the path doesn't depend on the frames;
    // Then sets the exact middle.
    tween.OnUpdate([this, from = rig.Position()] { rig.SetPosition(from * (1 - tween.Progress())); });
    tween.Then([this] { rig.SetPosition({}); });
}
