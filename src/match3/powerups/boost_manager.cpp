/*
 * Decides what two swapped power-ups do and works out which slots a blast reaches. MixPowerups
 * ranks the pair and hands it to the rainbow, the rockets or the bombs. Two bombs leave their mix
 * on the first, whose blast later comes back here for its map. One table holds the shape and
 * points of the mixes, and the lookups by radius and by type both read it. Maps list slots of the
 * current board in the order of their waves.
 */
#include "match3/powerups/boost_manager.h"

#include "match3/board/field_assistant.h"
#include "match3/powerups/bomb_rocket.h"
#include "match3/powerups/line_bomb.h"
#include "match3/powerups/rainbow.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine::BoostManager {
namespace {

// Of two that share their radii, the first is for a line bomb that lies flat.
// clang-format off
constexpr MixShape mixShapes[] = {
    {ExplosionMixType::R1x1,      0, 0, -1, 1, false, 20},
    {ExplosionMixType::R2x1_hor,  0, 1,  1, 1, false, 30},
    {ExplosionMixType::R2x1_vert, 0, 1,  1, 1, false, 30},
    {ExplosionMixType::R3x1_hor,  0, 2, -1, 3, false, 50},
    {ExplosionMixType::R3x1_vert, 0, 2, -1, 3, false, 50},
    {ExplosionMixType::R4x1_hor,  0, 3, -1, 3, true,  70},
    {ExplosionMixType::R4x1_vert, 0, 3, -1, 3, true,  70},
    {ExplosionMixType::R2x2,      1, 1,  2, 0, false, 40},
    {ExplosionMixType::R3x2_rad,  1, 2,  3, 0, false, 60},
    {ExplosionMixType::R4x2_rad,  1, 3,  4, 0, false, 80},
    {ExplosionMixType::R3x3,      2, 2,  3, 0, false, 80},
    {ExplosionMixType::R4x3_rad,  2, 3,  4, 0, false, 100},
    {ExplosionMixType::R4x4,      3, 3,  5, 0, false, 120},
};
// clang-format on

void AddToMap(ExplosionMap& map, int x, int y, float distance, ExplosionType type) {
    const Ref<Slot> slot = Board()->GetSlot(x, y);
    // Cells without a slot are skipped. A slot already listed keeps its first distance and wave,
    // so it isn't hit twice by one blast.
    if (slot && !std::ranges::count(map, slot, &SlotDistance::slot)) map.push_back({slot, distance, type});
}

void GetExplosionLineHor(int sx, int sy, ExplosionMap& map) {
    for (int x = 0; x < Board()->FieldWidth(); ++x)
        if (x != sx) AddToMap(map, x, sy, float(std::abs(x - sx)), ExplosionType::HorLine);
}

void GetExplosionLineVert(int sx, int sy, ExplosionMap& map) {
    for (int y = 0; y < Board()->FieldHeight(); ++y)
        if (y != sy) AddToMap(map, sx, y, float(std::abs(y - sy)), ExplosionType::VerLine);
}

void GetExplosionDiagonal(int sx, int sy, ExplosionMap& map) {
    for (const Point ray : {Point{1, 1}, {-1, -1}, {-1, 1}, {1, -1}})
        for (int step = 1; step < Board()->FieldWidth(); ++step)
            AddToMap(map, sx + ray.X * step, sy + ray.Y * step, float(step) * std::sqrt(2.f), ExplosionType::Diagonal);
}

// The first carries the blast of both.
void MixBombs(Bomb& a, Bomb& b) {
    a.ExplosionMix = GetMixPowerups(a, b);
    // Unequal radii add 2. Equal ones add more the larger they are: 1 for two of radius 0, 2 for
    // radius 1, 3 for radius 2, and 5 for radius 3.
    a.Energy += a.Radius != b.Radius ? 2 : a.Radius + (a.Radius < 3 ? 1 : 2);
    // The second makes no blast of its own here, so it is reported by hand.
    b.Report(b.id);
    // A double bomb isn't hidden and stays in view.
    if (!dynamic_cast<DoubleBomb*>(&b)) b.HideChip();
    a.TryCrush(false);
}

void MixBombWithChip(Bomb& bomb, Chip& chip) {
    // The chip's match goes first. It may take the bomb out of its slot, hence the check before
    // the bomb is set off.
    if (std::optional<Solution> solution = ReadySolution(*chip.parentSlot))
        Session()->MatchSolution(std::move(*solution));
    if (bomb.parentSlot) bomb.TryCrush(false);
}

bool MixRainbowWith(Rainbow& rainbow, Chip& other) {
    if (auto* second = dynamic_cast<Rainbow*>(&other))
        rainbow.ActivateWithRainbow(*second);
    else if (auto* bomb = dynamic_cast<Bomb*>(&other))
        rainbow.ActivateForBomb(*bomb);
    else if (Rainbow::Takes(other))
        rainbow.ActivateForChipsById(other.id);
    else
        return false;
    return true;
}

} // namespace

