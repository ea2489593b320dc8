/*
 * Reads a level from XML and throws a FormatError for any board that breaks the rules below, so
 * that callers get a whole level or none. LoadLevel parses, puts the first weight of each fruit in
 * use and passes the level to Check, which evens out the rows and runs a LevelCheck over it. That
 * one goes through the settings, then each cell, then gravity, then the listed bottles, and stops
 * at the first fault. Its cursor `at` is shared by all the steps and gives the place named in the
 * error.
 */
#include "match3/levels/level_loader_xml.h"

#include "match3/board/chip_type.h"
#include "match3/board/side.h"
#include "match3/kinds/kinds.h"

namespace Match3Engine::LevelLoaderXML {
namespace {

// LongestSide limits both sides of a board and, squared, the spawn counts: 400 at most.
constexpr int LongestSide = 20, MostLayers = 99, GreatestWeight = 1'000'000;

// Cells are counted as the file does, rows from the top.
class LevelCheck {
public:
    // Takes the width from the first row, so the rows must already be equally long, as Check makes
    // them.
    explicit LevelCheck(const FieldData& l) : level(l), filled(size_t(l.width() * l.height())) {}

    void Run() {
        if (!level.HasCell([](const CellData& cell) { return cell.HasSlot(); })) Refuse("there are no cells");
        CheckSettings();
        for (at.Y = 0; at.Y < level.height(); ++at.Y)
            for (at.X = 0; at.X < level.width(); ++at.X) CheckCell(level.GetCell(at.X, at.Y));
        // A round of its own, because a path of gravity runs through other cells, whose sides must
        // have been checked by then.
        for (at.Y = 0; at.Y < level.height(); ++at.Y)
            for (at.X = 0; at.X < level.width(); ++at.X) CheckGravity();
        if (!level.colorBottles) return;
        for (const Match3Level::ColorBottleData& bottle : *level.colorBottles) {
            // Moves the cursor to the bottle, so that the errors name its place; HasSlot also
            // turns away positions off the board.
            at = {bottle.xPos, bottle.yPos};
            if (!HasSlot(at)) RefuseCell("a bottle stands over a hole");
            if (bottle.capacity < 1) RefuseCell("a bottle holds nothing");
            CheckColors("a bottle", bottle.colorEnumeration);
        }
    }

private:
    [[noreturn]] static void Refuse(const std::string& reason) { throw engine::FormatError(reason); }
    [[noreturn]] void RefuseCell(const std::string& reason) const {
        // Counts from 1 for the reader: X 0, Y 2 becomes "row 3, cell 1".
        Refuse("row " + std::to_string(at.Y + 1) + ", cell " + std::to_string(at.X + 1) + ": " + reason);
    }
    bool HasSlot(Point p) const {
        // The range is tested first, as GetCell throws outside it. Callers may therefore ask about
        // any point.
        return p.X >= 0 && p.Y >= 0 && p.X < level.width() && p.Y < level.height() && level.GetCell(p.X, p.Y).HasSlot();
    }

    void CheckSettings() const {
        bool someFalls = false;
        for (const Match3Level::Fruits& fruit : level.fruits) {
            const std::string name = "fruit " + std::to_string(fruit.num);
            if (!IsColor(fruit.num)) Refuse(name + " is no colour");
            std::vector<int> weights = Match3Level::NumbersOf(fruit.chances);
            // Adding the weight in use has it checked too, and keeps the list from being empty,
            // which max doesn't allow.
            weights.push_back(fruit.probability);
            if (std::ranges::max(weights) > GreatestWeight) Refuse(name + " weighs too much");
            someFalls |= fruit.probability > 0;
        }
        // At least one colour needs a weight above 0, or the refill would have nothing to choose
        // from.
        if (!someFalls) Refuse("no fruit falls");
        const auto checkSpawns = [](const auto& settings) {
            if (!settings) return;
            const std::vector<int> counts = Match3Level::NumbersOf(settings->spawnCount);
            // "2" and "1,3" pass, "1,2,3" doesn't. Text that can't be read gives an empty list,
            // which has to be caught before min and max see it.
            if (counts.empty() || counts.size() > 2 || std::ranges::min(counts) < 0 ||
                std::ranges::max(counts) > LongestSide * LongestSide)
                Refuse("spawnCount can't be '" + settings->spawnCount + "'");
        };
        checkSpawns(level.butterflySettings);
        checkSpawns(level.lifebuoySettings);
    }

    void CheckColors(const std::string& whose, const std::vector<int>& colors) const {
        if (colors.empty()) RefuseCell(whose + " has no list of colours");
        for (const int color : colors)
            if (!IsColor(color)) RefuseCell(whose + " can't have the colour " + std::to_string(color));
    }

