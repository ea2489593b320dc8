#pragma once
#include "engine/ui/image.h"
#include "prelude.h"

// Whoever taps beside the hole so often wants something else.
inline constexpr int MissesThatEndATutorial = 3;

// For a material of the look "rect_hole". All in pixels.
void CutRoundedHole(engine::Material& cover, Rect hole, float rounding);

// Cuts a hole into a cover, wherever a rectangle of the interface is.
class FUEMask : public Component {
public:
    static void Describe(ClassInfo<FUEMask>& c);

protected:
    engine::Material& Cover(std::string_view look); // its own material
    Rect OnScreen(const engine::RectTransform& rect) const;

private:
    Ref<engine::Image> targetImage;
    Vector3 offset;
    Shared<engine::Material> material;
};

class FUECircleMask : public FUEMask {
public:
    static void Describe(ClassInfo<FUECircleMask>& c);
    void OnLateFrame() override;
    Ref<engine::RectTransform> circleRect;
};

class FUERectangleMask : public FUEMask {
public:
    static void Describe(ClassInfo<FUERectangleMask>& c);
    void OnLateFrame() override;
    Ref<engine::RectTransform> rectangleRect;
    float roundingValue = 0; // in the rectangle's units
};
