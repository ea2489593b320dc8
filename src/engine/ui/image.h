#pragma once
#include "engine/draw/shapes.h"
#include "engine/draw/sprite.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout_group.h"

namespace engine {

// A picture in its rectangle; as large as it was drawn unless somebody chose another size. One that never had a sprite
// is a plain area of its colour.
class Image : public Graphic, public ILayoutSize {
public:
    enum class Kind : uint8_t { Simple, Sliced, Tiled, Filled };

    static void Describe(ClassInfo<Image>& c);

    const Ref<Sprite>& GetSprite() const { return sprite; }
    void SetSprite(const Ref<Sprite>& value);
    // A sprite with a border is drawn sliced as long as nobody says otherwise.
    Kind GetKind() const;
    void SetKind(Kind value) { Change(kind, std::optional<Kind>(value)); }
    bool PreserveAspect() const { return preserveAspect; }
    void SetPreserveAspect(bool value) { Change(preserveAspect, value); }

    // ---- Filled: which part is seen, from where, in which direction (see DrawFilled).
    float FillAmount() const { return fillAmount; }
    void SetFillAmount(float value) { Change(fillAmount, std::clamp(value, 0.f, 1.f)); }

    // As large as its sprite.
    void SetNativeSize();
    Vector2 NativeSize() const { return sprite ? sprite->Size() : Vector2(); }
    Vector2 PreferredSize(float width) const override;
    // Without a picture nothing is seen, instead of a plain area: for elements that wait for one. So it is for all that
    // were ever given a sprite, as art may be missing.
    bool hidesEmpty = false;
    float largest = 0; // layouts make it at most this large

    // How opaque the picture must be under a finger to be touched: 0 everywhere, above 1 nowhere.
    float alphaHitThreshold = 0;
    bool IsTouchedAt(Vector2 local) const override;

protected:
    void Fill(const Rect& area, const Matrix& placement, Color tint) override;

private:
    Rect Picture(const Rect& area) const;
    bool IsRoundButton(const Rect& area) const;

    Ref<Sprite> sprite;
    std::optional<Kind> kind;
    bool preserveAspect = false, middle = true, clockwise = true;
    float fillAmount = 1, borderScale = 1;
    FillWay fillWay = FillWay::Horizontal;
    int fillOrigin = 0;
};
extern template const Class& ClassOf<Image>();
void Describe(EnumNames<Image::Kind>& e);
void Describe(EnumNames<FillWay>& e);

// A part of a whole texture; without one nothing is seen.
class RawImage : public Graphic {
public:
    static void Describe(ClassInfo<RawImage>& c);

    const Ref<Texture>& GetTexture() const { return texture; }
    void SetTexture(const Ref<Texture>& value) { Change(texture, value); }
    // The part that is shown, 0 to 1 from the texture's bottom left; may reach outside.
    Rect Part() const { return part; }
    void SetPart(Rect value) { Change(part, value); }

protected:
    void Fill(const Rect& area, const Matrix& placement, Color tint) override;

private:
    Ref<Texture> texture;
    Rect part{0, 0, 1, 1};
};

// Catches fingers and draws nothing: behind a window, or over a screen that is busy.
class TouchCatcher : public Graphic {
protected:
    void Fill(const Rect&, const Matrix&, Color) override { item.Clear(); }
};

// A cover that lets fingers through where it is open.
class CutOut : public Image {
public:
    static void Describe(ClassInfo<CutOut>& c);
    // In its own space; an empty one closes it.
    Rect Hole() const { return hole; }
    void SetHole(Rect value) { Change(hole, value); }
    bool IsTouchedAt(Vector2 local) const override { return !hole.Contains(local) && Image::IsTouchedAt(local); }

protected:
    void Fill(const Rect& area, const Matrix& placement, Color tint) override;

private:
    Rect hole;
};

} // namespace engine
