/*
 * Fits elements to the screen or to the rectangle around them, each component in its own way: by
 * size, by scale or by pivot. Most of the work is repeated in late frames, because the
 * surroundings can change at any time; the dialog scaler acts only on a new screen ratio, and the
 * canvas scaler decides once, when created.
 */
#include "ui/layout/resizers.h"

#include "engine/draw/screen.h"
#include "engine/ui/canvas.h"

// Prefers the rectangle given in the fields over the object's parent; zero when there is neither.
static Vector2 SizeAround(const Ref<engine::RectTransform>& given, const SceneObject& object) {
    const engine::RectTransform* parent = given ? given.Get() : engine::RectTransform::Of(object.Parent());
    return parent ? parent->Size() : Vector2();
}

void UIImageResizer::Describe(ClassInfo<UIImageResizer>& c) {
    c.Base<Component>();
    FIELDS(c, view, background, parentRect);
}

void UIImageResizer::Resize() {
    if (!view) view = Get<engine::Image>();
    const Vector2 picture = view ? view->NativeSize() : Vector2(), parent = SizeAround(parentRect, Object());
    // Also ends here when no image was found, as its size then counts as zero; the lines below
    // divide by the size and use view.
    if (picture.x <= 0 || picture.y <= 0) return;
    engine::RectTransform& rect = background ? *background : view->Transform();
    // The larger ratio covers both directions: a 200x100 picture in a 300x300 parent is scaled by
    // 3 to 600x300 and sticks out at the sides.
    rect.SetSize(picture * std::max(parent.x / picture.x, parent.y / picture.y));
}

void UISceneletResizer::Describe(ClassInfo<UISceneletResizer>& c) {
    c.Base<Component>();
    FIELDS(c, parentRect, targetRect, isOnlyForUpright);
}

void UISceneletResizer::OnLateFrame() {
    const Vector2 parent = SizeAround(parentRect, Object()), target = Target().Size(),
                  place = Target().AnchoredPosition();
    if (target.x <= 0 || target.y <= 0) return;
    // Scaling about the middle grows both sides alike, so a shift of 50 needs 100 more in size:
    // parent and target of 1000 give 1.1.
    const float wide = (parent.x + 2 * std::abs(place.x)) / target.x,
                tall = (parent.y + 2 * std::abs(place.y)) / target.y;
    const float scale = std::max({1.f, wide, tall});
    // Starts from the scale stored in OnStarted; multiplying the current one would let it grow
    // further with every frame.
    Target().Object().SetLocalScale(localScale * scale);
    if (isOnlyForUpright) Get<engine::Image>()->SetEnabled(scale > 1);
}

void UIElementScaler::Describe(ClassInfo<UIElementScaler>& c) {
    c.Base<Component>();
    c.Needs<engine::LayoutElement>();
}

void UIElementScaler::OnLateFrame() {
    const float preferred = Get<engine::LayoutElement>()->Preferred().y;
    if (preferred <= 0) return;
    // The lower limit keeps the scale above zero while the element has no height.
    const float scale = std::max(engine::RectTransform::Of(&Object())->Height() / preferred, 0.0001f);
    Object().SetLocalScale({scale, scale, Object().LocalScale().z});
}

void UIImageWithAnchor::Describe(ClassInfo<UIImageWithAnchor>& c) {
    c.Base<Component>();
    c.Needs<engine::Image>();
    FIELDS(c, ignoreX, ignoreY);
}

void UIImageWithAnchor::SetSprite(const Ref<engine::Sprite>& sprite) {
    // The sprite must not be empty, since its art is read for the pivot.
    const Ref<engine::Image> image = Get<engine::Image>();
    image->SetSprite(sprite);
    image->SetNativeSize();
    engine::RectTransform& rect = image->Transform();
    const Vector2 own = rect.Pivot(), place = rect.AnchoredPosition(), pivot = sprite->Art().pivot;
    rect.SetPivot({ignoreX ? own.x : pivot.x, ignoreY ? own.y : pivot.y});
    // At zero the picture's own pivot lies on the anchor point, whatever the picture's size; an
    // ignored axis keeps its old pivot and place.
    rect.SetAnchoredPosition({ignoreX ? place.x : 0, ignoreY ? place.y : 0});
}

void UIDialogScaler::Describe(ClassInfo<UIDialogScaler>& c) {
    c.Base<Component>();
    FIELDS(c, scale4x3, scale3x2, scale16x10, scale16x9, scale18x9, scale20x9);
}

void UIDialogScaler::Scale() {
    const float now = float(engine::Screen::Width()) / float(std::max(engine::Screen::Height(), 1));
    // Stores the new ratio and compares it with the former one, so frames without a change end
    // here. The initial 0 lets the first call through.
    if (std::exchange(ratio, now) == now) return;
    // Must stay in rising order, as the first limit that isn't below the ratio wins: 1280x800
    // gives 1.6 and takes scale16x10. The huge last limit catches all wider screens.
    const std::pair<float, float> scales[] = {{1.34f, scale4x3},  {1.51f, scale3x2}, {1.61f, scale16x10},
                                              {1.77f, scale16x9}, {2.f, scale18x9},  {1e9f, scale20x9}};
    for (const auto& [widest, scale] : scales)
        if (ratio <= widest) return Object().SetLocalScale({scale, scale, 1});
}

void UICanvasScaler::Describe(ClassInfo<UICanvasScaler>& c) {
    c.Base<Component>();
    c.Needs<engine::Canvas>();
    FIELDS(c, specialAspectRatio, witdhMatchCoef);
}

void UICanvasScaler::OnCreated() {
    // With the default of 2, a screen 1080 high has to be wider than 2160.
    if (specialAspectRatio * engine::Screen::Height() < engine::Screen::Width())
        Get<engine::Canvas>()->SetMatch(witdhMatchCoef);
}
