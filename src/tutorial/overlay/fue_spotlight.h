#pragma once
#include "engine/input/pointer_events.h"
#include "engine/ui/image.h"
#include "prelude.h"

// What a stage of a tutorial wants of the player.
enum class FUEAsks {
    Nothing, // something moves by itself
    Read,    // a tap anywhere
    Tap,     // a tap in the hole, which the tutorial takes
    Touch,   // a tap in the hole, which goes through to what lies there
    Hold,    // the same with a long press
    Free,    // the hand points, but nothing is dark and all may be touched
};
void Describe(EnumNames<FUEAsks>& names);

// The dark round a tutorial's hole, and the hand in it. It catches the taps that go beside the hole.
class FUESpotlight : public engine::TouchCatcher, public engine::IPointerClick {
public:
    static void Describe(ClassInfo<FUESpotlight>& c);
    void Show(FUEAsks asks);
    void Beckon(); // the ring swells for a moment
    const Ref<engine::RectTransform>& Hole() const { return hole; }
    Ref<SceneObject> pointsAt; // until the next Show; none: the middle of the hole
    Vector3 Fingertip() const;
    Event<> OnMissed;

    void OnLateFrame() override;
    bool IsTouchedAt(Vector2 local) const override;
    void OnPointerClick(engine::PointerEvent&) override { OnMissed.Raise(); }

private:
    Ref<engine::Image> shade;
    Ref<engine::RectTransform> hole;
    Ref<SceneObject> ring, hands, hand, holdingHand;
    float darkness = 0.72f;
};
