#include "location/icons/attached_element.h"

#include "core/game/game_controller.h"
#include "engine/ui/canvas.h"
#include "location/camera/camera_controller.h"

std::optional<Vector3> UIAttachedElement::Target::Position() const {
    if (!follows) return place;
    return transform ? std::optional(transform->Position() + place) : std::nullopt;
}

void UIAttachedElement::Describe(ClassInfo<UIAttachedElement>& c) {
    c.Base<Component>();
    c.Needs<engine::RectTransform>();
    FIELDS(c, borderRectTransform, deathZoneRectTransform, elementRectTransform, targetOffset);
    FIELDS(c, useScaleUpdate, minScale, maxScale);
}

void UIAttachedElement::SetTarget(Target value) {
    target = std::move(value);
    UIAttachedElement::OnLateFrame();
}

void UIAttachedElement::OnLateFrame() {
    const std::optional<Vector3> world = target ? target->Position() : std::nullopt;
    if (!world) return;
    if (!cachedCameraController && GameController::HasInstance()) cachedCameraController = Game()->GetMainCamera();
    if (cachedCameraController && engine::Canvas::RootOf(Object())) UpdatePosition(*world + targetOffset);
}

Vector3 UIAttachedElement::OnCanvas(Vector3 world) const {
    const Vector2 pixels = cachedCameraController->MainCamera()->WorldToScreen(world).XY();
    return {engine::Canvas::RootOf(Object())->ScreenToWorld(pixels).XY(), Object().Position().z};
}

void UIAttachedElement::UpdatePosition(Vector3 world) {
    UpdateScale();
    Place(OnCanvas(world), useBorder);
}

void UIAttachedElement::Place(Vector3 at, bool insideBorder) {
    if (insideBorder && borderRectTransform) {
        const Rect border = borderRectTransform->WorldRect();
        const Rect own = (elementRectTransform ? elementRectTransform : Get<engine::RectTransform>())->WorldRect();
        const Vector3 now = Object().Position();
        at.x = std::max(std::min(at.x, border.Right() - own.Right() + now.x), border.x - own.x + now.x);
        at.y = std::max(std::min(at.y, border.Top() - own.Top() + now.y), border.y - own.y + now.y);
    }
    at = DeathZone(at);
    // While the view stands still, nothing has to be drawn anew.
    if ((at - Object().Position()).Length() > 0.01f) Object().SetPosition(at);
}

float UIAttachedElement::GetCalculatedScale(float currentOrthographicSize) const {
    return cachedCameraController->minOrthographicSize / currentOrthographicSize;
}

void UIAttachedElement::UpdateScale() {
    if (!useScaleUpdate) return;
    const float scale = std::clamp(GetCalculatedScale(cachedCameraController->MainCamera()->size), minScale, maxScale);
    if (Object().LocalScale().x != scale) Object().SetLocalScale({scale, scale, scale});
}

Vector3 UIAttachedElement::OutOf(const Ref<engine::RectTransform>& area, Vector3 at) {
    const Rect zone = area ? area->WorldRect() : Rect();
    if (!zone.Contains(at.XY())) return at;
    const float left = at.x - zone.x, right = zone.Right() - at.x, down = at.y - zone.y, up = zone.Top() - at.y;
    if (std::min(left, right) <= std::min(down, up))
        at.x = left < right ? zone.x : zone.Right();
    else
        at.y = down < up ? zone.y : zone.Top();
    return at;
}
