/*
 * Triangulates by cutting off ears: a corner that turns left, with no other remaining corner in
 * its triangle, yields a triangle and leaves the list, until two corners remain. The corners are
 * first put in counter-clockwise order, which the tests in IsEar rely on.
 */
#include "data/collections/triangulator.h"

#include <algorithm>
#include <limits>
#include <numeric>

using engine::Vector2;

// Above 0 when c lies to the left of the way from a to b.
static float Side(Vector2 a, Vector2 b, Vector2 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

std::vector<int> Triangulator::Triangulate() const {
    std::vector<int> triangles;
    if (points.size() < 3) return triangles;
    float area = 0;
    // Twice the signed area: the unit square gives 2 counter-clockwise and -2 clockwise.
    for (size_t p = points.size() - 1, q = 0; q < points.size(); p = q++)
        area += points[p].x * points[q].y - points[q].x * points[p].y;
    std::vector<int> left(points.size()); // corners that aren't cut off yet, counter-clockwise
    std::iota(left.begin(), left.end(), 0);
    if (area <= 0) std::reverse(left.begin(), left.end());

    size_t v = left.size() - 1;
    // Two rounds without an ear end the loop, so crossing lines can't keep it running.
    for (size_t tries = 2 * left.size(); left.size() > 2 && tries > 0; --tries) {
        const size_t u = v < left.size() ? v : 0;
        v = u + 1 < left.size() ? u + 1 : 0;
        const size_t w = v + 1 < left.size() ? v + 1 : 0;
        if (!IsEar(left, u, v, w)) continue;
        triangles.insert(triangles.end(), {left[u], left[v], left[w]});
        left.erase(left.begin() + ptrdiff_t(v));
        tries = 2 * left.size() + 1;
    }
    // Turns each triple clockwise, and also puts the last triangle first.
    std::reverse(triangles.begin(), triangles.end());
    return triangles;
}

bool Triangulator::IsEar(const std::vector<int>& left, size_t u, size_t v, size_t w) const {
    const auto at = [&](size_t i) { return points[size_t(left[i])]; };
    // Corners on a straight line give 0 and are no ears.
    if (Side(at(u), at(v), at(w)) < std::numeric_limits<float>::denorm_min()) return false;
    for (size_t i = 0; i < left.size(); ++i)
        if (i != u && i != v && i != w && Side(at(u), at(v), at(i)) >= 0 && Side(at(v), at(w), at(i)) >= 0 &&
            Side(at(w), at(u), at(i)) >= 0)
            return false;
    return true;
}
