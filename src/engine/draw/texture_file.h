#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace engine {

// A picture in memory: premultiplied RGBA, four bytes a pixel, top row first.
struct Pixels {
    int width = 0, height = 0;
    std::vector<uint8_t> rgba;
};

// A picture that is given in strips from the top, which spares a large one all the memory that it would pass through.
// False if it can't be had in that size; some strips may have been given by then. Who takes a strip may keep its
// pixels.
using TakeStrip = std::function<void(int top, Pixels& strip)>;
using GiveStrips = std::function<bool(int width, int height, const TakeStrip& take)>;
std::optional<Pixels> JoinStrips(int width, int height, const GiveStrips& give);

// The packed picture files (.tex) that the content tool writes and the renderer loads.
constexpr int LargestTextureSide = 8192;

// None if the bytes are damaged, cut short or claim an impossible size.
std::optional<Pixels> ReadTexture(std::span<const uint8_t> file);
bool ReadTextureStrips(std::span<const uint8_t> file, int width, int height, const TakeStrip& take);
std::vector<uint8_t> WriteTexture(const Pixels& pixels);
// Beside "trees.0.tex" lies the same at half its size as "trees.0.half.tex", at a quarter as "trees.0.quarter.tex".
std::string HalvedTextureName(const std::string& file, int times);

} // namespace engine
