/*
 * Makes clicks out of one finger's phases and tells them to the handlers as places in the world.
 * Press keeps its place in pixels, for IsNearPress and the getter, and in the world, for the
 * event. Release then relies on the isValid that the frames in between have left.
 */
#include "core/input/touch_input.h"

#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/input/pointer_events.h"

using engine::Touch;

namespace {

Vector3 WorldPosition(Vector2 pixels) {
    const Ref<engine::Camera> camera = engine::Camera::Main();
    // Without a main camera the place is the origin, and the events are raised all the same.
    return camera ? Vector3(camera->ScreenToWorld(pixels).XY()) : Vector3();
}

} // namespace

bool InputUtility::CheckInterface() { return bool(engine::Pointers::Selected()); }

// Measured once, at creation: a height of 1000 pixels allows 40, and a later change of the height
// doesn't alter that.
ClickInput::ClickInput() : maxOffsetDistance(float(engine::Screen::Height()) / 25) {}

void ClickInput::Press(Vector2 pixels) {
    beginPixelClick = pixels;
    beginClickScreenPosition = pixels;
    beginClickPosition = WorldPosition(pixels);
    isValid = true;
    beginClickEvent.Raise(beginClickPosition);
}

void ClickInput::Release(Vector2 pixels) {
    if (!isValid || InputUtility::CheckInterface()) return;
    endClickScreenPosition = pixels;
    endClickPosition = WorldPosition(pixels);
    endClickEvent.Raise(endClickPosition);
}

// Goes round Press and Release: neither isValid nor a selected control matters, and the screen
// positions stay those of the last real click.
void ClickInput::SimulateInput(Vector3 position) {
    beginClickPosition = position;
    beginClickEvent.Raise(position);
    endClickPosition = position;
    endClickEvent.Raise(position);
}

void TouchInput::CheckInput() {
    const auto touches = engine::Input::Touches();
    if (touches.empty()) return;
    const Touch touch = touches[0];
    if (touch.phase == Touch::Phase::Began) Press(touch.position);
    if (touch.phase == Touch::Phase::Moved || touch.phase == Touch::Phase::Stationary)
        isValid = IsNearPress(touch.position);
    if (touch.phase == Touch::Phase::Ended) Release(touch.position);
}

void MouseInput::CheckInput() {
    const auto touches = engine::Input::Touches();
    const auto button =
        std::ranges::find_if(touches, [](const Touch& t) { return t.finger == engine::Input::MouseFinger; });
    if (button == touches.end()) return;
    if (button->phase == Touch::Phase::Began) return Press(button->position);
    if (button->phase == Touch::Phase::Ended) return Release(button->position);
    if (!IsNearPress(button->position)) isValid = false;
}
