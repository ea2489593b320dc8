/*
 * Shrinks a picture step by step, making each level from the one before instead of from the
 * original. A level with two even sides goes through a quick path that averages whole pixels; one
 * odd side is enough to send it through a slower path with weights. Both expect tight rows of four
 * bytes a pixel and a target already sized by SmallerLevels.
 */
#include "engine/draw/levels.h"

#include <algorithm>
#include <cstring>

namespace engine {
namespace {

// Both sides even: the mean of four pixels.
void HalveEven(const Pixels& from, Pixels& half) {
    // Every second byte is masked out, so each channel has 16 bits to grow in. Four times 255 plus
    // the rounding 2 is 1022, which can't spill into its neighbour.
    constexpr uint32_t Even = 0x00FF00FF, Rounding = 0x00020002; // two channels at a time
    const size_t row = size_t(from.width) * 4;
    uint8_t* to = half.rgba.data();
    for (int y = 0; y < half.height; y++) {
        const uint8_t *a = from.rgba.data() + size_t(y) * 2 * row, *b = a + row;
        for (int x = 0; x < half.width; x++, a += 8, b += 8, to += 4) {
            uint32_t p[4];
            std::memcpy(p, a, 8);
            std::memcpy(p + 2, b, 8);
            const uint32_t low = (p[0] & Even) + (p[1] & Even) + (p[2] & Even) + (p[3] & Even) + Rounding;
            const uint32_t high =
                (p[0] >> 8 & Even) + (p[1] >> 8 & Even) + (p[2] >> 8 & Even) + (p[3] >> 8 & Even) + Rounding;
            // The shift pushes the upper channel's lowest two bits into the top of the lower one's
            // field; the second mask removes them.
            const uint32_t mean = (low >> 2 & Even) | (high >> 2 & Even) << 8;
            std::memcpy(to, &mean, 4);
        }
    }
}

// Which old pixels a new one covers, with weights of 256 together. On an odd side it is a little more than two.
struct Span {
    int first, count, weights[3];
};
Span SpanOf(int i, int size, int half) {
    if (size == 1) return {0, 1, {256}};
    if (size % 2 == 0) return {2 * i, 2, {128, 128}};
    // For size 5 and half 2 the weights are 102, 102, 52 from pixel 0, then 51, 102, 103 from
    // pixel 2: the middle pixel is shared. The last weight takes what rounding left over, so the
    // sum stays 256 and brightness is kept.
    const int left = 256 * (half - i) / size, middle = 256 * half / size;
    return {2 * i, 3, {left, middle, 256 - left - middle}};
}

void HalveOdd(const Pixels& from, Pixels& half) {
    const size_t row = size_t(from.width) * 4;
    // Rows are added up first, at full width. Since the weights sum to 256, a sum reaches at most
    // 255 * 256 = 65280 and fits 16 bits.
    std::vector<uint16_t> sums(row);
    std::vector<Span> columns;
    for (int x = 0; x < half.width; x++) columns.push_back(SpanOf(x, from.width, half.width));
    uint8_t* to = half.rgba.data();
    for (int y = 0; y < half.height; y++) {
        const Span rows = SpanOf(y, from.height, half.height);
        std::fill(sums.begin(), sums.end(), uint16_t(0));
        for (int j = 0; j < rows.count; j++) {
            const uint8_t* source = from.rgba.data() + size_t(rows.first + j) * row;
            const uint16_t weight = uint16_t(rows.weights[j]);
            for (size_t i = 0; i < row; i++) sums[i] = uint16_t(sums[i] + source[i] * weight);
        }
        for (const Span& column : columns)
            for (int channel = 0; channel < 4; channel++) {
                // Both weightings together scale by 65536, so this is one half for rounding. White
                // gives 65280 * 256 + 32768, which shifts down to 255.
                uint32_t sum = 1 << 15;
                for (int i = 0; i < column.count; i++)
                    sum += sums[size_t(column.first + i) * 4 + size_t(channel)] * uint32_t(column.weights[i]);
                *to++ = uint8_t(sum >> 16);
            }
    }
}

} // namespace

std::vector<Pixels> SmallerLevels(const Pixels& picture, int count) {
    std::vector<Pixels> levels;
    levels.reserve(size_t(count)); // no level may move, since `from` points to the last one
    const Pixels* from = &picture;
    // Fewer levels than asked may come back: 5 x 3 gives 2 x 1, then 1 x 1, and ends there. A side
    // that has reached 1 stays 1 while the other goes on shrinking.
    while (int(levels.size()) < count && (from->width > 1 || from->height > 1)) {
        Pixels half{std::max(from->width / 2, 1), std::max(from->height / 2, 1), {}};
        half.rgba.resize(size_t(half.width) * half.height * 4);
        if (from->width % 2 == 0 && from->height % 2 == 0)
            HalveEven(*from, half);
        else
            HalveOdd(*from, half);
        from = &levels.emplace_back(std::move(half));
    }
    return levels;
}

} // namespace engine
