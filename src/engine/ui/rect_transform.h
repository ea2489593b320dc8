#pragma once
#include "engine/scene/component.h"

#include <array>

namespace engine {

class Canvas;
class CanvasGroup;
class Graphic;
class LayoutGroup;
class Mask;

// Where an element of the interface lies in its parent's rectangle. Two anchors, given as fractions of the parent, say
// what the rectangle holds on to: one point (it keeps its size), or the parent's edges (it grows with them). Everything
// is worked out when it is asked for, and only if something changed since; moving the object itself is fine too.
//
// In layouts, each attribute touches only what it names, in the order in which they are written:
//     anchor="top left"     that corner, edge or the "center" of the parent, and the same point of its own
//     at="20,-20"           how far its own point (the pivot) stands from there
//     size="200,80"         also width="200", height="80"
//     stretch="10"          grows with the parent, this far from its edges; also "left,bottom,right,top"
//     wide="10" tall="10"   the same in one direction; also "left,right" and "bottom,top"
//     pivot="0.5,0"         the point that it turns and grows around
class RectTransform final : public Component {
public:
    enum class Edge : uint8_t { Left, Right, Top, Bottom };

    static void Describe(ClassInfo<RectTransform>& c);
    // None if the object has no rectangle.
    static RectTransform* Of(const SceneObject* object) {
        return object ? static_cast<RectTransform*>(object->Placer()) : nullptr; // nothing else places objects
    }

    // ---- What it is made of.
    Vector2 AnchorMin() const { return anchorMin; }
    Vector2 AnchorMax() const { return anchorMax; }
    Vector2 Pivot() const { return pivot; }
    void SetAnchorMin(Vector2 v) { Change(anchorMin, v); }
    void SetAnchorMax(Vector2 v) { Change(anchorMax, v); }
    void SetAnchors(Vector2 min, Vector2 max) {
        SetAnchorMin(min);
        SetAnchorMax(max);
    }
    void SetPivot(Vector2 v) { Change(pivot, v); }
    // From the anchors' point to the pivot.
    Vector2 AnchoredPosition() const { return anchored; }
    void SetAnchoredPosition(Vector2 v) { Change(anchored, v); }
    // How much larger it is than the space between its anchors.
    Vector2 SizeDelta() const { return sizeDelta; }
    void SetSizeDelta(Vector2 v);
    // From the lower anchor to its lower left corner, and from the upper anchor to its upper right one.
    Vector2 OffsetMin() const { return anchored - sizeDelta * pivot; }
    Vector2 OffsetMax() const { return anchored + sizeDelta * (Vector2{1, 1} - pivot); }
    void SetOffsetMin(Vector2 v);
    void SetOffsetMax(Vector2 v);

    // Whether somebody chose its size. If not, layouts, pictures and texts do.
    bool HasOwnWidth() const { return ownWidth; }
    bool HasOwnHeight() const { return ownHeight; }
    bool IsUnsized() const { return !ownWidth && !ownHeight; }
    void SetByLayout(Vector2 delta) { Change(sizeDelta, delta); }

    // ---- What comes of it.
    Vector2 Size() const;
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    // Around its own origin, the pivot.
    Rect LocalRect() const;
    // Bottom left, top left, top right, bottom right.
    std::array<Vector3, 4> WorldCorners() const;
    // The upright rectangle around those.
    Rect WorldRect() const;
    Vector2 ToLocal(Vector3 world) const;

    // ---- Other ways to change it, with its anchors as they are.
    void SetSize(Vector2 size);
    void SetWidth(float width) { SetSize({width, Height()}); }
    void SetHeight(float height) { SetSize({Width(), height}); }
    // Holds on to one edge of the parent, so far inside it, and this large away from it.
    void SetInsetAndSize(Edge edge, float inset, float size);
    // Fills the parent up to these distances from its edges.
    void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0);

    void OnPlacing(Vector3& position) override;
    void OnMoved(Vector3 by) override { anchored += by.XY(); }
    void OnChildrenChanged() override;

private:
    friend class Canvas;
    friend class CanvasGroup;
    friend class Control;
    friend class Graphic;
    friend class LayoutGroup;
    friend class Mask;

    template <class T> void Change(T& field, T value) {
        if (field == value) return;
        field = value;
        Object().PlacementChanged();
    }
    Vector2 ParentSize() const;
    void SetAnchorWords(const std::string& words);
    void SetExtent(int axis, float extent);
    void StretchAxis(int axis, float low, float high);

    Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    Vector2 anchored, sizeDelta{100, 100};
    bool ownWidth = false, ownHeight = false;
    Vector2 size; // as last worked out
    // A control that is down sinks, or only what is on it does.
    Vector2 sunk, contentSunk;
    bool greyed = false; // with all below it

    // The active parts of its object that the canvas visits when it arranges what is drawn.
    Graphic* graphic = nullptr;
    Canvas* canvas = nullptr;
    CanvasGroup* group = nullptr;
    Mask* mask = nullptr;
    LayoutGroup* layout = nullptr;
    uint32_t scenery = 0; // the arrangement in which figures or effects stood on it
};
extern template const Class& ClassOf<RectTransform>();

} // namespace engine
