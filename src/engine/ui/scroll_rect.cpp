/*
 * Moves a larger content rectangle behind a window, by finger, wheel, scrollbars or code. Drag and
 * wheel events first settle whether this window or one further out follows them, then shift the
 * content's anchored position through MoveContent. OnLateFrame measures the speed while a drag
 * lasts and afterwards glides on with it or draws the content back within its ends. It finishes by
 * updating the bars and telling listeners about a new position, whatever caused it.
 */
#include "engine/ui/scroll_rect.h"

#include "engine/base/clock.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/mirroring.h"
#include "engine/ui/theme.h"

namespace engine {
namespace {

constexpr float Slowing = 0.135f; // of the speed that is left after a second
constexpr float Pull = 0.1f;      // seconds in which a soft end takes its content back
constexpr float Creeping = 100;   // units a second, at which one still hits what one aims at

// A soft end gives less the farther it is pulled, never more than the window is large.
float Give(float pulled, float window) {
    // Pulling 100 units past the end of a window of 400 gives about 48. The sign is kept, and an
    // empty window gives nothing, which also avoids dividing by zero.
    if (pulled == 0 || window <= 0) return 0;
    return (1 - 1 / (std::abs(pulled) * 0.55f / window + 1)) * window * (pulled < 0 ? -1.f : 1.f);
}

} // namespace

void Describe(EnumNames<ScrollRect::Ends>& e) {
    e.Add("free", ScrollRect::Ends::Free).Add("soft", ScrollRect::Ends::Soft).Add("hard", ScrollRect::Ends::Hard);
}

void ScrollRect::Describe(ClassInfo<ScrollRect>& c) {
    c.Base<Component>();
    c.Needs<TouchCatcher, Graphic>();
    c.Needs<Mask>();
    FIELDS(c, content, horizontal, vertical, ends, inertia, horizontalBar, verticalBar, onChange);
}

void ScrollRect::OnCreated() {
    if (!content)
        // The only child is what scrolls; without one, a column in which rows may be put.
        for (SceneObject* child : Object().Children())
            if (RectTransform* rect = RectTransform::Of(child); rect && child->IsPresent()) {
                content = rect;
                break;
            }
    if (!content) {
        RectTransform& made = Theme::AddPart(Object(), "content");
        // If both directions are on, the column wins. It hangs from the top edge at the window's
        // full width and grows downwards; a row starts at the left at full height. The layout
        // group then sets the length from what is put in.
        const bool column = vertical;
        made.SetAnchors(column ? Vector2{0, 1} : Vector2{0, 0}, column ? Vector2{1, 1} : Vector2{0, 1});
        made.SetPivot({0, 1});
        made.SetAnchoredPosition({});
        made.SetSizeDelta({});
        const Ref<LayoutGroup> group = column ? Ref<LayoutGroup>(made.Object().Add<ColumnLayout>())
                                              : Ref<LayoutGroup>(made.Object().Add<RowLayout>());
        group->fitsContent = true;
        content = &made;
    }
}

void ScrollRect::OnEnabled() {
    // The bars call back only for changes made through SetValue. ShowBars sets them quietly, so
    // the two don't drive each other in a circle.
    if (horizontalBar) horizontalBar->onChange.Add(this, &ScrollRect::SetHorizontalPosition);
    if (verticalBar) verticalBar->onChange.Add(this, &ScrollRect::SetVerticalPosition);
}

void ScrollRect::OnDisabled() {
    dragged = false;
    velocity = {};
}

// Content must be set; both callers check that first.
void ScrollRect::Settle() const {
    if (const Ref<LayoutGroup> group = content->Get<LayoutGroup>()) group->RebuildIfDirty();
}

Rect ScrollRect::ContentArea() const {
    // Content isn't turned against its window, only moved and perhaps scaled.
    const Rect area = content->LocalRect();
    const Vector3 scale = content->Object().LocalScale(), at = content->Object().LocalPosition();
    return {at.x + area.x * scale.x, at.y + area.y * scale.y, area.width * scale.x, area.height * scale.y};
}

Vector2 ScrollRect::Room() const {
    const Rect area = ContentArea(), window = Transform().LocalRect();
    return {std::max(area.width - window.width, 0.f), std::max(area.height - window.height, 0.f)};
}

// The result is what to add to the move, and 0 on an axis that is within its ends or doesn't
// scroll. Horizontally the beginning is the left side, vertically the top. If a move would leave
// the content's top at 70 in a window that ends at 100, the result is 30.
Vector2 ScrollRect::Overshoot(Vector2 moved) const {
    const Rect area = ContentArea(), window = Transform().LocalRect();
    Vector2 back;
    if (horizontal) {
        const float low = area.x + moved.x, high = low + area.width;
        // What is smaller than its window stays at its beginning.
        if (low > window.x || area.width <= window.width)
            back.x = window.x - low;
        else if (high < window.Right())
            back.x = window.Right() - high;
    }
    if (vertical) {
        const float low = area.y + moved.y, high = low + area.height;
        if (high < window.Top() || area.height <= window.height)
            back.y = window.Top() - high;
        else if (low > window.y)
            back.y = window.y - low;
    }
    return back;
}

void ScrollRect::MoveContent(Vector2 by) {
    if (!horizontal) by.x = 0;
    if (!vertical) by.y = 0;
    if (by != Vector2()) content->SetAnchoredPosition(content->AnchoredPosition() + by);
}

Vector2 ScrollRect::NormalizedPosition() const {
    if (!content) return {0, 1};
    Settle();
    const Rect area = ContentArea(), window = Transform().LocalRect();
    const Vector2 room = Room();
    // With 300 units of content in a window of 100, the room is 200. Content whose lower side lies
    // 200 below the window's gives 1, the top. Without room, the answer is the beginning.
    return {room.x > 0 ? (window.x - area.x) / room.x : 0, room.y > 0 ? (window.y - area.y) / room.y : 1};
}

void ScrollRect::SetNormalizedPosition(Vector2 p) {
    if (!content) return;
    Settle();
    const Rect area = ContentArea(), window = Transform().LocalRect();
    const Vector2 room = Room();
    // Otherwise a glide would carry the content on from the place just chosen. Values outside 0 to
    // 1 aren't clamped here.
    velocity = {};
    MoveContent({window.x - p.x * room.x - area.x,
                 (room.y > 0 ? window.y - p.y * room.y : window.Top() - area.height) - area.y});
}

void ScrollRect::OnPotentialDrag(PointerEvent& e) {
    if (velocity.Length() > Creeping) e.mayClick = false; // the finger stops what glides, and means nothing on it
    velocity = {};
    if (SceneObject* parent = Object().Parent()) Pointers::Send(parent, &IPotentialDrag::OnPotentialDrag, e);
}

void ScrollRect::OnBeginDrag(PointerEvent& e) {
    const Vector2 way = e.position - e.pressPosition;
    const bool across = std::abs(way.x) > std::abs(way.y);
    // The whole drag goes to whoever can follow its first direction.
    forwards = across ? !horizontal : !vertical;
    // If an outer object takes the drag, forwards stays true, and OnDrag and OnEndDrag pass their
    // events on as well. If none does, this window keeps the drag.
    if (forwards && Object().Parent() && Pointers::Send(Object().Parent(), &IBeginDrag::OnBeginDrag, e)) return;
    forwards = false;
    const Canvas* canvas = Canvas::RootOf(Object());
    if (!canvas || !content) return;
    dragged = true;
    // Where the finger was a frame ago: in a slow one it comes far.
    dragStart = Transform().ToLocal(canvas->ScreenToWorld(e.position - e.delta));
    contentStart = ContentArea().Center();
}

void ScrollRect::OnDrag(PointerEvent& e) {
    if (forwards) {
        Pointers::Send(Object().Parent(), &IDrag::OnDrag, e);
        return;
    }
    const Canvas* canvas = Canvas::RootOf(Object());
    if (!dragged || !canvas || !content) return;
    const Vector2 now = Transform().ToLocal(canvas->ScreenToWorld(e.position));
    // Measured from the start of the drag and not from the last event, so the resistance of a soft
    // end doesn't add up from event to event. Adding back stops the content exactly at its end;
    // Give then lets it go a little beyond.
    Vector2 by = contentStart + (now - dragStart) - ContentArea().Center();
    if (ends != Ends::Free) {
        const Vector2 back = Overshoot(by), window = Transform().Size();
        by += back;
        if (ends == Ends::Soft) by += Vector2{-Give(back.x, window.x), -Give(back.y, window.y)};
    }
    MoveContent(by);
}

void ScrollRect::OnEndDrag(PointerEvent& e) {
    if (forwards) Pointers::Send(Object().Parent(), &IEndDrag::OnEndDrag, e);
    forwards = dragged = false;
}

void ScrollRect::OnWheel(PointerEvent& e) {
    const bool across = std::abs(e.wheel.x) > std::abs(e.wheel.y), canFollow = across ? horizontal : vertical;
    if (!canFollow && Object().Parent() && Pointers::Send(Object().Parent(), &IWheel::OnWheel, e)) return;
    if (!content) return;
    Vector2 by = e.wheel * -60;
    if (Mirroring::At(Object())) by.x = -by.x;
    if (!vertical && !across) by.x = 60 * e.wheel.y; // an ordinary wheel moves a row, too
    velocity = {};
    // A wheel never pulls past an end, not even a soft one: a step of 60 with 20 units left moves
    // 20.
    MoveContent(by + (ends == Ends::Free ? Vector2() : Overshoot(by)));
}

void ScrollRect::OnLateFrame() {
    if (!content) return;
    const float time = Clock::UnscaledDelta();
    const Vector2 place = content->AnchoredPosition();
    // Each frame mixes in a share of the newest speed, a fifth at 60 frames a second and all of it
    // from a twelfth of a second on. Without inertia the speed stays 0, so nothing glides after
    // release.
    if (time > 0 && dragged) {
        // The speed of the last moments, not of the last event.
        velocity = inertia ? Lerp(velocity, (place - lastPlace) / time, std::min(time * 12, 1.f)) : Vector2();
    } else if (time > 0) {
        const Vector2 back = ends == Ends::Free ? Vector2() : Overshoot();
        Vector2 by;
        for (float Vector2::*axis : {&Vector2::x, &Vector2::y}) {
            float& speed = velocity.*axis;
            // Past an end the glide stops and the pull takes over. A soft end takes back about 63%
            // of the distance in 0.1 seconds; the last half unit goes at once, as the curve alone
            // would never arrive.
            if (back.*axis != 0) {
                speed = 0;
                by.*axis = ends == Ends::Hard || std::abs(back.*axis) < 0.5f
                               ? back.*axis
                               : back.*axis * (1 - std::exp(-time / Pull));
            } else if (speed != 0) {
                // The power makes the slowing independent of the frame rate: 1000 units a second
                // become about 367 after half a second.
                speed = std::abs(speed) < 5 ? 0 : speed * std::pow(Slowing, time);
                by.*axis = speed * time;
            }
        }
        MoveContent(by);
    }
    // Taken after its own movement, so that the next frame measures only what happened since.
    lastPlace = content->AnchoredPosition();
    ShowBars();
}

void ScrollRect::ShowBars() {
    // Must come before Room, because it lets the content take its size first.
    const Vector2 now = NormalizedPosition();
    const Vector2 window = Transform().Size(), room = Room();
    const auto show = [](const Ref<Scrollbar>& bar, float at, float seen, float hidden) {
        if (!bar) return;
        // A window of 100 with 300 hidden gives a handle of a quarter.
        bar->SetSize(seen / std::max(seen + hidden, 1.f));
        bar->SetValueQuietly(at);
        bar->Object().SetActive(hidden > 0);
    };
    show(horizontalBar, now.x, window.x, room.x);
    show(verticalBar, now.y, window.y, room.y);
    const Vector2 before = std::exchange(lastTold, now);
    // The first position only replaces the starting value of -1 and isn't announced.
    if (before != now && before != Vector2{-1, -1}) onChange.Raise(*this, now, now);
}

} // namespace engine
