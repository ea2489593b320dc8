#pragma once
#include "engine/ui/rect_transform.h"
#include "ui/windows/base_dialog.h"

// Copies of a template item, as lists and bars are filled with.
namespace InstantiateExtension {

inline void Place(SceneObject& copy, Sibling sibling) {
    if (sibling == Sibling::SetAsFirstSibling)
        copy.SetFirstSibling();
    else
        copy.SetLastSibling();
}

// Beside the item, exactly where it is.
template <class T> Ref<T> InstantiateClone(const Ref<T>& item, Sibling sibling = Sibling::SetAsFirstSibling) {
    const Ref<T> copy = Clone(*item, item->Object().Parent());
    copy->Object().SetActive(true);
    Place(copy->Object(), sibling);
    return copy;
}

// Below another parent, with the place and size that it has in its own.
template <class T>
Ref<T> InstantiateClone(const Ref<T>& item, const Ref<engine::RectTransform>& parent, Sibling sibling, bool active) {
    const Ref<T> copy = Clone(*item, &parent->Object());
    copy->Object().SetActive(active);
    Place(copy->Object(), sibling);
    return copy;
}

// In a scene: at the parent's own place.
template <class T> Ref<T> InstantiateClone(const Ref<T>& item, SceneObject* parent, Sibling sibling) {
    const Ref<T> copy = Clone(*item, parent);
    copy->Object().SetActive(true);
    copy->Object().SetPosition(parent->Position());
    copy->Object().SetAngles(item->Object().Angles());
    Place(copy->Object(), sibling);
    return copy;
}

} // namespace InstantiateExtension

// One edge or anchor of an element; the others stay. Right and top count inwards.
namespace RectTransformExtensions {
inline void SetLeft(engine::RectTransform& rt, float left) { rt.SetOffsetMin({left, rt.OffsetMin().y}); }
inline void SetBottom(engine::RectTransform& rt, float bottom) { rt.SetOffsetMin({rt.OffsetMin().x, bottom}); }
inline void SetRight(engine::RectTransform& rt, float right) { rt.SetOffsetMax({-right, rt.OffsetMax().y}); }
inline void SetTop(engine::RectTransform& rt, float top) { rt.SetOffsetMax({rt.OffsetMax().x, -top}); }
inline void SetMinX(engine::RectTransform& rt, float min) { rt.SetAnchorMin({min, rt.AnchorMin().y}); }
inline void SetMinY(engine::RectTransform& rt, float min) { rt.SetAnchorMin({rt.AnchorMin().x, min}); }
inline void SetMaxX(engine::RectTransform& rt, float max) { rt.SetAnchorMax({max, rt.AnchorMax().y}); }
inline void SetMaxY(engine::RectTransform& rt, float max) { rt.SetAnchorMax({rt.AnchorMax().x, max}); }
} // namespace RectTransformExtensions
