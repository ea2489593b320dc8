#include "ui/layout/anchors.h"

#include "engine/ui/canvas.h"
#include "ui/windows/ui_main_controller.h"

Vector2 BoundsExtensions::WorldToCanvasSize(Rect bounds) {
    const auto toCanvas = [](Vector2 corner) {
        const UIMainController& ui = *UIMainController::Instance();
        const Vector3 pixels = engine::Camera::Main()->WorldToScreen({corner.x, corner.y});
        return ui.GetCanvasRect().ToLocal(ui.GetUICanvas().ScreenToWorld(pixels.XY()));
    };
    const Vector2 size = toCanvas({bounds.Right(), bounds.Top()}) - toCanvas({bounds.x, bounds.y});
    return {std::abs(size.x), std::abs(size.y)};
}

void UIAnchor::Describe(ClassInfo<UIAnchor>& c) {
    c.Base<Component>();
    c.Field("id", &UIAnchor::id);
    c.Field("transform", &UIAnchor::transform);
    c.Field("removeAnchorFromPoolWhenDisable", &UIAnchor::removeAnchorFromPoolWhenDisable);
}

void UIAnchor::OnEnabled() {
    if (const auto& ui = UIMainController::Instance()) ui->anchorController.AddAnchor(this);
}

void UIAnchor::OnDisabled() {
    if (removeAnchorFromPoolWhenDisable && UIMainController::HasInstance())
        UIMainController::Instance()->anchorController.RemoveAnchor(this);
}
