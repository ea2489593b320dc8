/*
 * Turns a level's chip entries into starting ids in three passes over the grid. Holes are marked
 * first, then the open entries are drawn, and the shift down to real ids comes last, because the
 * draws compare neighbours that are still one above their id.
 */
#include "match3/board/field.h"

#include "match3/board/chip_set.h"

namespace Match3Engine {

void Field::FirstChipGeneration() {
    const auto each = [this](auto act) {
        for (int x = 0; x < width; ++x)
            for (int y = 0; y < height; ++y) act(x, y);
    };
    each([this](int x, int y) {
        if (!GetSlot(x, y)) chips.Set(x, y, -1);
    });
    each([this](int x, int y) {
        if (GetChip(x, y) == 0) NewRandomChip(x, y);
    });
    // An entry 3 becomes id 2, while the -1 of a hole stays.
    each([this](int x, int y) {
        if (GetChip(x, y) > 0) chips.Set(x, y, GetChip(x, y) - 1);
    });
}

void Field::NewRandomChip(int x, int y) {
    const auto isAlike = [&](Side side) {
        return GetChip(x + Utils::SideOffsetX(side), y + Utils::SideOffsetY(side)) == GetChip(x, y);
    };
    // The limit ends the search when no id fits, as with a single chip in the set; the last draw
    // then stays.
    for (int draws = 0; draws < 52; ++draws) {
        chips.Set(x, y, ChipSet::GetRandomChipId() + 1);
        if (std::ranges::none_of(Utils::straightSides, isAlike)) return;
    }
    Log::Error("<color=red>[Field.NewRandomChip] Prevent infinity loop!</color>");
}

} // namespace Match3Engine