    void CheckCell(const CellData& cell) {
        // A hole may hold no piece at all, so the first kind found there is an error and the other
        // rules don't apply.
        if (!cell.HasSlot()) {
            for (const Kind& kind : Kinds())
                if (kind.isIn(cell)) RefuseCell(kind.NameIn(cell) + " stands over a hole");
            return;
        }
        if (cell.gravitySide > int(Side::Left)) RefuseCell("gravitySide is no side");
        for (const int layers : {cell.leaf, cell.locks, cell.soil, cell.ice, cell.block, cell.rock, cell.statue,
                                 cell.mud, cell.ladyBug, cell.gardenBox, cell.umbrella, cell.lifebuoyPower})
            if (layers > MostLayers) RefuseCell("nothing has " + std::to_string(layers) + " layers");
        if (cell.cellphoneLevel > 4 || cell.alarmClock > 4) RefuseCell("phones and clocks have four steps");
        if (cell.umbrella > 0) CheckColors("an umbrella", {cell.umbrellaColorId});
        if (cell.cellphoneLevel > 0) CheckColors("a phone", {cell.cellphoneColorId});
        // Colours are checked only where their piece is present, as the fields keep their defaults
        // elsewhere.
        if (cell.block > 0 && cell.colorBoxColorId >= 0) CheckColors("a block", {cell.colorBoxColorId});
        if (cell.water && cell.lifebuoy >= 0) CheckColors("a lifebuoy", {cell.lifebuoy});
        // A nut is the one content of a fruit box that isn't a colour.
        if (cell.fruitBox >= 0 && cell.fruitBox != ChipType::Nut) CheckColors("a fruit box", {cell.fruitBox});
        if (cell.cBCapacity > 0) CheckColors("a bottle", Match3Level::NumbersOf(cell.cbColorId));
        // A turtle may go without a list, or with one that starts with -1; anything else must be
        // colours throughout.
        if (cell.turtle && !cell.turtleColorId.empty() && !cell.turtleColorId.starts_with("-1"))
            CheckColors("a turtle", Match3Level::NumbersOf(cell.turtleColorId));
        if (cell.lizardBirth || cell.lizardExtBirth)
            for (const int color : {cell.lizardColor, cell.lizardStartColor})
                if (color != -1) CheckColors("a lizard", {color});
        if (cell.boatColorId > 6) RefuseCell("a boat can't have the colour " + std::to_string(cell.boatColorId));
        if (cell.boatColorId >= 0 && (cell.boatEnergy < 1 || cell.boatMoveSide < 1 || cell.boatMoveSide > 4))
            RefuseCell("a boat needs energy and a side");

        const Kind* chip = ChipKindIn(cell);
        if (!chip || !chip->big) return;
        // `at` is the lower left of four cells, and up is Y - 1 here: a piece at (3, 5) also
        // covers (4, 5), (3, 4) and (4, 4). Water counts as a slot elsewhere but can't carry a
        // large piece.
        for (const Point part : {at, at + Point{1, 0}, at + Point{0, -1}, at + Point{1, -1}}) {
            if (!HasSlot(part) || level.GetCell(part.X, part.Y).water)
                RefuseCell(chip->NameIn(cell) + " reaches over a hole");
            // The first piece finds 0 and leaves 1, so the next one to reach this cell is refused.
            // The counts last for the whole run, and HasSlot above keeps the index in range.
            if (filled[size_t(part.X + part.Y * level.width())]++)
                RefuseCell(chip->NameIn(cell) + " reaches over another large piece");
        }
    }

    void CheckGravity() const {
        Point p = at;
        // Follows gravity from this cell until it leaves the slots or comes back. A ring can't be
        // longer than the number of cells, so the limit misses none, and it ends paths that run
        // into a ring beside this cell; that ring is found from its own cells. Two neighbours
        // pointing at each other return after two steps.
        for (int steps = 0; HasSlot(p) && steps < level.width() * level.height(); ++steps) {
            const Point step = Utils::SideOffset(GravitySideIn(level.GetCell(p.X, p.Y)));
            // Side offsets count upwards and the file's rows downwards, hence the minus.
            p = p + Point{step.X, -step.Y};
            if (p == at) RefuseCell("gravity runs in a ring");
        }
    }

    // Only a reference, so the level has to outlive the check.
    const FieldData& level;
    std::vector<int> filled; // slots that larger pieces cover
    Point at;
};

} // namespace

engine::XmlElement RootOf(std::string_view xml) {
    engine::XmlElement root = engine::XmlElement::Parse(xml);
    if (root.Name() != "root") root.Fail("the outermost element isn't 'root'");
    return root;
}

Shared<FieldData> LoadLevel(std::string_view xml) {
    const Shared<FieldData> level = Load<Match3Level::LevelData>(xml).levelData;
    if (!level) throw engine::FormatError("there is no Level");
    // Has to come before Check, which refuses a level where no weight is above 0. From "30,45"
    // this takes 30; the controller may change to 45 later.
    for (Match3Level::Fruits& fruit : level->fruits)
        if (const std::vector<int> weights = Match3Level::NumbersOf(fruit.chances); !weights.empty())
            fruit.probability = weights.front();
    Check(*level);
    return level;
}

void Check(FieldData& level) {
    size_t width = 0;
    // The longest row counts, not the first: rows of 7, 9 and 8 cells all become 9. The added
    // cells are holes, since a default cell neither exists nor has water.
    for (const Match3Level::LineData& line : level.lines) width = std::max(width, line.cells.size());
    // Refused before the rows are filled up and before LevelCheck sizes its table.
    if (width > LongestSide || level.height() > LongestSide) throw engine::FormatError("the board is too large");
    for (Match3Level::LineData& line : level.lines) line.cells.resize(width);
    LevelCheck(level).Run();
}

} // namespace Match3Engine::LevelLoaderXML
