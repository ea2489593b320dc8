#pragma once
#include "engine/ui/slider.h"

namespace engine {

// A window onto something larger that a finger drags. It glides on after a flick and gives a little at its ends. Inside
// another one, a drag that it can't follow moves the outer one.
class ScrollRect : public Component,
                   public IPotentialDrag,
                   public IBeginDrag,
                   public IDrag,
                   public IEndDrag,
                   public IWheel {
public:
    enum class Ends : uint8_t { Free, Soft, Hard };
    static void Describe(ClassInfo<ScrollRect>& c);

    RectTransform& Transform() const { return *RectTransform::Of(&Object()); }
    const Ref<RectTransform>& Content() const { return content; }
    void SetContent(const Ref<RectTransform>& value) { content = value; }

    // 0 to 1 from the left and from the bottom: (0, 1) is where a list begins.
    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(Vector2 p);
    void SetVerticalPosition(float y) { SetNormalizedPosition({NormalizedPosition().x, y}); }
    void SetHorizontalPosition(float x) { SetNormalizedPosition({x, NormalizedPosition().y}); }
    ControlEvent<Vector2> onChange;

    bool horizontal = false, vertical = true;
    Ends ends = Ends::Soft;
    bool inertia = true;

    void OnCreated() override;
    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override;
    void OnPotentialDrag(PointerEvent& e) override;
    void OnBeginDrag(PointerEvent& e) override;
    void OnDrag(PointerEvent& e) override;
    void OnEndDrag(PointerEvent& e) override;
    void OnWheel(PointerEvent& e) override;

private:
    // Content and window in the window's space.
    Rect ContentArea() const;
    // How far the content would have to move to lie within its ends.
    Vector2 Overshoot(Vector2 moved = {}) const;
    Vector2 Room() const; // how much of the content is hidden
    void Settle() const;  // lets the content take its size first
    void MoveContent(Vector2 by);
    void ShowBars();

    Ref<RectTransform> content;
    Ref<Scrollbar> horizontalBar, verticalBar;
    bool dragged = false, forwards = false;
    Vector2 velocity; // units a second
    Vector2 dragStart, contentStart, lastPlace, lastTold{-1, -1};
};
void Describe(EnumNames<ScrollRect::Ends>& e);

} // namespace engine
