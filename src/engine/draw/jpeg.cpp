#include "engine/draw/jpeg.h"

#include <memory>
#include <turbojpeg.h>

namespace engine {

std::optional<Pixels> ReadJpeg(std::span<const uint8_t> file) {
    constexpr int largestSide = 4096; // pictures of this kind only come from outside
    const std::unique_ptr<void, int (*)(tjhandle)> reader(tjInitDecompress(), tjDestroy);
    Pixels result;
    int subsampling, colours;
    if (tjDecompressHeader3(reader.get(), file.data(), file.size(), &result.width, &result.height, &subsampling,
                            &colours) != 0 ||
        std::max(result.width, result.height) > largestSide)
        return {};
    result.rgba.resize(size_t(result.width) * result.height * 4);
    if (tjDecompress2(reader.get(), file.data(), file.size(), result.rgba.data(), result.width, 0, result.height,
                      TJPF_RGBA, TJFLAG_LIMITSCANS) != 0) // 100 KB could hold a thousand layers and take 12 s
        return {};
    return result;
}

} // namespace engine
