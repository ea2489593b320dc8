/*
 * Turns the phases of one finger into taps on the scene. CheckInput runs once a frame and leads to
 * Press or Release, which share begin, end and isValid and raise the events with scene
 * coordinates. isValid carries the verdict from frame to frame, so what a Release does depends on
 * the frames before it.
 */
#include "core/input/input_controller.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/input/pointer_events.h"

using Phase = engine::Touch::Phase;

static Vector3 InScene(Vector2 screen) { return engine::Camera::Main()->ScreenToWorld(screen).XY(); }

void ClickInput::Press(Vector2 screen) {
    begin = screen;
    isValid = true;
    beginClickEvent.Raise(InScene(begin));
}

bool ClickInput::IsNearPress(Vector2 screen) const {
    // A twenty-fifth of the height: 43.2 pixels on a screen 1080 high, as the cast keeps the
    // fraction.
    return (screen - begin).Length() <= float(engine::Screen::Height()) / 25;
}

void ClickInput::Release(Vector2 screen) {
    if (!isValid || engine::Pointers::Selected()) return;
    // Set before the event, so that a handler asking for EndClickScreenPosition gets this place. A
    // refused release leaves the earlier one.
    end = screen;
    endClickEvent.Raise(InScene(end));
}

void TouchInput::CheckInput() {
    const auto touches = engine::Input::Touches();
    if (touches.empty()) return;
    const engine::Touch finger = touches.front();
    if (finger.phase == Phase::Began) Press(finger.position);
    if (finger.phase == Phase::Moved || finger.phase == Phase::Stationary) isValid = IsNearPress(finger.position);
    if (finger.phase == Phase::Ended) Release(finger.position);
}

void MouseInput::CheckInput() {
    for (const engine::Touch& button : engine::Input::Touches()) {
        if (button.finger != engine::Input::MouseFinger) continue;
        if (button.phase == Phase::Began) return Press(button.position);
        if (button.phase == Phase::Ended) return Release(button.position);
        if (!IsNearPress(button.position)) isValid = false;
        return;
    }
}

bool DeveloperKeysWork() {
    const auto settings = ResourceManager::GetGeneralSettings();
    return settings && settings->DebugMode && !engine::Input::IsKeyboardShown();
}
