/*
 * Draws sprites, parts of textures and covers with a hole, and decides which touches count as
 * hitting them. SetSprite stores the art and tells the surrounding layout, which asks
 * PreferredSize for room; Fill later turns the area it is given into vertices in the shared item.
 * Picture places the sprite within that area both for drawing and for the opacity test in
 * IsTouchedAt, so the two must keep using the same rectangle.
 */
#include "engine/ui/image.h"

#include "engine/draw/pointing_sprite.h"
#include "engine/ui/mirroring.h"

namespace engine {

void Describe(EnumNames<Image::Kind>& e) {
    e.Add("simple", Image::Kind::Simple).Add("sliced", Image::Kind::Sliced);
    e.Add("tiled", Image::Kind::Tiled).Add("filled", Image::Kind::Filled);
}

void Describe(EnumNames<FillWay>& e) {
    e.Add("horizontal", FillWay::Horizontal).Add("vertical", FillWay::Vertical);
    e.Add("radial90", FillWay::Radial90).Add("radial180", FillWay::Radial180).Add("radial360", FillWay::Radial360);
}

// The sprite goes through its setter, so naming one also sets hidesEmpty and tells the layout, and
// fillAmount is clamped to 0..1. The kind is bound as the bare optional, because GetKind would
// hide that none was chosen.
void Image::Describe(ClassInfo<Image>& c) {
    c.Base<Graphic>();
    c.Property("sprite", &Image::GetSprite, &Image::SetSprite);
    FIELDS(c, kind);
    c.Property("preserveAspect", &Image::PreserveAspect, &Image::SetPreserveAspect);
    FIELDS(c, middle, borderScale);
    c.Property("fillAmount", &Image::FillAmount, &Image::SetFillAmount);
    FIELDS(c, fillWay, fillOrigin, clockwise, hidesEmpty, largest, alphaHitThreshold);
}

void Image::SetSprite(const Ref<Sprite>& value) {
    // This stands before the equality test, so that even giving an empty sprite to a new image
    // makes it hide.
    Change(hidesEmpty, true);
    if (sprite == value) return;
    Change(sprite, value);
    if (sprite && Transform().IsUnsized()) Transform().SetByLayout(NativeSize());
    LayoutGroup::ElementChanged(Object());
}

Vector2 Image::PreferredSize(float width) const {
    const Vector2 size = NativeSize();
    // With largest set, the longer side is limited and the width ignored: 400x200 with largest 100
    // becomes 100x50. Otherwise only the width is limited, and 0 means no limit. Art is never
    // enlarged.
    const float most = largest > 0 ? largest : width, longest = largest > 0 ? std::max(size.x, size.y) : size.x;
    return most > 0 && longest > most ? size * (most / longest) : size;
}

Image::Kind Image::GetKind() const {
    return kind ? *kind : sprite && sprite->Art().border != Border{} ? Kind::Sliced : Kind::Simple;
}

void Image::SetNativeSize() {
    if (!sprite) return;
    // With both anchors on one point the parent stretches neither side, so the size delta alone
    // gives the size.
    Transform().SetAnchors(Transform().AnchorMin(), Transform().AnchorMin());
    Transform().SetSizeDelta(NativeSize());
}

Rect Image::Picture(const Rect& area) const {
    const Vector2 size = NativeSize();
    if (!preserveAspect || size.x <= 0 || size.y <= 0) return area;
    // The smaller ratio makes the whole sprite fit, and the pivot shares out the rest. A 50x50
    // sprite in 200x100 has the ratios 4 and 2, becomes 100x100 and, with pivot 0.5, starts 50
    // from the left.
    const Vector2 fit = size * std::min(area.width / size.x, area.height / size.y);
    const Vector2 pivot = Transform().Pivot();
    return {area.x + (area.width - fit.x) * pivot.x, area.y + (area.height - fit.y) * pivot.y, fit.x, fit.y};
}

void Image::Fill(const Rect& area, const Matrix& place, Color tint) {
    if (!sprite && hidesEmpty) return item.Clear();
    static const SpriteArt none;
    const SpriteArt& art = sprite ? sprite->Art() : none;
    // These two are drawn with the placement as it came; all other images are turned back first.
    const bool pointsOn = dynamic_cast<const PointingSprite*>(sprite.Get()),
               fills = GetKind() == Kind::Filled && fillWay == FillWay::Horizontal;
    const Matrix placement = pointsOn || fills ? place : Mirroring::TurnedBack(Object(), area, place);
    switch (GetKind()) {
    case Kind::Simple:
        return DrawSimple(item, art, Picture(area), placement, tint);
    case Kind::Sliced:
        return DrawSliced(item, art, area, placement, tint, middle, borderScale);
    case Kind::Tiled:
        return DrawTiled(item, art, area, placement, tint);
    case Kind::Filled:
        // A bar keeps its round ends while it fills.
        if (fillWay == FillWay::Horizontal && art.border.left + art.border.right > 0) {
            // The slices are laid out in the shortened bar, not cut off. An area 200 wide at 0.25
            // gives a bar of 50, beginning at the left for origin 0 and 150 further right for any
            // other.
            const float width = area.width * fillAmount;
            if (width <= 0) return item.Clear();
            const Rect bar{fillOrigin == 0 ? area.x : area.Right() - width, area.y, width, area.height};
            return DrawSliced(item, art, bar, placement, tint, middle, borderScale);
        }
        return DrawFilled(item, art, Picture(area), placement, tint, fillWay, fillOrigin, clockwise, fillAmount);
    }
}

// A button whose whole picture is about as high as wide. Those of a stretched frame are rectangles.
bool Image::IsRoundButton(const Rect& area) const {
    // The strict comparison also rejects a width of 0, so IsTouchedAt can divide by the sides of
    // an area that passed.
    const auto isSquare = [](Vector2 size) { return std::abs(size.x - size.y) < 0.15f * size.x; };
    const Vector2 size = NativeSize();
    return smallestTarget > 0 && size.x > 20 && isSquare(size) && isSquare(area.Size()) && GetKind() == Kind::Simple;
}

bool Image::IsTouchedAt(Vector2 local) const {
    if (const Rect area = Transform().LocalRect(); IsRoundButton(area)) {
        const Vector2 off = local - area.Center();
        // Scaling by the sides makes the limit an ellipse that touches all four edges. A corner
        // lies at (0.5, 0.5), length 0.71, and misses.
        if (Vector2{off.x / area.width, off.y / area.height}.Length() > 0.5f) return false;
    }
    if (alphaHitThreshold <= 0 || !sprite) return true;
    if (alphaHitThreshold > 1) return false;
    local = Mirroring::TurnedBack(Transform(), local);
    const Rect picture = Picture(Transform().LocalRect());
    const Vector2 size = sprite->Size();
    // From the label-like local space into the sprite's own size: a point halfway along the
    // picture of a sprite 200 wide is asked about at 100.
    return sprite->OpacityAt({(local.x - picture.x) / picture.width * size.x,
                              (local.y - picture.y) / picture.height * size.y}) >= alphaHitThreshold;
}

// ---- RawImage

void RawImage::Describe(ClassInfo<RawImage>& c) {
    c.Base<Graphic>();
    c.Property("texture", &RawImage::GetTexture, &RawImage::SetTexture);
    c.Property("part", &RawImage::Part, &RawImage::SetPart);
}

void RawImage::Fill(const Rect& area, const Matrix& placement, Color tint) {
    if (!texture) return item.Clear();
    SpriteArt art;
    art.page = texture->GetSurface();
    // The part counts from the bottom, the uv rectangle from the top: y 0 with height 0.25 becomes
    // 0.75.
    art.uv = {part.x, 1 - part.y - part.height, part.width, part.height};
    DrawSimple(item, art, area, Mirroring::TurnedBack(Object(), area, placement), tint);
}

// ---- CutOut

void CutOut::Describe(ClassInfo<CutOut>& c) {
    c.Base<Image>();
    c.Property("hole", &CutOut::Hole, &CutOut::SetHole);
}

void CutOut::Fill(const Rect& area, const Matrix& placement, Color tint) {
    // Four plain bars round the hole.
    const float left = std::clamp(hole.x, area.x, area.Right()), right = std::clamp(hole.Right(), left, area.Right());
    // Each far edge is clamped to begin at the near one, so no bar gets a negative size. An empty
    // hole, or one outside the area, leaves bars that cover everything.
    const float low = std::clamp(hole.y, area.y, area.Top()), high = std::clamp(hole.Top(), low, area.Top());
    // The side bars take the full height and the other two only the width between them, so nothing
    // overlaps and a translucent tint stays even.
    const Rect bars[] = {{area.x, area.y, left - area.x, area.height},
                         {right, area.y, area.Right() - right, area.height},
                         {left, area.y, right - left, low - area.y},
                         {left, high, right - left, area.Top() - high}};
    item.SetTexture(nullptr);
    const std::span<Vertex> v = item.Quads(4);
    for (size_t i = 0; i < 4; ++i) {
        const Rect& b = bars[i];
        const Vector2 corners[] = {{b.x, b.y}, {b.x, b.Top()}, {b.Right(), b.Top()}, {b.Right(), b.y}};
        for (size_t k = 0; k < 4; ++k)
            v[i * 4 + k] = {placement.Point(corners[k]), {}, tint.Packed(), Vertex::NoTexture};
    }
}

template const Class& ClassOf<Image>();

} // namespace engine
