/*
 * Packs pictures into strips that are each squeezed with LZ4, and unpacks them one by one.
 * WriteTexture appends the strips and fills in the header last, when their size is known.
 * ReadTexture takes the size from the header and lets JoinStrips collect what ReadTextureStrips
 * unpacks. Writer and reader both ask StripHeight for the rows of a strip, as the file doesn't
 * store them.
 */
#include "engine/draw/texture_file.h"

#include <algorithm>
#include <cstring>
#include <lz4.h>
#include <lz4hc.h>

namespace engine {
namespace {

constexpr char Magic[4] = {'B', 'T', 'E', 'X'};
constexpr uint32_t Version = 2;
constexpr size_t HeaderSize = 20; // magic, version, width, height, size of the rest: strips, each after its own size
// Part of the format: with another value, files already written would be split in the wrong
// places.
constexpr int StripPixels = 100'000;
constexpr int PackingLevel = 4; // the higher ones take several times as long, for a few bytes in a hundred

uint32_t NumberAt(const uint8_t* p) { return p[0] | p[1] << 8 | p[2] << 16 | uint32_t(p[3]) << 24; }

void PutNumber(uint8_t* p, uint32_t v) {
    for (int i = 0; i < 4; ++i) p[i] = uint8_t(v >> 8 * i);
}

// A width of 2048 gives strips of 48 rows. The width must not be 0.
int StripHeight(int width) { return std::max(StripPixels / width, 1); }

// Its size alone.
std::optional<Pixels> ReadHeader(std::span<const uint8_t> file) {
    // The length is checked first, as everything after it reads inside the header.
    if (file.size() < HeaderSize || std::memcmp(file.data(), Magic, 4) != 0 || NumberAt(&file[4]) != Version) return {};
    const uint32_t width = NumberAt(&file[8]), height = NumberAt(&file[12]), packed = NumberAt(&file[16]);
    if (width == 0 || height == 0 || width > LargestTextureSide || height > LargestTextureSide) return {};
    if (packed != file.size() - HeaderSize) return {};
    // 1024 by 1024 unpacks to 4 MiB, so it needs at least 16,384 packed bytes.
    if (size_t(width) * height * 4 / 256 > packed)
        return {}; // more than LZ4 can squeeze: don't reserve memory for a lie
    return Pixels{int(width), int(height), {}};
}

} // namespace

std::optional<Pixels> JoinStrips(int width, int height, const GiveStrips& give) {
    Pixels whole{width, height, {}};
    const auto append = [&](int, Pixels& strip) {
        if (strip.height == height) return whole.rgba.swap(strip.rgba); // small ones come in one
        whole.rgba.reserve(size_t(width) * height * 4);
        whole.rgba.insert(whole.rgba.end(), strip.rgba.begin(), strip.rgba.end());
    };
    if (!give(width, height, append)) return {};
    return whole;
}

bool ReadTextureStrips(std::span<const uint8_t> file, int width, int height, const TakeStrip& take) {
    std::optional<Pixels> strip = ReadHeader(file);
    if (!strip || strip->width != width || strip->height != height) return false;
    file = file.subspan(HeaderSize);
    for (int top = 0; top < height; top += strip->height) {
        // The first test makes sure that the size can be read, and that the subtraction can't wrap
        // around.
        if (file.size() < 4 || NumberAt(file.data()) > file.size() - 4) return false;
        const uint32_t packed = NumberAt(file.data());
        strip->height = std::min(StripHeight(width), height - top);
        const int size = width * strip->height * 4;
        // The taker may have kept the pixels of the strip before, so the buffer gets its size anew
        // each time.
        strip->rgba.resize(size_t(size));
        if (LZ4_decompress_safe(reinterpret_cast<const char*>(file.data() + 4),
                                reinterpret_cast<char*>(strip->rgba.data()), int(packed), size) != size)
            return false;
        // Strips go out as soon as they are unpacked, so a later damaged one gives false after
        // some were taken.
        take(top, *strip);
        file = file.subspan(4 + packed);
    }
    return true;
}

std::optional<Pixels> ReadTexture(std::span<const uint8_t> file) {
    const std::optional<Pixels> size = ReadHeader(file);
    if (!size) return {};
    return JoinStrips(size->width, size->height, [file](int width, int height, const TakeStrip& take) {
        return ReadTextureStrips(file, width, height, take);
    });
}

std::vector<uint8_t> WriteTexture(const Pixels& pixels) {
    std::vector<uint8_t> file(HeaderSize);
    // An empty picture would otherwise divide by 0.
    const int rows = StripHeight(std::max(pixels.width, 1));
    for (int top = 0; top < pixels.height; top += rows) {
        const int size = pixels.width * std::min(rows, pixels.height - top) * 4, room = LZ4_compressBound(size);
        const size_t at = file.size();
        // Makes room for the worst case, which is cut back below to what the strip really took.
        file.resize(at + 4 + room);
        const int packed = LZ4_compress_HC(reinterpret_cast<const char*>(&pixels.rgba[size_t(top) * pixels.width * 4]),
                                           reinterpret_cast<char*>(&file[at + 4]), size, room, PackingLevel);
        PutNumber(&file[at], uint32_t(packed));
        file.resize(at + 4 + packed);
    }
    std::memcpy(file.data(), Magic, 4);
    PutNumber(&file[4], Version);
    PutNumber(&file[8], uint32_t(pixels.width));
    PutNumber(&file[12], uint32_t(pixels.height));
    PutNumber(&file[16], uint32_t(file.size() - HeaderSize));
    return file;
}

std::string HalvedTextureName(const std::string& file, int times) {
    // Only the last extension is replaced; from 2 on it is always the quarter.
    return times == 0 ? file : file.substr(0, file.rfind('.')) + (times == 1 ? ".half.tex" : ".quarter.tex");
}

} // namespace engine
