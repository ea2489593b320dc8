/*
 * Plain values for geometry and colour, with arithmetic that works part by part. Matrix builds on
 * Vector3: its columns are vectors, and placing a point or joining two matrices comes down to sums
 * of scaled columns. Comparisons are exact, without tolerance.
 */
#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>

// Small values that everything with a place, a size or a colour shares.
namespace engine {

inline constexpr float Pi = 3.14159265358979f;

struct Vector2 {
    float x = 0, y = 0;
    friend constexpr bool operator==(Vector2, Vector2) = default;
    friend constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
    friend constexpr Vector2 operator*(Vector2 a, float k) { return {a.x * k, a.y * k}; }
    friend constexpr Vector2 operator/(Vector2 a, float k) { return {a.x / k, a.y / k}; }
    constexpr Vector2& operator+=(Vector2 b) { return *this = *this + b; }
    constexpr Vector2& operator-=(Vector2 b) { return *this = *this - b; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vector3 {
    float x = 0, y = 0, z = 0;
    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    // Deliberately not explicit in effect: a Vector2 passes wherever a Vector3 is taken, with z =
    // 0.
    constexpr Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    constexpr Vector2 XY() const { return {x, y}; }
    friend constexpr bool operator==(Vector3, Vector3) = default;
    friend constexpr Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vector3 operator*(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    friend constexpr Vector3 operator*(Vector3 a, float k) { return {a.x * k, a.y * k, a.z * k}; }
    // Dividing by 0 gives infinity or NaN, so test the divisor first, as Matrix::Inverse does with
    // its determinant.
    friend constexpr Vector3 operator/(Vector3 a, float k) { return {a.x / k, a.y / k, a.z / k}; }
    constexpr Vector3& operator+=(Vector3 b) { return *this = *this + b; }
    constexpr Vector3& operator-=(Vector3 b) { return *this = *this - b; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

template <class V> constexpr V Lerp(V a, V b, float t) { return a + (b - a) * t; }
constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
// Above 0 when b lies to the left of a.
constexpr float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }
// Right x up gives forward: (1, 0, 0) and (0, 1, 0) make (0, 0, 1). Inverse and Angles depend on
// this order; swapping the arguments flips the sign.
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

// Position and size; y grows upwards, as everywhere in scenes and layouts.
struct Rect {
    // x and y are the lower left corner.
    float x = 0, y = 0, width = 0, height = 0;
    friend constexpr bool operator==(Rect, Rect) = default;
    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr Vector2 Size() const { return {width, height}; }
    // The left and bottom edges belong to it, the right and top ones don't. With x = 0 and width =
    // 10 it holds 0 but not 10, so a point on the border of two neighbours is in just one.
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.y >= y && p.x < Right() && p.y < Top(); }
    // Touching isn't overlapping: 0 to 10 and 10 to 20 fail at 10 < 10.
    constexpr bool Overlaps(const Rect& o) const {
        return x < o.Right() && o.x < Right() && y < o.Top() && o.y < Top();
    }
};

// Straight (not premultiplied) colour, each part 0 to 1.
struct Color {
    // Opaque white by default, which changes nothing when multiplied.
    float r = 1, g = 1, b = 1, a = 1;
    friend constexpr bool operator==(Color, Color) = default;
    friend constexpr Color operator*(Color x, Color y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
    // Scales the alpha too; WithAlpha is there to change alpha alone.
    friend constexpr Color operator*(Color x, float k) { return {x.r * k, x.g * k, x.b * k, x.a * k}; }
    friend constexpr Color operator+(Color x, Color y) { return {x.r + y.r, x.g + y.g, x.b + y.b, x.a + y.a}; }
    // Parts may leave 0 to 1 here, and Lerp needs them to, since b - a can be negative. Only
    // Packed clamps.
    friend constexpr Color operator-(Color x, Color y) { return {x.r - y.r, x.g - y.g, x.b - y.b, x.a - y.a}; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    // From 0xRRGGBB.
    static constexpr Color Hex(uint32_t rgb, float alpha = 1) {
        // The shift binds before the mask: 0xFF8000 gives r = 255 / 255 = 1, g = 128 / 255, about
        // 0.5, and b = 0.
        return {(rgb >> 16 & 255) / 255.f, (rgb >> 8 & 255) / 255.f, (rgb & 255) / 255.f, alpha};
    }
    // Four bytes in memory order r, g, b, a.
    uint32_t Packed() const {
        // Adding 0.5 rounds to the nearest: 0.5 becomes 127.5 + 0.5 = 128. Without the clamp a
        // part above 1 would spill into its neighbour's bits.
        auto byte = [](float v) { return uint32_t(std::clamp(v, 0.f, 1.f) * 255 + 0.5f); };
        // Red sits in the lowest byte, which comes first in memory on a little-endian machine:
        // opaque red is 0xFF0000FF.
        return byte(r) | byte(g) << 8 | byte(b) << 16 | byte(a) << 24;
    }
};

// A placement in space: three columns of rotation and scale, and where the origin goes.
struct Matrix {
    // The defaults place everything where it is already. The order of these fields matters, as
    // matrices are built from bare braces.
    Vector3 right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1}, origin;

    // Angles in degrees, turned about z, then x, then y.
    static Matrix Of(Vector3 position, Vector3 angles, Vector3 scale);
    constexpr Vector3 Point(Vector3 p) const { return right * p.x + up * p.y + forward * p.z + origin; }
    // Leaves the origin out, as is right for offsets and axes, which have a length and a heading
    // but no place.
    constexpr Vector3 Direction(Vector3 d) const { return right * d.x + up * d.y + forward * d.z; }
    // b applies first: (a * b).Point(p) is a.Point(b.Point(p)), so a parent's placement stands on
    // the left. The axes go through Direction and only the origin through Point, else a's origin
    // would be added to each axis.
    friend constexpr Matrix operator*(const Matrix& a, const Matrix& b) {
        return {a.Direction(b.right), a.Direction(b.up), a.Direction(b.forward), a.Point(b.origin)};
    }
    // A placement squeezed flat has no inverse; its lost directions then come out as zero.
    Matrix Inverse() const;
    // Lengths have no sign, so an axis scaled by -2 reads as 2.
    Vector3 Scale() const { return {right.Length(), up.Length(), forward.Length()}; }
    // In degrees and in the order that Of takes; all 0 if right or up has no length.
    Vector3 Angles() const;
};

} // namespace engine
