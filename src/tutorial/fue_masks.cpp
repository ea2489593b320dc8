/*
 * Each late frame a mask works out where its rectangle lies in pixels and writes centre and size
 * into the material of a cover, so the hole follows a part that moves. Cover supplies the
 * material, OnScreen does the measuring, and CutRoundedHole stands apart for others who have a
 * material of that look.
 */
#include "tutorial/fue_masks.h"

void CutRoundedHole(engine::Material& cover, Rect hole, float rounding) {
    cover.SetFloat("_RectCenterX", hole.Center().x);
    cover.SetFloat("_RectCenterY", hole.Center().y);
    cover.SetFloat("_RectWidth", hole.width);
    cover.SetFloat("_RectHeight", hole.height);
    cover.SetFloat("_RoundingValue", rounding);
}

void FUEMask::Describe(ClassInfo<FUEMask>& c) {
    c.Base<Component>();
    FIELDS(c, targetImage, offset);
}

engine::Material& FUEMask::Cover(std::string_view look) {
    // Only the first call decides on the look; later ones get the material made then.
    if (!material) targetImage->SetMaterial(material = MakeShared<engine::Material>(look));
    return *material;
}

Rect FUEMask::OnScreen(const engine::RectTransform& rect) const {
    const engine::Canvas& canvas = *engine::Canvas::RootOf(Object());
    const auto corners = rect.WorldCorners();
    // Corners 0 and 2 lie opposite each other. A mirrored part swaps their x, hence min and abs
    // below: 300 and 100 give left 100 and width 200.
    const Vector2 low = canvas.WorldToScreen(corners[0] + offset), high = canvas.WorldToScreen(corners[2] + offset);
    return {std::min(low.x, high.x), low.y, std::abs(high.x - low.x), high.y - low.y};
}

void FUECircleMask::Describe(ClassInfo<FUECircleMask>& c) {
    c.Base<FUEMask>();
    FIELDS(c, circleRect);
}

void FUECircleMask::OnLateFrame() {
    const Rect hole = OnScreen(*circleRect);
    engine::Material& cover = Cover("circle_hole");
    cover.SetFloat("_CircleCenterX", hole.Center().x);
    cover.SetFloat("_CircleCenterY", hole.Center().y);
    cover.SetFloat("_CircleRadius", hole.width / 2);
}

void FUERectangleMask::Describe(ClassInfo<FUERectangleMask>& c) {
    c.Base<FUEMask>();
    FIELDS(c, rectangleRect, roundingValue);
}

void FUERectangleMask::OnLateFrame() {
    const Rect hole = OnScreen(*rectangleRect);
    // Scales the rounding to pixels: 20 on a rectangle 200 units wide that covers 400 pixels
    // becomes 40. The floor of 1 avoids a division by zero.
    CutRoundedHole(Cover("rect_hole"), hole, roundingValue * hole.width / std::max(rectangleRect->Width(), 1.f));
}
