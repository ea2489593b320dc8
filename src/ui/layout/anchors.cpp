#include "ui/layout/anchors.h"

#include "ui/windows/ui_main_controller.h"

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
