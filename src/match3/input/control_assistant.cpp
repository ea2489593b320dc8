/*
 * Turns the touches of each frame into downs, moves and ups in the world, and these into calls on
 * the slot under the finger, passing along the current visitor. A press ends as a swap once the
 * finger is far enough from the middle of its slot, or as a click if it is lifted over that same
 * slot. The pressed slot and the chip held on it last from frame to frame, and LetGo clears both,
 * so one press gives one swap or one click at the most.
 */
#include "match3/input/control_assistant.h"

#include "engine/input/input.h"
#include "engine/input/pointer_events.h"
#include "match3/board/field_assistant.h"
#include "match3/input/default_handler_visitor.h"
#include "match3/looks/field_camera.h"
#include "tutorial/steps/step_tutorials.h"

namespace Match3Engine {

void DeviceToGameInputAdapter::PointerDown(Vector3 worldPosition, IHandlerVisitor& visitor) {
    const Ref<Slot> slot = Board()->GetSlotAt(worldPosition);
    if (!slot || !FUEController::MayTouch(*slot)) return;
    LetGo();
    pressed = slot;
    slot->HandleDown(visitor);
    const Ref<Chip> chip = slot->GetChip();
    if (!chip || chip->GetFirstAbility() || !chip->SwapUnlocked() || !slot->SwapUnlocked()) return;
    held = chip->GetFeature<ImpulsFeature>();
    Hold(worldPosition);
}

void DeviceToGameInputAdapter::Hold(Vector3 worldPosition) {
    // `held` is set after `pressed` and LetGo clears both, so `pressed` is there whenever `held`
    // is. A finger 0.4 from the middle gives a pull of 0.1.
    if (held) held->Hold((worldPosition - pressed->Position()).XY() * 0.25f);
}

Ref<Slot> DeviceToGameInputAdapter::LetGo() {
    if (const Ref<ImpulsFeature> chip = std::exchange(held, nullptr)) chip->LetGo();
    return std::exchange(pressed, nullptr);
}

void DeviceToGameInputAdapter::PointerMove(Vector3 worldPosition, IHandlerVisitor& visitor) {
    if (!pressed) return;
    const Vector2 delta = (worldPosition - pressed->Position()).XY();
    if (delta.Length() <= MOVE_STEP) return Hold(worldPosition);
    // A delta of (0.3, -0.5) is about 0.58 long, so it is a swap; y is the larger part and
    // negative, which gives Bottom. Equal parts count as sideways.
    const Side side = std::abs(delta.x) < std::abs(delta.y) ? (delta.y > 0 ? Side::Top : Side::Bottom)
                                                            : (delta.x > 0 ? Side::Right : Side::Left);
    // With `pressed` empty, further moves of this finger do nothing, and lifting it is no click.
    const Ref<Slot> slot = LetGo();
    // What holds a chip back shakes, as at a tap.
    const bool isHeld = slot->GetChip() && slot->GetChip()->GetFirstAbility() && !slot->GetChip()->SwapUnlocked();
    const bool hasNoHelper = &visitor == &DefaultHandlerVisitor::GetInstance();
    if (isHeld && hasNoHelper)
        slot->HandleClick(visitor);
    else
        slot->HandleSwap(visitor, side);
}

void DeviceToGameInputAdapter::PointerUp(Vector3 worldPosition, IHandlerVisitor& visitor) {
    // LetGo comes before the checks, so the press ends even if the finger is lifted off the board.
    // After a swap `began` is null and can't match the slot.
    const Ref<Slot> slot = Board()->GetSlotAt(worldPosition), began = LetGo();
    if (!slot || !FUEController::MayTouch(*slot)) return;
    slot->HandleUp(visitor);
    if (slot == began) slot->HandleClick(visitor);
}

void ControlAssistant::InitInput() {
    handleVisitor = nullptr;
    adapter.Forget();
    listening = true;
}

void ControlAssistant::SetVisitor(IHandlerVisitor& visitor) {
    // The old visitor is told while it is still the current one; normal play drops its selection
    // here.
    CurrentVisitor().OnDeactivate();
    handleVisitor = &visitor;
    visitor.OnActivate();
}

IHandlerVisitor& ControlAssistant::CurrentVisitor() const {
    return handleVisitor ? *handleVisitor : DefaultHandlerVisitor::GetInstance();
}

bool ControlAssistant::IsCurrentHandlerDefault() const { return GetCurrentVisitor<DefaultHandlerVisitor>(); }

void ControlAssistant::OnFrame() {
    using Phase = engine::Touch::Phase;
    // A finger may be lifted unseen now, and the next one mustn't go on with its swap.
    if (!listening || IsInputLocked() || Clock::Scale() <= 0) return adapter.Forget();
    for (const engine::Touch& touch : engine::Input::Touches()) {
        // Moves aren't tested, so a drag that began on the board goes on across a button.
        const bool beginsOrEnds = touch.phase == Phase::Began || touch.phase == Phase::Ended;
        // The finger is on a window or a button.
        if (beginsOrEnds && engine::Pointers::IsOverInterface(touch.position)) {
            adapter.Forget();
            continue;
        }
        const Vector3 place = FieldCamera::ScreenToWorldPoint(touch.position);
        if (touch.phase == Phase::Began) adapter.PointerDown(place, CurrentVisitor());
        if (touch.phase == Phase::Moved) adapter.PointerMove(place, CurrentVisitor());
        if (touch.phase == Phase::Ended) adapter.PointerUp(place, CurrentVisitor());
        if (touch.phase == Phase::Cancelled) adapter.Forget();
    }
}

} // namespace Match3Engine
