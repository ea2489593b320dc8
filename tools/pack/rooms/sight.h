#pragma once
#include <array>

namespace pack {

class Patch;
struct PaintedPlace;

// How well a thing can be made out at its place, measured on the finished pictures.
struct Sight {
    enum class Way { Covered, Toned, Plain }; // by a quarter or more; hardly lighter or darker than what is behind it

    static Sight Of(const PaintedPlace& painted, const Patch& background);
    Way Hidden() const { return visible < 0.75f ? Way::Covered : contrast < 18 ? Way::Toned : Way::Plain; }
    // How much longer than for one in plain sight a player looks for it.
    float Effort() const;

    float visible = 0;         // share of its area that nothing covers
    float telling = 0;         // the same, where each spot counts by how much there is to see: a face more than a back
    float contrast = 0;        // across its contour: 0 can't be told from what is behind it, 100 is black on white
    float alike = 0;           // share of what is seen whose colours lie all round it, too
    float crowd = 0;           // how much else there is to see round it: 0 is a bare wall, 1 a full shelf
    float away = 0;            // from where one looks first: 0 is the middle of the room, 1 its corners
    int width = 0, height = 0; // of what is seen, in units
    int lookAlikes = 0;        // so many things elsewhere in the room are easily taken for it
    std::array<float, 9> ninths{}; // what is visible of each part of its drawing: 1 2 3, 4 5 6, 7 8 9 as on a telephone
};

} // namespace pack
