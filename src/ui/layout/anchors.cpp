/*
 * Measures scene rectangles in canvas units, and offers each UIAnchor to the main controller's
 * anchor list when it is enabled. Disabling takes it out only if its flag asks for that.
 */
#include "ui/layout/anchors.h"

#include "engine/ui/canvas.h"
#include "ui/windows/ui_main_controller.h"

Vector2 BoundsExtensions::WorldToCanvasSize(Rect bounds) {
    const auto toCanvas = [](Vector2 corner) {
        const UIMainController& ui = *Windows();
        const Vector3 pixels = engine::Camera::Main()->WorldToScreen({corner.x, corner.y});
        return ui.GetCanvasRect().ToLocal(ui.GetUICanvas().ScreenToWorld(pixels.XY()));
    };
    // Subtracting two converted corners cancels any offset between the spaces; abs drops the sign
    // of a flipped axis.
    const Vector2 size = toCanvas({bounds.Right(), bounds.Top()}) - toCanvas({bounds.x, bounds.y});
    return {std::abs(size.x), std::abs(size.y)};
}

void UIAnchor::Describe(ClassInfo<UIAnchor>& c) {
    c.Base<Component>();
    FIELDS(c, id, transform, removeAnchorFromPoolWhenDisable);
}

void UIAnchor::OnEnabled() {
    if (const auto& ui = Windows()) ui->anchorController.AddAnchor(this);
}

void UIAnchor::OnDisabled() {
    if (removeAnchorFromPoolWhenDisable && UIMainController::HasInstance())
        Windows()->anchorController.RemoveAnchor(this);
}
