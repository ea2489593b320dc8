/*
 * Patches carry premultiplied pixels together with their place on a larger picture, so two of them
 * are combined by finding the area they share and turning its coordinates into an index in each
 * one's own buffer. Cutting, trimming and shrinking return new patches, while adding changes the
 * patch itself. Blur turns a patch's opacity into a wider field of floats that softens its solid
 * shape.
 */
#include "patch.h"

#include <cmath>
#include <cstring>

namespace pack {

Area Area::Shared(const Area& other) const {
    const int left = std::max(x, other.x), top = std::max(y, other.y);
    // Areas that don't meet get a width or height of 0, not a negative one, and Each then visits
    // nothing.
    return {left, top, std::max(std::min(Right(), other.Right()) - left, 0),
            std::max(std::min(Bottom(), other.Bottom()) - top, 0)};
}

Patch::Patch(Area area)
    : area(area), pixels{area.width, area.height, std::vector<uint8_t>(size_t(area.width) * area.height * 4)} {}

Patch::Patch(engine::Pixels pixels, int x, int y)
    : area{x, y, pixels.width, pixels.height}, pixels(std::move(pixels)) {}

Color Patch::Sample(float x, float y) const {
    // With x = 3.5, left is 3 and across 0, so only pixel 3 counts; x = 4 mixes pixels 3 and 4
    // equally. Beyond the edge At is clear, so borders fade out.
    const int left = int(std::floor(x - 0.5f)), top = int(std::floor(y - 0.5f));
    const float across = x - 0.5f - float(left), down = y - 0.5f - float(top);
    const auto row = [&](int at) { return At(left, at) * (1 - across) + At(left + 1, at) * across; };
    return row(top) * (1 - down) + row(top + 1) * down;
}

void Patch::Add(const Patch& other) {
    area.Shared(other.area).Each([&](int x, int y) {
        const uint8_t* from = &other.pixels.rgba[other.Index(x, y)];
        uint8_t* to = &pixels.rgba[Index(x, y)];
        if (from[3] == 255)
            std::memcpy(to, from, 4);
        else if (from[3] > 0)
            for (int i = 0; i < 4; ++i) to[i] = uint8_t(std::min(from[i] + (to[i] * (255 - from[3]) + 127) / 255, 255));
    });
}

Area Patch::Ink(int least) const {
    int left = area.Right(), right = area.x, top = area.Bottom(), bottom = area.y;
    area.Each([&](int x, int y) {
        if (pixels.rgba[Index(x, y) + 3] <= least) return;
        left = std::min(left, x);
        right = std::max(right, x + 1);
        top = std::min(top, y);
        bottom = y + 1;
    });
    return right > left ? Area{left, top, right - left, bottom - top} : Area{};
}

Patch Patch::Cut(Area part) const {
    Patch cut(part);
    const Area shared = area.Shared(part);
    // Without a shared column Index could point outside the buffers, so an empty area must not
    // reach the copy.
    for (int y = shared.y; y < shared.Bottom() && !shared.IsEmpty(); ++y)
        std::memcpy(&cut.pixels.rgba[cut.Index(shared.x, y)], &pixels.rgba[Index(shared.x, y)],
                    size_t(shared.width) * 4);
    return cut;
}

Patch Patch::Trimmed() const {
    const Area ink = Ink();
    // The grown area may reach past this patch; Cut leaves that border clear.
    return ink.IsEmpty() ? Patch() : Cut(ink.Grown(1));
}

Patch Patch::Smaller(int times) const {
    // A remainder is dropped: 101 pixels made 2 times smaller become 50. The result lies at 0, 0,
    // wherever this patch was.
    Patch small({0, 0, area.width / times, area.height / times});
    small.Repaint([&](int x, int y, Color sum) {
        Area{area.x + x * times, area.y + y * times, times, times}.Each([&](int u, int v) { sum = sum + At(u, v); });
        return sum * (1.f / float(times * times));
    });
    return small;
}

// Twice the mean over a square is close enough to a lens.
Blur::Blur(const Patch& patch, int radius)
    : area(patch.Where().Grown(2 * radius + 1)), values(size_t(area.width) * area.height) {
    // Each pass spreads the shape by the radius. With 3 the window is 7 wide and the margin 7, of
    // which two passes fill 6, so the sums can start at 0 without adding the first values.
    const size_t width = area.width, height = area.height, reach = radius;
    patch.Where().Each([&](int x, int y) { values[(y - area.y) * width + (x - area.x)] = Solid(patch.At(x, y).a); });
    const float share = 1.f / float(2 * radius + 1);
    std::vector<float> across(values.size()), sums(width);
    for (int pass = 0; pass < 2; ++pass) {
        for (size_t row = 0; row < values.size(); row += width) {
            float sum = 0; // the margin is clear
            for (size_t x = 0; x < width; ++x) {
                // One value enters the window and one leaves, so the cost per pixel doesn't grow
                // with the radius.
                if (x + reach < width) sum += values[row + x + reach];
                if (x > reach) sum -= values[row + x - reach - 1];
                across[row + x] = sum * share;
            }
        }
        std::fill(sums.begin(), sums.end(), 0.f);
        for (size_t y = 0; y < height; ++y) {
            for (size_t x = 0; x < width; ++x) {
                if (y + reach < height) sums[x] += across[(y + reach) * width + x];
                if (y > reach) sums[x] -= across[(y - reach - 1) * width + x];
                values[y * width + x] = sums[x] * share;
            }
        }
    }
}

} // namespace pack
