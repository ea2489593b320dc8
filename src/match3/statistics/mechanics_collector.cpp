/*
 * Turns the layout of a level into a list of short names for what its board has. Goals and
 * settings of the whole level are looked at first, then a table of tests is run against its cells,
 * and what is found goes through AddMechanic, which drops repeats. The list stays in the
 * collector: nothing here empties it, so a second level handed to the same collector is added to
 * the first.
 */
#include "match3/statistics/mechanics_collector.h"

#include "match3/board/chip_type.h"

namespace {

using Cell = const Match3Level::CellData&;
namespace Type = Match3Engine::ChipType;

// Each row ties a name to the test that a cell must pass for it, and one cell may pass several.
// Where 0 is a value that counts, the test is >= 0, as for "boat". "blocks" leaves out cells with
// a colour box, so that such a cell isn't named as both.
const std::pair<const char*, bool (*)(Cell)> mechanicsOfCells[] = {
    {"vial", [](Cell c) { return !c.cbColorId.empty(); }},
    {"colorBox", [](Cell c) { return c.colorBoxColorId >= 0; }},
    {"blocks", [](Cell c) { return c.block >= 1 && c.colorBoxColorId < 0; }},
    {"ice", [](Cell c) { return c.ice > 0; }},
    {"nuts", [](Cell c) { return c.fruit == Type::Nut; }},
    {"rope", [](Cell c) { return c.locks > 0; }},
    {"transporter", [](Cell c) { return c.streamCel; }},
    {"fruitBox", [](Cell c) { return c.fruitBox >= 0; }},
    {"wall", [](Cell c) { return c.borderLeft || c.borderRight || c.borderUp || c.borderDown; }},
    {"addMove", [](Cell c) { return c.countFreeMoves > 0; }},
    {"portals", [](Cell c) { return c.rabbitHole != 0; }},
    {"earth", [](Cell c) { return c.mud > 0; }},
    {"soil", [](Cell c) { return c.soil > 0; }},
    {"water", [](Cell c) { return c.water; }},
    {"animal", [](Cell c) { return c.fruit == Type::Animal; }},
    {"umbrella", [](Cell c) { return c.umbrella > 0; }},
    {"cellphone", [](Cell c) { return c.cellphoneLevel > 0; }},
    {"dunmarsChest", [](Cell c) { return c.fruit == Type::DunmarsChest; }},
    {"alarmClock", [](Cell c) { return c.alarmClock >= 0; }},
    {"popcorn", [](Cell c) { return c.fruit == Type::PopcornBag; }},
    {"toaster", [](Cell c) { return c.toaster; }},
    {"coffeeTray", [](Cell c) { return c.coffeeTray; }},
    {"boat", [](Cell c) { return c.boatColorId >= 0; }},
    {"candle", [](Cell c) { return c.candle; }},
    {"moss", [](Cell c) { return c.moss; }},
    {"statue", [](Cell c) { return c.statue > 0; }},
    {"iceberg", [](Cell c) { return c.iceberg; }},
    {"lifebuoy", [](Cell c) { return c.lifebuoy >= 0; }},
    {"bomb", [](Cell c) { return c.bombPower > 0; }},
    {"stone", [](Cell c) { return c.rock > 0; }},
    {"easterGrass", [](Cell c) { return c.easterGrass > 0; }},
    {"yogurt", [](Cell c) { return c.yogurt > 0; }},
    {"ladyBug", [](Cell c) { return c.ladyBug > 0; }},
    {"turtle", [](Cell c) { return c.turtle; }},
    {"toolbox", [](Cell c) { return c.gardenBox > 0; }},
    {"snail", [](Cell c) { return c.snail; }},
};

} // namespace

void MechanicsCollector::CollectMechanics(const Match3Level::FieldData& level) {
    for (const auto& goal : {level.goal1, level.goal2})
        if (goal) AddMechanic("goal_" + std::to_string(goal->colorId));
    for (const auto& goal : {level.starGoal1, level.starGoal2})
        if (goal) AddMechanic("star_" + std::to_string(goal->colorId));
    if (level.lizardSettings) AddMechanic("lizard");
    if (level.jam && level.jam->artSkinId == 0) AddMechanic("jam");
    // The table of cells has "vial" too; a level with both still gets the name once.
    if (level.colorBottles) AddMechanic("vial");
    if (level.turtleGoal) AddMechanic("turtleGoal");
    if (level.snailGoal) AddMechanic("snailGoal");
    if (level.butterflySettings) AddMechanic("butterfly");
    for (const auto& [name, isIn] : mechanicsOfCells)
        if (level.HasCell(isIn)) AddMechanic(name);
}

void MechanicsCollector::AddMechanic(const std::string& id) {
    if (std::ranges::count(mechanics, id) == 0) mechanics.push_back(id);
}

std::string MechanicsCollector::MechanicsToString() {
    // Sorts the stored list itself, so GetMechanics gives the new order afterwards. It goes by
    // characters: "goal_10" comes before "goal_2".
    std::ranges::sort(mechanics);
    std::string text;
    for (const std::string& name : mechanics) text += (text.empty() ? "" : ";") + name;
    return text;
}
