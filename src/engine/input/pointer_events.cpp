/*
 * Keeps one PointerEvent for each finger and leads it through Press, Move and Release, as the
 * touches of each input phase say. Unless a touch was cancelled, each step first asks the finders
 * what lies under the finger and tells enters and exits, then its own events. The mouse hovers
 * with a record of its own, only while there is no touch. Records, finders and the selected
 * control share one State.
 */
#include "engine/input/pointer_events.h"

#include "engine/base/clock.h"
#include "engine/draw/screen.h"
#include "engine/input/hasty_taps.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"

namespace engine::Pointers {
namespace {

constexpr int Hovering = -1; // the mouse without a button

struct Ordered {
    int order;
    Finder find;
};

struct State {
    std::vector<Ordered> finders;
    // Held by pointer, so that a reference to one record stays good while another finger is added
    // and the vector grows.
    std::vector<std::unique_ptr<PointerEvent>> fingers;
    Ref<SceneObject> selected;
    Vector2 lastHover{-1, -1};
    float dragThreshold = 0;
};

State& Now() {
    static State state;
    return state;
}

PointerEvent* Find(int finger) {
    for (const auto& e : Now().fingers)
        if (e->finger == finger) return e.get();
    return nullptr;
}

PointerEvent& FindOrAdd(int finger) {
    if (PointerEvent* known = Find(finger)) return *known;
    PointerEvent& added = *Now().fingers.emplace_back(std::make_unique<PointerEvent>());
    added.finger = finger;
    return added;
}

// Enter and exit for everything between the old object and the new one.
void MoveOver(PointerEvent& e, SceneObject* now) {
    SceneObject* before = e.over.Get();
    if (before == now) return;
    // Climbs to the first object that is the new one or has it below. From A/B/C to A/D that is A:
    // C and B are left, D is entered, and A hears nothing.
    SceneObject* common = before;
    while (common && common != now && !(now && now->IsBelow(common))) common = common->Parent();
    for (SceneObject* o = before; o && o != common; o = o->Parent()) Tell(o, &IPointerExit::OnPointerExit, e);
    // Set between the two rounds: exit handlers still find the old object in `over`, enter
    // handlers the new one.
    e.over = now;
    std::vector<SceneObject*> entered;
    for (SceneObject* o = now; o && o != common; o = o->Parent()) entered.push_back(o);
    for (auto o = entered.rbegin(); o != entered.rend(); ++o) Tell(*o, &IPointerEnter::OnPointerEnter, e);
}

void Aim(PointerEvent& e) {
    const Hit hit = HitAt(e.position);
    e.worldPosition = hit.position;
    MoveOver(e, hit.object);
}

void Press(PointerEvent& e) {
    Aim(e);
    SceneObject* object = e.over.Get();
    e.touched = object;
    e.mayClick = true;
    e.dragging = false;
    e.delta = {};
    e.pressPosition = e.position;
    e.pressTime = Clock::UnscaledNow();
    e.dragThreshold = DragThreshold();

    // With no control under the finger this selects nothing, which ends the old selection.
    if (SceneObject* control = FindHandler<ISelect>(object); control != Now().selected.Get()) Select(control);
    SceneObject* pressed = Send(object, &IPointerDown::OnPointerDown, e);
    // An object that handles only clicks counts as pressed too, since Release gives no click
    // without a pressed object.
    e.pressed = pressed ? pressed : FindHandler<IPointerClick>(object);
    e.dragged = FindHandler<IDrag>(object);
    // Must follow the setting of dragThreshold above, or a handler's own value would be lost.
    Tell(e.dragged.Get(), &IPotentialDrag::OnPotentialDrag, e);
}

void Move(PointerEvent& e) {
    Aim(e);
    if (!e.dragged) return;
    if (!e.dragging) {
        // Reaching the threshold is enough: with 10 pixels, a way of (6, 8) begins the drag.
        if ((e.position - e.pressPosition).Length() < e.dragThreshold) return;
        e.dragging = true;
        Tell(e.dragged.Get(), &IBeginDrag::OnBeginDrag, e);
        // A press that became somebody else's drag is over.
        if (e.pressed != e.dragged) {
            Tell(e.pressed.Get(), &IPointerUp::OnPointerUp, e);
            e.pressed = nullptr;
            e.mayClick = false;
        }
    }
    Tell(e.dragged.Get(), &IDrag::OnDrag, e);
}

void Release(PointerEvent& e, bool cancelled) {
    if (!cancelled) Aim(e);
    const Ref<SceneObject> pressed = e.pressed;
    // Comes before the test for a click, so a handler may still clear mayClick.
    Tell(pressed.Get(), &IPointerUp::OnPointerUp, e);
    if (!cancelled && e.mayClick && !e.dragging && pressed) {
        // The finger may end on another part of a button than it began on, as long as both lead up
        // to the same click handler.
        SceneObject* clicked = FindHandler<IPointerClick>(e.over.Get());
        if (clicked && clicked == FindHandler<IPointerClick>(e.touched.Get()) &&
            !HastyTaps::IsMeantForAnother(*clicked, e.position))
            Tell(clicked, &IPointerClick::OnPointerClick, e);
    }
    if (!cancelled && !e.dragging) HastyTaps::Tapped(FindHandler<IPointerClick>(e.touched.Get()), e.position);
    if (e.dragging) Tell(e.dragged.Get(), &IEndDrag::OnEndDrag, e);
    MoveOver(e, nullptr);
}

void Hover() {
    State& now = Now();
    const Vector2 pointer = Input::Pointer();
    const bool moved = pointer != now.lastHover;
    if (!moved && Input::Wheel() == Vector2()) return;
    now.lastHover = pointer;
    PointerEvent& mouse = FindOrAdd(Hovering);
    mouse.delta = pointer - mouse.position;
    mouse.position = pointer;
    mouse.wheel = Input::Wheel();
    Aim(mouse);
    if (mouse.wheel != Vector2()) Send(mouse.over.Get(), &IWheel::OnWheel, mouse);
}

void Frame() {
    for (const Touch& touch : Input::Touches()) {
        if (touch.phase == Touch::Phase::Began) {
            PointerEvent& pressed = FindOrAdd(touch.finger);
            // Sets every other member back to its default, so nothing of this finger's last touch
            // lingers.
            pressed = {.finger = touch.finger, .position = touch.position};
            Press(pressed);
            continue;
        }
        PointerEvent* e = Find(touch.finger);
        if (!e) continue; // the finger came down before the world began
        e->position = touch.position;
        e->delta = touch.delta;
        if (touch.phase == Touch::Phase::Moved) Move(*e);
        if (touch.phase == Touch::Phase::Ended || touch.phase == Touch::Phase::Cancelled)
            Release(*e, touch.phase == Touch::Phase::Cancelled);
    }
    if (Input::Touches().empty()) Hover();
}

} // namespace

void Start(World& world) {
    Now().fingers.clear();
    Now().selected = nullptr;
    world.Each(Phase::Input, Action<>(&Frame));
}

void AddFinder(int order, Finder finder) {
    auto& finders = Now().finders;
    // One finder for each order: adding a second with order 10 replaces the first. The list stays
    // sorted for HitAt.
    std::erase_if(finders, [=](const Ordered& f) { return f.order == order; });
    const auto at = std::find_if(finders.begin(), finders.end(), [=](const Ordered& f) { return f.order > order; });
    finders.insert(at, {order, std::move(finder)});
}

Hit HitAt(Vector2 screen) {
    for (const Ordered& f : Now().finders)
        if (const Hit hit = f.find(screen); hit.object) return hit;
    return {};
}

bool IsOverInterface(Vector2 screen) {
    const auto& finders = Now().finders;
    // Only a first finder of order 0 or less is the interface; if the list begins with 10, there
    // is none.
    return !finders.empty() && finders.front().order <= 0 && finders.front().find(screen).object;
}

bool IsOverInterface() { return IsOverInterface(Input::Pointer()); }

Ref<SceneObject> Selected() { return Now().selected; }

void Select(const Ref<SceneObject>& object) {
    if (Now().selected == object) return;
    const Ref<SceneObject> before = std::exchange(Now().selected, object);
    Tell(before.Get(), &ISelect::OnDeselect);
    // OnDeselect may have selected something else by now; then this object is no longer told.
    if (Now().selected == object) Tell(object.Get(), &ISelect::OnSelect);
}

// 0.08 inches are about 2 mm: at 400 dots per inch that makes 32 pixels, even if 10 were set.
float DragThreshold() { return std::max(Now().dragThreshold, 0.08f * Screen::Dpi()); }
void SetDragThreshold(float pixels) { Now().dragThreshold = pixels; }

} // namespace engine::Pointers
