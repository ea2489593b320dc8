#pragma once
#include "engine/draw/texture_file.h"

#include <algorithm>
#include <vector>

namespace pack {

// Whole pixels, from the top left.
struct Area {
    int x = 0, y = 0, width = 0, height = 0;

    int Right() const { return x + width; }
    int Bottom() const { return y + height; }
    bool IsEmpty() const { return width <= 0 || height <= 0; }
    bool Contains(int px, int py) const { return px >= x && py >= y && px < Right() && py < Bottom(); }
    Area Grown(int by) const { return {x - by, y - by, width + 2 * by, height + 2 * by}; }
    Area Shared(const Area& other) const;
    template <class Visit> void Each(Visit visit) const {
        for (int py = y; py < Bottom(); ++py)
            for (int px = x; px < Right(); ++px) visit(px, py);
    }
};

// Premultiplied, from 0 to 1.
struct Color {
    float r = 0, g = 0, b = 0, a = 0;

    static constexpr Color Of(uint32_t rgb) {
        return {float(rgb >> 16) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, 1};
    }
    Color operator*(float by) const { return {r * by, g * by, b * by, a * by}; }
    Color operator+(Color o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    Color Over(Color below) const { return *this + below * (1 - a); }
    // Part of the way to an opaque colour; it stays as opaque as it is.
    Color Towards(Color other, float share) const { return *this * (1 - share) + other * (share * a); }
    float Brightness() const { return 0.2126f * r + 0.7152f * g + 0.0722f * b; }
};

// A picture that lies somewhere on a larger one, and is clear all round.
class Patch {
public:
    Patch() = default;
    explicit Patch(Area area);
    Patch(engine::Pixels pixels, int x, int y);

    const Area& Where() const { return area; }
    const engine::Pixels& Pixels() const { return pixels; }
    void Move(int dx, int dy) {
        area.x += dx;
        area.y += dy;
    }

    Color At(int x, int y) const {
        if (!area.Contains(x, y)) return {};
        const uint8_t* p = &pixels.rgba[Index(x, y)];
        return Color{float(p[0]), float(p[1]), float(p[2]), float(p[3])} * (1.f / 255);
    }
    // Between pixels, whose middles lie at the halves.
    Color Sample(float x, float y) const;
    // Each pixel becomes change(x, y, its colour).
    template <class Change> void Repaint(Change change) {
        area.Each([&](int x, int y) { Set(x, y, change(x, y, At(x, y))); });
    }
    // The same for those that aren't clear.
    template <class Change> void Recolor(Change change) {
        area.Each([&](int x, int y) {
            if (pixels.rgba[Index(x, y) + 3] > 0) Set(x, y, change(x, y, At(x, y)));
        });
    }
    // Lays another patch over this one.
    void Add(const Patch& other);

    // Round all that is more opaque than `least` (of 255).
    Area Ink(int least = 0) const;
    Patch Cut(Area part) const;
    // With one clear pixel all round; empty if nothing is on it.
    Patch Trimmed() const;
    Patch Smaller(int times) const;

private:
    size_t Index(int x, int y) const { return (size_t(y - area.y) * area.width + (x - area.x)) * 4; }
    void Set(int x, int y, Color c) {
        const auto byte = [](float v) { return uint8_t(std::clamp(v, 0.f, 1.f) * 255 + 0.5f); };
        uint8_t* p = &pixels.rgba[Index(x, y)];
        p[0] = byte(c.r);
        p[1] = byte(c.g);
        p[2] = byte(c.b);
        p[3] = byte(c.a);
    }

    Area area;
    engine::Pixels pixels;
};

// The shape of what is solid in a patch, out of focus. Painted shadows and glass have no share in it.
class Blur {
public:
    Blur(const Patch& patch, int radius);
    static float Solid(float opacity) { return std::clamp((opacity - 0.6f) / 0.4f, 0.f, 1.f); }

    const Area& Where() const { return area; }
    float At(int x, int y) const {
        return area.Contains(x, y) ? values[size_t(y - area.y) * area.width + (x - area.x)] : 0;
    }

private:
    Area area;
    std::vector<float> values;
};

} // namespace pack
