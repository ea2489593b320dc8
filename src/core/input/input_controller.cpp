#include "core/input/input_controller.h"

#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/input/pointer_events.h"

static Vector3 InScene(Vector2 screen) {
    const Vector3 place = engine::Camera::Main()->ScreenToWorld(screen);
    return {place.x, place.y, 0};
}

void TouchInput::CheckInput() {
    const auto touches = engine::Input::Touches();
    if (touches.empty()) return;
    const engine::Touch& finger = touches.front();
    switch (finger.phase) {
    case engine::Touch::Phase::Began:
        begin = finger.position;
        isValid = true;
        return beginClickEvent.Raise(InScene(begin));
    case engine::Touch::Phase::Moved:
    case engine::Touch::Phase::Stationary:
        isValid = (finger.position - begin).Length() <= float(engine::Screen::Height()) / 25;
        return;
    case engine::Touch::Phase::Ended:
        if (!isValid || engine::Pointers::Selected()) return;
        end = finger.position;
        return endClickEvent.Raise(InScene(end));
    case engine::Touch::Phase::Cancelled:
        return;
    }
}
