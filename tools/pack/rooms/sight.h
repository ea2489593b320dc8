#pragma once
#include <array>
#include <vector>

namespace pack {

class Patch;
struct PaintedPlace;

// How well a thing can be made out at its place, measured on the finished pictures.
struct Sight {
    enum class Way { Covered, Toned, Plain }; // by a quarter or more; hardly lighter or darker than what is behind it

    static Sight Of(const PaintedPlace& painted, const Patch& background);
    Way Hidden() const { return visible < 0.75f ? Way::Covered : contrast < 18 ? Way::Toned : Way::Plain; }
    // The share of first looks at the room that miss it: 0.03 in plain sight, 0.5 where it hides best.
    float Effort() const;

    float visible = 0;         // share of its area that nothing covers
    float telling = 0;         // the same, where each spot counts by how much there is to see: a face more than a back
    float contrast = 0;        // across its contour: 0 can't be told from what is behind it, 100 is black on white
    float crowd = 0;           // how much else there is to see round it: 0 is a bare wall, 1 a full shelf
    int width = 0, height = 0; // of what is seen, in units
    std::array<float, 9> ninths{}; // what is visible of each part of its drawing: 1 2 3, 4 5 6, 7 8 9 as on a telephone
};

// So many neighbours among efforts that grow.
struct EffortsPart {
    // Those whose mean comes nearest to this one.
    static EffortsPart Nearest(const std::vector<float>& efforts, size_t count, float mean);
    size_t start = 0, count = 0;
    float mean = 0;
};

} // namespace pack
