/*
 * Turns layout attributes and setter calls into anchors, pivot, position and size delta, and works
 * out from these where a rectangle lies in its parent. The setters store such inputs and report
 * the change; OnPlacing later computes size and position from them and from the parent's own
 * results. Whatever needs the finished size goes through Size, which has the placement brought up
 * to date first. The ownWidth and ownHeight flags record that a size was chosen here and not by a
 * layout.
 */
#include "engine/ui/rect_transform.h"

#include "engine/base/log.h"
#include "engine/text/number.h"
#include "engine/text/pieces.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/mirroring.h"

namespace engine {
namespace {

float& Axis(Vector2& v, int axis) { return axis ? v.y : v.x; }

} // namespace

void RectTransform::Describe(ClassInfo<RectTransform>& c) {
    c.Base<Component>();
    c.Property("anchorMin", &RectTransform::AnchorMin, &RectTransform::SetAnchorMin);
    c.Property("anchorMax", &RectTransform::AnchorMax, &RectTransform::SetAnchorMax);
    c.Property("pivot", &RectTransform::Pivot, &RectTransform::SetPivot);
    c.Property("at", &RectTransform::AnchoredPosition, &RectTransform::SetAnchoredPosition);
    c.Property("sizeDelta", &RectTransform::SizeDelta, &RectTransform::SetSizeDelta);
    FIELDS(c, ownWidth, ownHeight);

    // Short ways for layouts. They read as empty texts, which change nothing when an object is copied.
    const auto empty = [](RectTransform&) { return std::string(); };
    const auto complain = [](RectTransform& r, const char* what, const std::string& text) {
        Log::Error(r.Object().Path() + ": " + what + " can't be " + text);
    };
    c.Property("anchor", empty, &RectTransform::SetAnchorWords);
    // One number serves both axes, so "50" gives 50 by 50. An axis whose anchors lie apart is
    // skipped, as its extent depends on the parent. Empty text counts as -1 and passes silently; 0
    // is reported.
    c.Property("size", empty, [complain](RectTransform& r, const std::string& text) {
        float v[2];
        const int count = text.empty() ? -1 : int(ParseNumbers(text, v));
        if (count == 0) complain(r, "size", text);
        for (int axis = 0; count > 0 && axis < 2; ++axis)
            if (Axis(r.anchorMin, axis) == Axis(r.anchorMax, axis)) r.SetExtent(axis, v[count > 1 ? axis : 0]);
    });
    const auto one = [&](const char* name, int axis) {
        c.Property(name, empty, [=](RectTransform& r, const std::string& text) {
            float v[1];
            if (text.empty()) return;
            if (ParseNumbers(text, v))
                r.SetExtent(axis, v[0]);
            else
                complain(r, name, text);
        });
    };
    c.Property(
        "mirrored", [](RectTransform& r) { return !AsDrawn::Holds(r.Object()); },
        [](RectTransform& r, bool value) {
            // Holds means not mirrored, so unequal values mean that the object is already as
            // wanted.
            if (value != AsDrawn::Holds(r.Object())) return;
            r.Object().GetOrAdd<AsDrawn>()->SetEnabled(!value);
        });
    one("width", 0);
    one("height", 1);
    const auto stretch = [&](const char* name, bool wide, bool tall) {
        c.Property(name, empty, [=](RectTransform& r, const std::string& text) {
            float v[4];
            const int most = wide && tall ? 4 : 2;
            const int count = text.empty() ? -1 : int(ParseNumbers(text, std::span(v, size_t(most))));
            if (count < 0) return;
            if (count != 1 && count != most) return complain(r, name, text);
            if (count == 1) std::fill(v, v + 4, v[0]);
            // Four numbers are left, bottom, right, top: x takes v[0] and v[2], y takes v[1] and
            // v[3]. With two, the single axis takes v[0] and v[1].
            if (wide) r.StretchAxis(0, v[0], v[most / 2]);
            if (tall) r.StretchAxis(1, v[most == 4 ? 1 : 0], v[most - 1]);
        });
    };
    stretch("stretch", true, true);
    stretch("wide", true, false);
    stretch("tall", false, true);
}

// A negative entry in where marks an axis that no word named; it keeps its anchors and pivot.
// "center" fills only such axes, so "top center" gives x 0.5 and y 1. An unknown word is reported,
// but the others still count.
void RectTransform::SetAnchorWords(const std::string& words) {
    if (words.empty()) return;
    float where[2] = {-1, -1};
    bool center = false;
    for (std::string_view rest = words; !rest.empty();) {
        const std::string_view word = TakeUntil(rest, ' ');
        if (word == "left" || word == "right")
            where[0] = word == "right";
        else if (word == "top" || word == "bottom")
            where[1] = word == "top";
        else if (word == "center")
            center = true;
        else if (!word.empty())
            Log::Error(Object().Path() + ": anchor can't be " + words);
    }
    for (int axis = 0; axis < 2; ++axis) {
        if (where[axis] < 0 && center) where[axis] = 0.5f;
        if (where[axis] >= 0) Axis(anchorMin, axis) = Axis(anchorMax, axis) = Axis(pivot, axis) = where[axis];
    }
    Object().PlacementChanged();
}

void RectTransform::SetExtent(int axis, float extent) {
    Axis(sizeDelta, axis) = extent;
    (axis ? ownHeight : ownWidth) = true;
    Object().PlacementChanged();
}

void RectTransform::SetSizeDelta(Vector2 v) {
    // Set before the comparison, so that choosing the size it already has still counts as a
    // choice.
    ownWidth = ownHeight = true;
    if (sizeDelta == v) return;
    Change(sizeDelta, v);
    LayoutGroup::ElementChanged(Object());
}

// Uses the pivot as it is now, so a pivot changed afterwards shifts the rectangle. With low 10,
// high 30 and pivot 0.5, the size delta is -40 and the position -10; in a parent 200 wide that
// gives 160 units, from 10 to 170.
void RectTransform::StretchAxis(int axis, float low, float high) {
    Axis(anchorMin, axis) = 0;
    Axis(anchorMax, axis) = 1;
    SetExtent(axis, -low - high);
    Axis(anchored, axis) = low - (low + high) * Axis(pivot, axis);
    Object().PlacementChanged();
}

void RectTransform::Stretch(float left, float bottom, float right, float top) {
    StretchAxis(0, left, right);
    StretchAxis(1, bottom, top);
}

// Moves the lower left corner and leaves the upper right one: what the size loses, the pivot makes
// up for by its share of the shift. SetOffsetMax does the reverse.
void RectTransform::SetOffsetMin(Vector2 v) {
    const Vector2 by = v - OffsetMin();
    SetSizeDelta(sizeDelta - by);
    SetAnchoredPosition(anchored + by * (Vector2{1, 1} - pivot));
}

void RectTransform::SetOffsetMax(Vector2 v) {
    const Vector2 by = v - OffsetMax();
    SetSizeDelta(sizeDelta + by);
    SetAnchoredPosition(anchored + by * pivot);
}

Vector2 RectTransform::ParentSize() const {
    const RectTransform* parent = Of(Object().Parent());
    return parent ? parent->Size() : Vector2();
}

// Reads the parent's stored size, so the parent must have been placed before. The result is
// relative to the parent's pivot: in a parent 400 wide with pivot 0.5, an element with anchors and
// pivot at 1 and position -20 lands at 400 * 0.5 - 20 = 180. Sinking shifts only this result,
// never the stored position.
void RectTransform::OnPlacing(Vector3& position) {
    Vector2 parentSize, parentPivot, shift = sunk;
    if (const RectTransform* parent = Of(Object().Parent())) {
        parentSize = parent->size;
        parentPivot = parent->pivot;
        shift += parent->contentSunk;
    }
    size = parentSize * (anchorMax - anchorMin) + sizeDelta;
    const Vector2 held = anchorMin + (anchorMax - anchorMin) * pivot;
    const Vector2 place = parentSize * (held - parentPivot) + anchored + shift;
    position = Vector3(place, position.z);
}

Vector2 RectTransform::Size() const {
    // Called for its effect: it leads to OnPlacing, which refreshes size if something changed.
    Object().WorldPlacement();
    return size;
}

Rect RectTransform::LocalRect() const {
    const Vector2 s = Size();
    return {-s.x * pivot.x, -s.y * pivot.y, s.x, s.y};
}

std::array<Vector3, 4> RectTransform::WorldCorners() const {
    const Matrix& world = Object().WorldPlacement();
    const Rect r = LocalRect();
    return {world.Point({r.x, r.y}), world.Point({r.x, r.Top()}), world.Point({r.Right(), r.Top()}),
            world.Point({r.Right(), r.y})};
}

Rect RectTransform::WorldRect() const {
    const auto corners = WorldCorners();
    Vector2 low = corners[0].XY(), high = low;
    for (const Vector3& c : corners) {
        low = {std::min(low.x, c.x), std::min(low.y, c.y)};
        high = {std::max(high.x, c.x), std::max(high.y, c.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Vector2 RectTransform::ToLocal(Vector3 world) const { return Object().WorldPlacement().Inverse().Point(world).XY(); }

// Takes off what the anchors already span: for 300 units in a parent 400 wide with anchors 0 and
// 1, the delta is -100.
void RectTransform::SetSize(Vector2 s) { SetSizeDelta(s - ParentSize() * (anchorMax - anchorMin)); }

void RectTransform::SetInsetAndSize(Edge edge, float inset, float extent) {
    const int axis = edge == Edge::Top || edge == Edge::Bottom;
    const bool far = edge == Edge::Top || edge == Edge::Right;
    Axis(anchorMin, axis) = Axis(anchorMax, axis) = far;
    SetExtent(axis, extent);
    const float own = Axis(pivot, axis);
    // Counts from the chosen edge to the pivot. On the right with inset 20, extent 100 and pivot
    // 0.5 this is -70, so the right side ends at -20.
    Axis(anchored, axis) = far ? -inset - extent * (1 - own) : inset + extent * own;
    Object().PlacementChanged();
}

void RectTransform::OnChildrenChanged() { Canvas::Rearrange(); }

template const Class& ClassOf<RectTransform>();

} // namespace engine
