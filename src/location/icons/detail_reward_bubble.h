#pragma once
#include "economy/products/product.h"
#include "location/icons/attached_element.h"

// Lists what something in the location would give. It is as wide as its products need, and any press closes it.
class UIDetailRewardBubble : public UIAttachedElement {
public:
    static void Describe(ClassInfo<UIDetailRewardBubble>& c);
    void Show(const std::vector<Products::Product>& products, const SceneObject& placement, float overridedScale);
    void Close();
    void OnFrame() override;

private:
    void UpdateScale() override;

    Ref<SceneObject> rewardsRoot;
    Ref<engine::RectTransform> bg;
    float elementWidth = 120, nullWidth = 40;
    Vector2 minMax{0.5f, 1}; // its scale, from the nearest view to the widest
    bool inverce = false;    // the other way round
};
