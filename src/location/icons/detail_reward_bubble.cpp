/*
 * Shows a row of product views on a background that is sized by their number, until a touch
 * begins. Show sets the scale and place itself and gives the bubble no target. While it has none,
 * the base's late frame returns early and the given scale stands; with a target, UpdateScale sets
 * it from the camera.
 */
#include "location/icons/detail_reward_bubble.h"

#include "engine/input/input.h"
#include "location/camera/camera_controller.h"

void UIDetailRewardBubble::Describe(ClassInfo<UIDetailRewardBubble>& c) {
    c.Base<UIAttachedElement>();
    FIELDS(c, rewardsRoot, bg, elementWidth, nullWidth, minMax, inverce);
}

void UIDetailRewardBubble::Show(const std::vector<Products::Product>& products, const SceneObject& placement,
                                float overridedScale) {
    Object().SetLocalScale({overridedScale, overridedScale, overridedScale});
    Object().SetActive(true);
    bg->Object().SetPosition(placement.Position());
    // With the default widths three products take 40 + 3 * 120 = 400, and an empty list leaves 40.
    bg->SetSize({nullWidth + elementWidth * float(products.size()), bg->LocalRect().height});
    // The loop walks a copy, so destroying a view can't disturb the list under it.
    for (SceneObject* view : std::vector(rewardsRoot->Children().begin(), rewardsRoot->Children().end()))
        view->Destroy();
    for (const Products::Product& product : products) product.MakeView(rewardsRoot.Get());
}

void UIDetailRewardBubble::Close() {
    Object().SetLocalScale({1, 1, 1});
    Object().SetActive(false);
}

void UIDetailRewardBubble::OnFrame() {
    if (std::ranges::count(engine::Input::Touches(), engine::Touch::Phase::Began, &engine::Touch::phase)) Close();
}

void UIDetailRewardBubble::UpdateScale() {
    const CameraController& camera = *cachedCameraController;
    const float range = camera.maxOrthographicSize - camera.minOrthographicSize;
    // A camera with no zoom range counts as nearest, which avoids a division by zero. For sizes 4
    // to 8, a view of 6 gives 0.5, and the default minMax then gives 0.75. Unlike the base method,
    // this one doesn't ask useScaleUpdate.
    const float part =
        range > 0 ? std::clamp((camera.MainCamera()->size - camera.minOrthographicSize) / range, 0.f, 1.f) : 0;
    const float scale = std::lerp(minMax.x, minMax.y, inverce ? 1 - part : part);
    Object().SetLocalScale({scale, scale, 1});
}
