/*
 * Converts between PNG files and pixels through libpng's simplified interface. In memory the
 * colours are already multiplied by their alpha, while PNG keeps them straight, so reading
 * multiplies and writing divides. Failures come back as an empty result or false.
 */
#include "engine/draw/png.h"

#include <fstream>
#include <png.h>

namespace engine {

std::optional<Pixels> ReadPng(std::span<const uint8_t> file, uint32_t largestSide) {
    png_image image{.version = PNG_IMAGE_VERSION};
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) return {};
    Pixels result;
    // A picture over the limit leaves the result empty, but still passes the free below.
    if (image.width <= largestSide && image.height <= largestSide) {
        image.format = PNG_FORMAT_RGBA;
        result.width = int(image.width);
        result.height = int(image.height);
        result.rgba.resize(PNG_IMAGE_SIZE(image));
        if (!png_image_finish_read(&image, nullptr, result.rgba.data(), 0, nullptr)) result = {};
    }
    png_image_free(&image);
    if (result.rgba.empty()) return {};
    // Adding 127 rounds to the nearest: 200 at alpha 128 gives 25727 / 255 = 100.
    for (size_t i = 0; i < result.rgba.size(); i += 4)
        for (int c = 0; c < 3; c++) result.rgba[i + c] = uint8_t((result.rgba[i + c] * result.rgba[i + 3] + 127) / 255);
    return result;
}

std::vector<uint8_t> WritePng(const Pixels& pixels) {
    if (pixels.rgba.empty()) return {};
    std::vector<uint8_t> straight = pixels.rgba;
    bool opaque = true;
    for (size_t i = 0; i < straight.size(); i += 4) {
        const int a = straight[i + 3];
        if (a == 255) continue;
        opaque = false;
        // 100 at alpha 128 gives 25564 / 128 = 199, so a round trip can lose a step. A colour
        // above its alpha stops at 255 instead of wrapping.
        for (int c = 0; c < 3; c++)
            straight[i + c] = a ? uint8_t(std::min(255, (straight[i + c] * 255 + a / 2) / a)) : 0;
    }
    png_image image{.version = PNG_IMAGE_VERSION};
    image.width = uint32_t(pixels.width);
    image.height = uint32_t(pixels.height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    if (opaque) { // without the fourth channel there is less to write and to read
        image.format = PNG_FORMAT_RGB;
        // Packs in place: the write index never passes the read index, so nothing is overwritten
        // before it is read.
        for (size_t i = 0, to = 0; i < straight.size(); i += 4)
            for (int c = 0; c < 3; c++) straight[to++] = straight[i + c];
    }
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::vector<uint8_t> file(size);
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, straight.data(), 0, nullptr)) return {};
    file.resize(size);
    return file;
}

bool SavePng(const Pixels& pixels, const std::filesystem::path& file) {
    const std::vector<uint8_t> bytes = WritePng(pixels);
    if (bytes.empty()) return false;
    std::ofstream out(file, std::ios::binary);
    out.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    // Flushing brings out late write errors; a file that didn't open ends as false here too.
    return bool(out.flush());
}

} // namespace engine
