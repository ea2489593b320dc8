#include "match3/input/image_mask_controller.h"

#include "engine/animation/tween.h"
#include "engine/assets/asset_store.h"
#include "engine/scene/layout.h"
#include "match3/hud/hud_controller.h"

namespace Match3Engine {

void UIImageMaskController::Describe(ClassInfo<UIImageMaskController>& c) {
    c.Base<Component>();
    FIELDS(c, mask, texture, position, slice, size, pivot, scale, opacity, additive, rotation, isOn, ApplyOnAwake);
}

Ref<UIImageMaskController> UIImageMaskController::Create(const std::string& name, Vector3 position, float fromOpacity,
                                                         float toOpacity, float fromScale, float toScale, float duration) {
    return {};
}

void UIImageMaskController::OnCreated() {
    if (ApplyOnAwake) ApplyParams();
}

void UIImageMaskController::ApplyParams() {}

} // namespace Match3Engine
