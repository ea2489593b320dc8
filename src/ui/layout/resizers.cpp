#include "ui/layout/resizers.h"

#include "engine/draw/screen.h"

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
    if (picture.x <= 0 || picture.y <= 0) return;
    engine::RectTransform& rect = background ? *background : view->Transform();
    rect.SetSize(picture * std::max(parent.x / picture.x, parent.y / picture.y));
}

void UISceneletResizer::Describe(ClassInfo<UISceneletResizer>& c) {
    c.Base<Component>();
    FIELDS(c, parentRect, targetRect);
}

void UISceneletResizer::OnLateFrame() {
    const Vector2 parent = SizeAround(parentRect, Object()), target = Target().Size();
    if (target.x > 0 && target.y > 0)
        Target().Object().SetLocalScale(localScale * std::max(parent.x / target.x, parent.y / target.y));
}

void UIDialogScaler::Describe(ClassInfo<UIDialogScaler>& c) {
    c.Base<Component>();
    FIELDS(c, scale4x3, scale3x2, scale16x10, scale16x9, scale18x9, scale20x9);
}

void UIDialogScaler::Scale() {
    const float now = float(engine::Screen::Width()) / float(std::max(engine::Screen::Height(), 1));
    if (std::exchange(ratio, now) == now) return;
    const std::pair<float, float> scales[] = {{1.34f, scale4x3},  {1.51f, scale3x2}, {1.61f, scale16x10},
                                              {1.77f, scale16x9}, {2.f, scale18x9},  {1e9f, scale20x9}};
    for (const auto& [widest, scale] : scales)
        if (ratio <= widest) return Object().SetLocalScale({scale, scale, 1});
}
