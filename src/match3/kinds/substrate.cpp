/*
 * Places walls on the edge of their slot, and works out for a generator which slots its chips fall
 * through and whether one can still reach a given slot.
 */
#include "match3/kinds/substrate.h"

#include "match3/board/slot.h"

namespace Match3Engine {

void Wall::Initialize(Side side) {
    wallSide = side;
    Object().SetLocalPosition(Utils::SideVector(side) * (Constants::SLOT_DISTANCE / 2));
    if (Utils::SideOffsetY(side)) Object().SetLocalAngles({0, 0, -90});
    constexpr const char* names[] = {"", "_Top", "_Bottom", "_Right", "_Left"};
    Object().SetName(Object().Name() + names[int(side)]);
}

void IGenerator::BuildGravityMap(Slot& first) {
    gravityMap.clear();
    // Stops at the edge or at a slot already listed, so gravity that runs in a circle ends too.
    for (Slot* slot = &first; slot && !std::ranges::count(gravityMap, Ref<Slot>(slot));
         slot = slot->Near(slot->gravitySide)) {
        gravityMap.push_back(slot);
        slot->slotGen = this;
    }
}

std::optional<bool> IGenerator::AskGravityMap(const Slot& slot) const {
    auto at = std::find(gravityMap.rbegin(), gravityMap.rend(), &slot);
    if (at == gravityMap.rend()) return false;
    // Goes from the slot back up to the generator; the first chip or ability met decides. A wall
    // below the slot itself, if empty, doesn't matter.
    for (; at != gravityMap.rend(); ++at) {
        const Slot& above = **at;
        if (above.GetChip()) return !above.GetWall(above.gravitySide) && !above.GetChip()->LockGravity();
        if (above.GetFirstAbility()) return !above.LockGravity();
        if (&above != &slot && above.GetWall(above.gravitySide)) return false;
    }
    return {};
}

} // namespace Match3Engine
