#pragma once
#include "match3/board/side.h"

namespace Match3Engine {

class Bomb;
class Chip;
class Slot;

// The waves of a blast, in the order in which they start.
enum class ExplosionType : uint8_t { Radial, HorLine, VerLine, Diagonal };

// What two bombs make together, named by their radii plus one.
enum class ExplosionMixType : int {
    None = -1,
    R1x1 = 0,
    R2x2 = 1,
    R3x3 = 2,
    R4x4 = 3,
    R2x1_hor = 5,
    R2x1_vert = 6,
    R3x1_hor = 7,
    R3x1_vert = 8,
    R3x2_rad = 9,
    R4x1_hor = 10,
    R4x1_vert = 11,
    R4x2_rad = 12,
    R4x3_rad = 13,
    BRxBR = 20,
};

// A slot that a blast reaches, so many cells from its middle.
struct SlotDistance {
    Ref<Slot> slot;
    float distance = 0;
    ExplosionType explosionType = ExplosionType::Radial;
};
using ExplosionMap = std::vector<SlotDistance>;

// What the power-ups share: what happens when two are swapped, and which slots a blast reaches.
namespace BoostManager {

// After the two have traded places. False when they make nothing together, and it goes on as any swap.
bool MixPowerups(Chip& a, Chip& b);
ExplosionMixType GetMixPowerups(const Bomb& a, const Bomb& b);

// The blast of a mix.
struct MixShape {
    ExplosionMixType mix;
    int smaller, larger; // the radii of its bombs
    int radius;          // of its round wave, or -1
    int lines;           // so many rows and columns
    bool diagonals;
    int points;
};
// Null for None.
const MixShape* ShapeOf(ExplosionMixType mix);

// Never the middle itself. Radius 0 is the four neighbours.
ExplosionMap GetExplosionRadial(int sx, int sy, int radius);
ExplosionMap GetExplosionMapForBombR0(int sx, int sy, bool isLineHor);
// Wave by wave; a slot belongs to the first that reaches it.
ExplosionMap GetExplosionMapForMix(ExplosionMixType mixType, int sx, int sy);
int GetExplosionPoints(ExplosionMixType mix, int bombRadius, float multiplier);

} // namespace BoostManager
} // namespace Match3Engine
