#pragma once
#include "match3/board/side.h"
#include "match3/levels/level_data.h"

#include <span>

namespace Match3Engine {

// A kind of piece that a cell of a level may ask for. Its name leads to its template in content/match3/kinds, which
// has its class, id, flags, looks and sounds.
struct Kind {
    enum Place : uint8_t {
        Under,  // a substrate
        InSlot, // the chip; of several that a cell asks for, the last
        OnChip, // abilities, the later over the earlier
        OnSlot, // abilities of a cell without a chip
    };
    Place place;
    const char* name;
    bool (*isIn)(const CellData& cell);
    int (*number)(const CellData& cell) = nullptr; // what follows the name; below 0: any colour
    bool big = false;                              // also fills the cells above, to the right and between them

    std::string NameIn(const CellData& cell) const;
};

// All of them, in the order in which a board is built.
std::span<const Kind> Kinds();
// Null where the cell leaves its chip to chance, or has none.
const Kind* ChipKindIn(const CellData& cell);
Side GravitySideIn(const CellData& cell);

} // namespace Match3Engine
