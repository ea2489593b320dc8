#pragma once
#include "prelude.h"

namespace Match3Engine {

// Columns count from the left, rows from the bottom. Level files know these numbers.
enum class Side : uint8_t { Null, Top, Bottom, Right, Left, TopRight, TopLeft, BottomRight, BottomLeft };

inline void Describe(EnumNames<Side>& e) {
    e.Add("Top", Side::Top).Add("Bottom", Side::Bottom).Add("Right", Side::Right).Add("Left", Side::Left);
}

// A cell, or the step from one to another.
struct Point {
    int X = 0, Y = 0;
    friend constexpr bool operator==(Point, Point) = default;
    friend constexpr Point operator+(Point a, Point b) { return {a.X + b.X, a.Y + b.Y}; }
    friend constexpr Point operator-(Point a, Point b) { return {a.X - b.X, a.Y - b.Y}; }
};

namespace Utils {

inline constexpr Side straightSides[] = {Side::Top, Side::Bottom, Side::Right, Side::Left};
inline constexpr Side allSides[] = {Side::Right,    Side::Left,       Side::Top,         Side::Bottom,
                                    Side::TopRight, Side::BottomLeft, Side::BottomRight, Side::TopLeft};

constexpr Point SideOffset(Side side) {
    constexpr Point offsets[] = {{0, 0}, {0, 1}, {0, -1}, {1, 0}, {-1, 0}, {1, 1}, {-1, 1}, {1, -1}, {-1, -1}};
    return offsets[int(side)];
}
// Null for what is no step to one of the eight neighbours.
constexpr Side SideOf(Point offset) {
    for (const Side side : allSides)
        if (SideOffset(side) == offset) return side;
    return Side::Null;
}
constexpr int SideOffsetX(Side side) { return SideOffset(side).X; }
constexpr int SideOffsetY(Side side) { return SideOffset(side).Y; }
constexpr Side MirrorSide(Side side) {
    using enum Side;
    constexpr Side mirrors[] = {Null, Bottom, Top, Left, Right, BottomLeft, BottomRight, TopLeft, TopRight};
    return mirrors[int(side)];
}
constexpr Side SideHorizontal(Side side) { return SideOf({SideOffsetX(side), 0}); }
constexpr Side SideVertical(Side side) { return SideOf({0, SideOffsetY(side)}); }
constexpr Vector3 SideVector(Side side) { return {float(SideOffsetX(side)), float(SideOffsetY(side))}; }

} // namespace Utils
} // namespace Match3Engine
