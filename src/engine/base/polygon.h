#pragma once
#include "engine/base/math.h"

#include <vector>

namespace engine {

// Whether a point lies within an outline. On its edge it may be either.
inline bool IsInside(const std::vector<Vector2>& corners, Vector2 p) {
    bool inside = false;
    for (size_t i = 0, last = corners.size() - 1; i < corners.size(); last = i++) {
        const Vector2 a = corners[i], b = corners[last];
        if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x) inside = !inside;
    }
    return inside;
}

// Which part of the line from a to b leads to the point of it that is nearest to p: 0 for a, 1 for b.
inline float NearestPart(Vector2 a, Vector2 b, Vector2 p) {
    const Vector2 line = b - a;
    const float length = Dot(line, line);
    return length > 0 ? std::clamp(Dot(p - a, line) / length, 0.f, 1.f) : 0;
}

} // namespace engine
