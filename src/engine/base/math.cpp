/*
 * Builds a Matrix from position, angles and scale, and takes it apart again. Of and Angles share
 * one turning order, so a change to one must be matched in the other.
 */
#include "engine/base/math.h"

namespace engine {

static constexpr float Radians = Pi / 180;

Matrix Matrix::Of(Vector3 position, Vector3 angles, Vector3 scale) {
    if (angles == Vector3{}) return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, position};
    const float sz = std::sin(angles.z * Radians), cz = std::cos(angles.z * Radians);
    if (angles.x == 0 && angles.y == 0)
        return {{cz * scale.x, sz * scale.x, 0}, {-sz * scale.y, cz * scale.y, 0}, {0, 0, scale.z}, position};
    const float sx = std::sin(angles.x * Radians), cx = std::cos(angles.x * Radians);
    const float sy = std::sin(angles.y * Radians), cy = std::cos(angles.y * Radians);
    // The columns of Ry * Rx * Rz, each scaled afterwards by its own axis.
    const Vector3 r{cy * cz + sy * sx * sz, cx * sz, -sy * cz + cy * sx * sz};
    const Vector3 u{-cy * sz + sy * sx * cz, cx * cz, sy * sz + cy * sx * cz};
    const Vector3 f{sy * cx, -sx, cy * cx};
    return {r * scale.x, u * scale.y, f * scale.z, position};
}

Matrix Matrix::Inverse() const {
    // Flat pictures scaled by 0 in z are common, so the missing direction is taken as the others' normal.
    Vector3 r = right, u = up, f = forward;
    const Vector3 normal = Cross(r, u);
    if (Dot(f, f) == 0) f = normal;
    const float det = Dot(normal, f);
    // Reached when right and up are parallel or zero, or forward lies in their plane; dividing
    // would give infinities.
    if (det == 0) return {{}, {}, {}, {}};
    const Vector3 rowR = Cross(u, f) / det, rowU = Cross(f, r) / det, rowF = normal / det;
    // The cross products are the rows of the inverse, so they are turned into columns here. The
    // origin needs these columns, hence the order.
    Matrix m{{rowR.x, rowU.x, rowF.x}, {rowR.y, rowU.y, rowF.y}, {rowR.z, rowU.z, rowF.z}, {}};
    m.origin = -m.Direction(origin);
    return m;
}

Vector3 Matrix::Angles() const {
    const Vector3 scale = Scale();
    if (scale.x == 0 || scale.y == 0) return {};
    const Vector3 r = right / scale.x, u = up / scale.y;
    Vector3 f = Cross(r, u);
    const float x = std::asin(std::clamp(-f.y, -1.f, 1.f));
    // Near x = ±90 degrees, y and z turn about the same axis, so z is taken as 0 and y carries the
    // whole turn.
    if (std::abs(f.y) > 0.9999f) return {x / Radians, std::atan2(-r.z, r.x) / Radians, 0};
    return {x / Radians, std::atan2(f.x, f.z) / Radians, std::atan2(r.y, u.y) / Radians};
}

} // namespace engine
