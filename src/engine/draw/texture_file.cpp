#include "engine/draw/texture_file.h"

#include <cstring>
#include <lz4.h>
#include <lz4hc.h>

namespace engine {
namespace {

constexpr char Magic[4] = {'B', 'T', 'E', 'X'};
constexpr uint32_t Version = 1;
constexpr size_t HeaderSize = 20; // magic, version, width, height, packed size
constexpr uint32_t LargestSide = 8192;
constexpr int PackingLevel = 4; // the higher ones take several times as long, for a few bytes in a hundred

uint32_t NumberAt(const uint8_t* p) { return p[0] | p[1] << 8 | p[2] << 16 | uint32_t(p[3]) << 24; }

void PutNumber(uint8_t* p, uint32_t v) {
    for (int i = 0; i < 4; ++i) p[i] = uint8_t(v >> 8 * i);
}

} // namespace

std::optional<Pixels> ReadTexture(std::span<const uint8_t> file) {
    if (file.size() < HeaderSize || std::memcmp(file.data(), Magic, 4) != 0 || NumberAt(&file[4]) != Version) return {};
    const uint32_t width = NumberAt(&file[8]), height = NumberAt(&file[12]), packed = NumberAt(&file[16]);
    if (width == 0 || height == 0 || width > LargestSide || height > LargestSide) return {};
    if (packed != file.size() - HeaderSize) return {};
    const size_t size = size_t(width) * height * 4;
    if (size / 256 > packed) return {}; // more than LZ4 can squeeze: don't reserve memory for a lie

    Pixels pixels{int(width), int(height), std::vector<uint8_t>(size)};
    const auto* source = reinterpret_cast<const char*>(file.data() + HeaderSize);
    const int got = LZ4_decompress_safe(source, reinterpret_cast<char*>(pixels.rgba.data()), int(packed), int(size));
    if (got < 0 || size_t(got) != size) return {};
    return pixels;
}

std::vector<uint8_t> WriteTexture(const Pixels& pixels) {
    const int size = int(pixels.rgba.size());
    std::vector<uint8_t> file(HeaderSize + LZ4_compressBound(size));
    const int packed = LZ4_compress_HC(reinterpret_cast<const char*>(pixels.rgba.data()),
                                       reinterpret_cast<char*>(file.data() + HeaderSize), size,
                                       int(file.size() - HeaderSize), PackingLevel);
    std::memcpy(file.data(), Magic, 4);
    PutNumber(&file[4], Version);
    PutNumber(&file[8], uint32_t(pixels.width));
    PutNumber(&file[12], uint32_t(pixels.height));
    PutNumber(&file[16], uint32_t(packed));
    file.resize(HeaderSize + packed);
    return file;
}

std::string HalvedTextureName(const std::string& file, int times) {
    return times == 0 ? file : file.substr(0, file.rfind('.')) + (times == 1 ? ".half.tex" : ".quarter.tex");
}

} // namespace engine
