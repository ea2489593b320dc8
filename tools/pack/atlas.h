#pragma once
#include "engine/draw/texture_file.h"
#include "work.h"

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
    bool mirrored = false;         // where one reads from the right
    bool shines = false;           // in the dark
    engine::Pixels pixels;
};

// Trims the pictures and lays them on as few pages as they need; large ones get a page of their own, middling ones only
// in a folder "on_demand". Writes the index at `path` below `out` and the pages beside it, and returns the paths of
// them all. `zoom` is how large their units are usually shown, against those of the interface. Painted pictures pack a
// third smaller with colours in steps of 3, which nobody sees: none is further off than 1 of 255.
std::vector<std::string> WriteAtlas(const fs::path& out, const std::string& path, std::vector<Sprite> sprites,
                                    float zoom = 1, int colorStep = 1);

} // namespace pack
