/*
 * Sends an object to its target along a way that first loops around the start and then heads for
 * the target; a start that lies too far below gets a short upward hop instead.
 */
#pragma once
#include "engine/animation/tween.h"
#include "prelude.h"

// The loops of a rocket on its way to a target.
namespace TweenerUtils {

inline engine::Tween MoveBySpiral(const Ref<SceneObject>& flyObject, Vector3 from, Vector3 to, float duration,
                                  engine::PathKind pathType = engine::PathKind::Curved) {
    const auto at = [from](float x, float y) { return from + Vector3(x, y) * 2.6f; };
    const auto halfway = [to](Vector3 point) { return (point + to) * 0.5f; };
    // At equal x both can hold; `left` then decides the side.
    const bool left = from.x >= to.x && from.y >= to.y - 1.5f, right = from.x <= to.x && from.y >= to.y - 1;
    std::vector<Vector3> way;
    if (left || right) {
        const float side = left ? 1.f : -1.f;
        way = {at(0.1f * side, 0.4f), at(0.4f * side, 0.6f), at(0.8f * side, 0.5f), at(side, 0),
               at(0.6f * side, -0.6f)};
        way.push_back(halfway(way.back()));
    } else { // the target is higher
        // The second point works out to three quarters of at(0, 0.8f) and one quarter of the
        // target.
        way = {at(0, 0.5f), (halfway(at(0, 0.8f)) + at(0, 0.8f)) * 0.5f};
        duration -= 0.5f;
    }
    way.push_back(to);
    return engine::Tween::Path(flyObject, std::move(way), std::max(duration, 0.f), pathType);
}

// What a flight upwards takes less.
inline float GetDuration(Vector3 from, Vector3 to) { return from.y < to.y - 1.5f ? -0.5f : 0; }

} // namespace TweenerUtils
