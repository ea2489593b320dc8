/*
 * Bends a straight flight into an arc by placing a middle point off the line between the two ends.
 * CalculateP1 and both recalculations go through Swung, which takes the offset of one end from the
 * midpoint, shortens it and turns it by a right angle, so the sign of the angle and the chosen end
 * decide the side.
 */
#include "ui/animation/path_point_array.h"

#include "engine/text/format.h"

Vector2 PathPointArray::ChangeMagnitude(Vector2 point, Vector2 center, float magnitudeCoef) {
    return center + (point - center) * magnitudeCoef;
}

Vector2 PathPointArray::RotatePoint(Vector2 point, Vector2 center, float angle) {
    const Vector2 d = point - center;
    const float sine = std::sin(angle), cosine = std::cos(angle);
    return center + Vector2{d.x * cosine - d.y * sine, d.x * sine + d.y * cosine};
}

Vector2 PathPointArray::Swung(Vector2 end, Vector2 otherEnd, float share, float angle) {
    // With the ends (0, 4) and (0, 0), share 0.25 and a turn of +90 degrees, the offset (0, 2)
    // shrinks to (0, 0.5) and becomes (-0.5, 0), which gives (-0.5, 2).
    const Vector2 center = (end + otherEnd) / 2;
    return RotatePoint(ChangeMagnitude(end, center, share), center, angle);
}

Vector2 PathPointArray::CalculateP1(Vector2 p0, Vector2 p2) {
    if (p2.y > p0.y) std::swap(p0, p2);
    return Swung(p0, p2, 0.25f, engine::Pi / 2);
}

void PathPointArray::RecalculateFromSide() {
    Vector2 left = points[2].XY(), right = points[0].XY();
    if (right.x < left.x) std::swap(left, right);
    points[1] = Swung(left, right, 0.25f, -engine::Pi / 2);
}

void PathPointArray::RecalculateFromBottom() {
    points[1] = Swung(points[2].XY(), points[0].XY(), 0.5f, -engine::Pi / 2);
}

void PathPointArray::ShowInDebug() const {
    std::string line = "<color=green><b>PATH POINTS</b></color> \n";
    for (const Vector3& p : points)
        line += engine::Format("<color=green>({0:F2}, {1:F2}, {2:F2})</color>\n", p.x, p.y, p.z);
    Log::Info(line);
}
