#pragma once
#include "engine/draw/texture_file.h"

#include <array>
#include <string>
#include <vector>

namespace pack {

// A picture on its way into an atlas, with what its line in sprites.txt says.
struct Sprite {
    std::string name;
    float scale = 2; // pixels for one layout unit
    std::array<float, 2> pivot{0.5f, 0.5f};
    std::array<float, 4> border{}; // left, bottom, right, top, in layout units
    engine::Pixels pixels;
};

struct Atlas {
    std::string index; // JSON
    std::vector<engine::Pixels> pages;
};

// Trims the pictures and lays them on as few pages as they need; very large ones get a page of their own.
Atlas BuildAtlas(const std::string& name, std::vector<Sprite> sprites);

} // namespace pack
