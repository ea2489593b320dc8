#pragma once
#include "engine/ui/rect_transform.h"
#include "prelude.h"

namespace RectTransformExt {
// Where an element lies in the world: from its bottom left corner, as large as it is on its canvas.
inline Rect GetWorldRect(const engine::RectTransform& rt, Vector2 canvasScale) {
    const Vector3 corner = rt.WorldCorners()[0];
    const Vector2 size = rt.Size() * canvasScale;
    return {corner.x, corner.y, size.x, size.y};
}
} // namespace RectTransformExt
