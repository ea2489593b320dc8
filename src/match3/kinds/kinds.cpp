/*
 * Translates a cell of level data into the pieces that it asks for. One constant table pairs a
 * place and a name with a test on the cell, and for some rows with a function that gives a number.
 * ChipKindIn runs the tests of the chip rows, and NameIn joins name and number into the full name.
 * Nothing here keeps state, so the same cell gives the same answer each time.
 */
#include "match3/kinds/kinds.h"

#include "match3/board/constants.h"

namespace Match3Engine {

// The order of the rows carries meaning, for ChipKindIn lets a later chip row win: a cell with
// mud, no rock and a Jam fruit passes both GROUND and JAM, and becomes JAM. A name may stand in
// several rows. BOMB has two, as bombPower 5 belongs to RAINBOW: powers 1 to 4 give the numbers 0
// to 3, and 6 and 7 give 4 and 5. BLOCK stands under OnChip and OnSlot, so a match must be read
// together with its place. The table is static, so pointers into it stay valid.
std::span<const Kind> Kinds() {
    using namespace Constants;
    using enum Kind::Place;
    using Cell = const CellData&;
    // clang-format off
    static constexpr Kind kinds[] = {
        {Under, LIZARD_HOLE, [](Cell c) { return c.lizardBirth || c.lizardExtBirth; }},
        {Under, PORTAL,      [](Cell c) { return c.rabbitHole != 0; }},
        {Under, TRANSPORTER, [](Cell c) { return c.streamCel && c.streamNum > 0; }},
        {Under, GRASS,       [](Cell c) { return c.leaf > 0; }},
        {Under, COLLECTOR,   [](Cell c) { return c.isColletor; }},
        {Under, ANIMAL_ROAD, [](Cell c) { return c.subId == ChipType::AnimalRoad; }},

        {InSlot, CAP,           [](Cell c) { return c.countFreeMoves > 0; }},
        {InSlot, UMBRELLA,      [](Cell c) { return c.umbrella > 0; }},
        {InSlot, CELLPHONE,     [](Cell c) { return c.cellphoneLevel > 0; }},
        {InSlot, GROUND,        [](Cell c) { return c.mud > 0 && c.rock < 1; }},
        {InSlot, BOTTLE,        [](Cell c) { return c.ladyBug > 0; }},
        {InSlot, GARDENBOX,     [](Cell c) { return c.gardenBox > 0; }},
        {InSlot, FRUITBOX,      [](Cell c) { return c.fruitBox >= 0; }},
        {InSlot, ANIMAL,        [](Cell c) { return c.fruit == ChipType::Animal; }},
        {InSlot, ALARM_CLOCK,   [](Cell c) { return c.alarmClock >= 0; }},
        {InSlot, POPCORN_BAG,   [](Cell c) { return c.fruit == ChipType::PopcornBag; }, nullptr, true},
        {InSlot, POPCORN,       [](Cell c) { return c.fruit == ChipType::Popcorn; }},
        {InSlot, DUNMARs_CHEST, [](Cell c) { return c.fruit == ChipType::DunmarsChest; }, nullptr, true},
        {InSlot, COLOR_BLOCK,   [](Cell c) { return c.block > 0 && c.colorBoxColorId >= 0; }},
        {InSlot, TURTLE,        [](Cell c) { return c.turtle; }},
        {InSlot, BOMB,          [](Cell c) { return c.bombPower >= 1 && c.bombPower <= 4; }, [](Cell c) { return c.bombPower - 1; }},
        {InSlot, RAINBOW,       [](Cell c) { return c.bombPower == 5; }},
        {InSlot, BOMB,          [](Cell c) { return c.bombPower == 6 || c.bombPower == 7; }, [](Cell c) { return c.bombPower - 2; }},
        {InSlot, BOMB_ROCKET,   [](Cell c) { return c.bombPower == 8; }},
        {InSlot, JAM,           [](Cell c) { return c.fruit == ChipType::Jam; }},
        {InSlot, NUT,           [](Cell c) { return c.fruit == ChipType::Nut; }},
        {InSlot, BERRY,         [](Cell c) { return IsColor(c.fruit) && !c.star; }, [](Cell c) { return c.fruit; }},
        {InSlot, BERRYWS,       [](Cell c) { return IsColor(c.fruit) && c.star; }, [](Cell c) { return c.fruit; }},
        {InSlot, COLOR_BOTTLE,  [](Cell c) { return !c.cbColorId.empty() && c.cBCapacity > 0; }},
        {InSlot, LIZARD,        [](Cell c) { return c.lizardBirth && !c.lizardExtBirth; },
                                [](Cell c) { return c.lizardStartColor >= 0 ? c.lizardStartColor : c.lizardColor; }},
        {InSlot, ICEBERG,       [](Cell c) { return c.iceberg; }, nullptr, true},
        {InSlot, CANDLE,        [](Cell c) { return c.candle; }},
        {InSlot, TOASTER,       [](Cell c) { return c.toaster; }},
        {InSlot, COFFEE_TRAY,   [](Cell c) { return c.coffeeTray; }, nullptr, true},
        {InSlot, BOAT,          [](Cell c) { return c.boatColorId >= 0 && c.boatColorId <= 6; }},
        {InSlot, MOSS,          [](Cell c) { return c.moss; }},

        {OnChip, LOCK_ABILITY,      [](Cell c) { return c.locks > 0; }},
        {OnChip, SOIL,              [](Cell c) { return c.soil > 0; }},
        {OnChip, ICE,               [](Cell c) { return c.ice > 0; }},
        {OnChip, BLOCK,             [](Cell c) { return c.block > 0 && c.colorBoxColorId < 0; }},
        {OnChip, YOGURT,            [](Cell c) { return c.yogurt > 0; }},
        {OnChip, SNAIL,             [](Cell c) { return c.snail; }},
        {OnChip, BUTTERFLY_ABILITY, [](Cell c) { return c.butterfly; }},

        {OnSlot, BLOCK,    [](Cell c) { return c.block > 0; }},
        {OnSlot, STONE,    [](Cell c) { return c.rock > 0; }},
        {OnSlot, WATER,    [](Cell c) { return c.water; }},
        {OnSlot, LIFEBUOY, [](Cell c) { return c.water && c.lifebuoy >= 0; }},
        {OnSlot, STATUE,   [](Cell c) { return c.statue > 0; }},
    };
    // clang-format on
    return kinds;
}

// Doesn't ask isIn again, so the cell should be one that this row accepts. With bombPower 6 the
// second BOMB row gives its name followed by 4. A row without a number function, or a number below
// 0, gives the bare name.
std::string Kind::NameIn(const CellData& cell) const {
    return number && number(cell) >= 0 ? name + std::to_string(number(cell)) : name;
}

const Kind* ChipKindIn(const CellData& cell) {
    const Kind* last = nullptr;
    // Runs to the end without a break, as a later row replaces an earlier one. Moving or adding a
    // chip row can therefore change what existing levels show.
    for (const Kind& kind : Kinds())
        if (kind.place == Kind::InSlot && kind.isIn(cell)) last = &kind;
    return last;
}

// Zero and negative values mean downwards. From 1 on the value is taken as it is, so it has to be
// one of the numbers of Side.
Side GravitySideIn(const CellData& cell) { return cell.gravitySide < 1 ? Side::Bottom : Side(cell.gravitySide); }

} // namespace Match3Engine
