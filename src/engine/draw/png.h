#pragma once
#include "engine/draw/texture_file.h"

#include <filesystem>

namespace engine {

// None if the file is damaged or isn't a PNG. Larger pictures than any card takes are refused before memory is asked
// for them.
std::optional<Pixels> ReadPng(std::span<const uint8_t> file, uint32_t largestSide = 16384);
// Empty if it can't be written (no pixels, no memory).
std::vector<uint8_t> WritePng(const Pixels& pixels);
bool SavePng(const Pixels& pixels, const std::filesystem::path& file);

} // namespace engine
