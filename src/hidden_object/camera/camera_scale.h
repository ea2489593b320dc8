#pragma once
#include "engine/animation/tween.h"
#include "hidden_object/camera/camera_rig.h"

// Tells of two taps in quick succession.
class CameraScaleCenter {
public:
    static constexpr float CLICK_TIME = 0.2f;
    void FrameUpdate();
    Event<> OnDoubleClick;

private:
    std::optional<double> lastClickTime;
};

// Zooms by two fingers or the wheel, round the point between the fingers or under the mouse. At the deepest zoom it
// gives way a little when they let go.
class CameraScale {
public:
    static constexpr float REF_DPI = 240;

    explicit CameraScale(CameraRig& rig) : rig(rig) {}
    ~CameraScale() { tween.Kill(); }
    void FrameUpdate();
    void ScaleToSize(float size);
    // To the middle of the room, at the size for that.
    void SetToCenter();

    CameraScaleCenter center;

private:
    void ZoomBy(float change, Vector2 screen);

    CameraRig& rig;
    engine::Tween tween;
};
