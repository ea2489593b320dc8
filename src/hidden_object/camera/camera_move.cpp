/*
 * Moves the view by fingers, by momentum or towards a target. Each frame FrameUpdate first notes
 * what the fingers did, for the tap questions, then either drags or travels; a travel shuts out
 * dragging and ends any glide. Drag feeds its offsets to the momentum, which takes over when the
 * finger lifts. The soft edge at the end works on the rig alone and shares no state with the
 * mover.
 */
#include "hidden_object/camera/camera_move.h"

#include "engine/animation/tween.h"
#include "engine/input/input.h"
#include "engine/input/pointer_events.h"

// A frame of 1/30 s counts as 2. The floor keeps SetOffset from dividing by zero.
static float SixtiethsOfThisFrame() { return std::max(Clock::UnscaledDelta() * 60, 0.01f); }

// ---- Gliding

void CameraMoveMomentum::SetOffset(Vector2 movedInThisFrame) {
    offset = Lerp(offset, movedInThisFrame / SixtiethsOfThisFrame(), 0.5f); // a finger is never quite steady
}

void CameraMoveMomentum::StartMomentum() {
    // Judged on the plain speed, before the multiplier. The start needs ten times the speed at
    // which GetOffset ends the glide.
    glides = offset.Length() > rig.Config().minCameraMomentum * 10; // a slow finger puts the room down
    offset = offset * rig.Config().momentumMultyplier;
    friction = rig.Config().momentumFriction;
}

void CameraMoveMomentum::StopMomentum() {
    glides = false;
    offset = {};
}

Vector2 CameraMoveMomentum::GetOffset() {
    if (!glides) return {};
    const CameraConfig& config = rig.Config();
    const float steps = SixtiethsOfThisFrame();
    const Vector2 moved = offset * steps;
    // Powers make the slowing depend on time, not on the frame rate: with friction 0.9 and 2
    // steps, 0.81 of the offset is left. maxMomentumFriction must stay below 1, or the offset
    // might stop shrinking.
    offset = offset * std::pow(friction, steps);
    friction = std::min(friction * std::pow(config.momentumFrictionLoss, steps), config.maxMomentumFriction);
    glides = offset.Length() > config.minCameraMomentum;
    return moved;
}

// ---- Moving

void CameraMove::FrameUpdate(bool takesInput) {
    const auto fingers = engine::Input::Touches();
    if (fingers.size() > 1) pinched = true;
    if (fingers.size() == 1 && fingers[0].phase == engine::Touch::Phase::Began) {
        pinched = false;
        // Read before Drag, which stops the glide on the same press.
        pushed = momentum.Glides();
        pressed = fingers[0].position;
    }
    // Once true it stays so until the next press, even if the finger comes back.
    if (!fingers.empty()) pushed |= (fingers[0].position - pressed).Length() > engine::Pointers::DragThreshold();

    if (takesInput && !travelsTo) return Drag();
    // A finger held through a travel or a lock doesn't take up the drag again; that needs a new
    // press or a second finger.
    dragging = false;
    momentum.StopMomentum();
    if (travelsTo) Travel();
}

void CameraMove::Drag() {
    using Phase = engine::Touch::Phase;
    const auto all = engine::Input::Touches();
    const auto fingers = all.first(std::min<size_t>(all.size(), 2));
    if (fingers.size() == 1 && fingers[0].phase == Phase::Began) {
        // A press on the interface moves nothing, yet it still stops the glide below.
        dragging = !engine::Pointers::IsOverInterface(fingers[0].position);
        momentum.StopMomentum();
    }
    if (fingers.size() == 2) dragging = true;
    if (fingers.empty() || !dragging) {
        const Vector2 before = rig.Position();
        rig.SetPosition(before + momentum.GetOffset());
        // Sliding along one edge still changes the other coordinate, so that glide goes on.
        if (rig.Position() == before) momentum.StopMomentum(); // at the room's edge
        return;
    }

    Vector2 offset;
    // Averages the fingers and goes against them: moves of 10 and 20 pixels shift the view by 15
    // the other way.
    for (const engine::Touch& finger : fingers) offset -= finger.delta * (rig.UnitsPerPixel() / float(fingers.size()));
    rig.SetPosition(rig.Position() + offset);
    if (fingers.size() > 1 || fingers[0].phase < Phase::Ended) return momentum.SetOffset(offset);
    dragging = false;
    if (!pinched) momentum.StartMomentum();
}

void CameraMove::SetHintPosition(Vector2 target, Action<> callback) {
    // The light round a thing reaches two units to each side.
    const float side = std::clamp(2 / rig.Main()->ViewSize().x, 0.12f, 0.4f);
    const Rect clearOfHud{side, 0.17f, 1 - 2 * side, 0.68f};
    std::exchange(hintCallback, {})(); // whoever waits for the travel that this one replaces
    if (clearOfHud.Contains(rig.Main()->WorldToViewport(target).XY())) return callback();
    hintCallback = std::move(callback);
    SetMove(target);
}

void CameraMove::SetMove(Vector2 target) { travelsTo = target; }

void CameraMove::Travel() {
    // The limits are asked anew at each step, since zooming changes them.
    const Vector2 way = rig.Clamp(*travelsTo) - rig.Position();
    // At most one unit a frame. With 1.05 left it goes 1 and counts as there, 0.05 short.
    rig.SetPosition(rig.Position() + way / std::max(way.Length(), 1.f));
    if (way.Length() >= 1.1f) return;
    // Cleared before the callback, so that this may start another travel.
    travelsTo.reset();
    std::exchange(hintCallback, {})();
}

// ---- The soft edge

Rect CameraMoveBorder::Room() const {
    const CameraConfig& config = rig.Config();
    const Vector2 view = rig.Main()->ViewSize();
    return {config.leftBorder + view.x / 2, config.bottomBorder + view.y / 2, config.rightBorder - view.x,
            config.topBorder - config.bottomBorder - view.y};
}

Vector2 CameraMoveBorder::Resist(Vector2 offset) const {
    const Rect room = Room();
    const Vector2 at = rig.Position();
    const float gap = std::min({at.x - room.x, room.Right() - at.x, at.y - room.y, room.Top() - at.y});
    if (gap >= rig.Config().borderCriticalOffset) return offset;
    // A gap of 4 lets three quarters of the drag through, 2 half, and 1 or less nothing, whichever
    // way the drag points.
    return gap > 1 ? offset * (1 - 1 / gap) : Vector2();
}

void CameraMoveBorder::Return() const {
    const Rect room = Room();
    // Wider than the critical offset, so that Resist no longer brakes on an axis with room for
    // both margins; a narrower one is centred.
    const float margin = 1.2f * rig.Config().borderCriticalOffset;
    const auto inside = [margin](float at, float low, float size) {
        return size > 2 * margin ? std::clamp(at, low + margin, low + size - margin) : low + size / 2;
    };
    const Vector3 at = rig.Main()->Object().Position();
    const Vector3 to{inside(at.x, room.x, room.width), inside(at.y, room.y, room.height), at.z};
    engine::Tween::Move(&rig.Main()->Object(), to, rig.Config().moveBorderReturnTime).Ease(rig.Config().moveEaseType);
}
