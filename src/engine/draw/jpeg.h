#pragma once
#include "engine/draw/texture_file.h"

namespace engine {

// None if the file is damaged or isn't a JPEG.
std::optional<Pixels> ReadJpeg(std::span<const uint8_t> file);

} // namespace engine
