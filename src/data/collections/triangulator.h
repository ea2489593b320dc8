#pragma once
#include "engine/base/math.h"

#include <vector>

// Cuts a polygon into triangles, which may be given in either direction.
class Triangulator {
public:
    explicit Triangulator(std::vector<engine::Vector2> points) : points(std::move(points)) {}
    // Three indices for each triangle, clockwise. As far as it goes where lines cross or all lie on one.
    std::vector<int> Triangulate() const;

private:
    bool IsEar(const std::vector<int>& left, size_t u, size_t v, size_t w) const;
    std::vector<engine::Vector2> points;
};