bool MixPowerups(Chip& a, Chip& b) {
    using enum Chip::PowerupType;
    if (a.powerup == None && b.powerup == None) return false;
    // A new event, so that a bomb made by the last move can go off in this swap.
    ++Session()->EventCount;
    // Rainbows lead, then rockets, then bombs.
    const auto rank = [](const Chip& chip) {
        return chip.powerup == Rainbow ? 3 : chip.powerup == BombRocket ? 2 : chip.powerup == Bomb;
    };
    // On a tie `a` leads, so of two bombs it is `a` that carries the blast.
    Chip &first = rank(a) >= rank(b) ? a : b, &second = &first == &a ? b : a;
    if (first.powerup == Rainbow) return MixRainbowWith(static_cast<Match3Engine::Rainbow&>(first), second);

    auto& bomb = static_cast<Match3Engine::Bomb&>(first);
    if (second.powerup == None) {
        MixBombWithChip(bomb, second);
    } else if (first.powerup == Bomb) {
        MixBombs(bomb, static_cast<Match3Engine::Bomb&>(second));
    } else {
        // The bomb goes off separately and only lends the rockets one more.
        if (second.powerup == Bomb) second.OnExplode();
        // Raised before the hit, because targets are chosen by this count as soon as it goes off.
        // Two bomb rockets with one rocket each fire 2 + 1 = 3.
        ++static_cast<Match3Engine::BombRocket&>(first).rocketCount;
        first.OnExplode();
        if (second.powerup == BombRocket) second.OnExplode();
    }
    return true;
}

ExplosionMixType GetMixPowerups(const Bomb& a, const Bomb& b) {
    if (a.powerup != b.powerup) return ExplosionMixType::None;
    // Barrels mix as the largest bombs do.
    const int smaller = std::min({a.Radius, b.Radius, 3}), larger = std::min(std::max(a.Radius, b.Radius), 3);
    // Only a bomb of radius 0 can give the mix a direction. If neither is a line bomb, the flat
    // row is taken.
    const auto* line = dynamic_cast<const LineBomb*>(a.Radius == 0 ? &a : &b);
    const bool upright = line && !line->isHorExplosion && larger > 0;
    for (const MixShape& shape : mixShapes)
        if (shape.smaller == smaller && shape.larger == larger) return (&shape)[upright].mix;
    return ExplosionMixType::None;
}

const MixShape* ShapeOf(ExplosionMixType mix) {
    const MixShape* found = std::ranges::find(mixShapes, mix, &MixShape::mix);
    // Types without a row, such as BRxBR, also give null.
    return found == std::end(mixShapes) ? nullptr : found;
}

ExplosionMap GetExplosionRadial(int sx, int sy, int radius) {
    ExplosionMap map;
    const int reach = radius + 1;
    for (int x = sx - reach; x <= sx + reach; ++x)
        for (int y = sy - reach; y <= sy + reach; ++y) {
            const float distance = std::hypot(float(x - sx), float(y - sy));
            const Ref<Slot> slot = Board()->GetSlot(x, y);
            // Five percent of slack rounds off the circle: radius 3 reaches 4.2 cells and so takes
            // an offset of (4, 1) at 4.12. Radius 1 gives 12 slots on an open board. Radius -1
            // leaves only the middle, which is dropped, so the map is empty.
            if (slot && distance > 0 && distance <= float(reach) * 1.05f) map.push_back({slot, distance});
        }
    return map;
}

ExplosionMap GetExplosionMapForBombR0(int sx, int sy, bool isLineHor) {
    ExplosionMap map;
    if (isLineHor)
        GetExplosionLineHor(sx, sy, map);
    else
        GetExplosionLineVert(sx, sy, map);
    return map;
}

ExplosionMap GetExplosionMapForMix(ExplosionMixType mixType, int sx, int sy) {
    const MixShape* shape = ShapeOf(mixType);
    if (!shape) return {};
    // The order of these steps is the order of the waves, and it decides which wave owns a slot
    // that several reach.
    ExplosionMap map = GetExplosionRadial(sx, sy, shape->radius);
    constexpr int aside[] = {0, 1, -1};
    // One line runs through the middle, three add those on both sides. The offsets allow no more
    // than three.
    for (int i = 0; i < shape->lines; ++i) GetExplosionLineHor(sx, sy + aside[i], map);
    for (int i = 0; i < shape->lines; ++i) GetExplosionLineVert(sx + aside[i], sy, map);
    if (shape->diagonals) GetExplosionDiagonal(sx, sy, map);
    return map;
}

int GetExplosionPoints(ExplosionMixType mix, int bombRadius, float multiplier) {
    constexpr int plain[] = {10, 20, 40, 60, 60};
    const MixShape* shape = ShapeOf(mix);
    // A mix has its own points, and the radius then doesn't count. A plain bomb of radius 1 with
    // multiplier 1.5 gets 30. The cast turns a negative radius into a huge number, so it gives 0
    // like one beyond the list. Fractions are cut off.
    return int(float(shape                                   ? shape->points
                     : size_t(bombRadius) < std::size(plain) ? plain[bombRadius]
                                                             : 0) *
               multiplier);
}

} // namespace Match3Engine::BoostManager
