#pragma once
#include "economy/currency/currency_types.h"
#include "match3/levels/match3_type.h"

#include <optional>

// What the files of match-3 say: one balance of all levels, and a file for each, cell by cell.
namespace Match3Level {

// What stands in one cell. Numbers of layers and levels are 0 where there is no such piece, colours -1.
struct CellData {
    static void Describe(ClassInfo<CellData>& c);
    bool HasSlot() const { return exists || water; }

    // ---- The cell itself
    bool exists = false, birth = false; // `birth`: new chips come in here
    int gravitySide = 0;                // a Side; 0 counts as the bottom
    bool borderLeft = false, borderRight = false, borderUp = false, borderDown = false;

    // ---- What lies under the chip
    int leaf = 0;
    bool isColletor = false;
    int rabbitHole = 0; // portal -n leads to portal n
    bool streamCel = false;
    int streamNum = 0, streamLenght = 0, streamSide = 0; // which belt, the place on it, its arrow
    int subId = -1, animalRoadId = 0;
    bool lizardBirth = false, lizardExtBirth = false;
    int lizardColor = 0, lizardStartColor = -1;

    // ---- The chip
    int fruit = -1; // a ChipType; left out: any colour
    bool star = false;
    int bombPower = 0;
    int fruitBox = -1, gardenBox = -1;
    int colorBoxColorId = -1; // makes a colour block of `block`
    int countFreeMoves = 0;
    int umbrella = 0, umbrellaColorId = -1;
    int cellphoneLevel = 0, cellphoneColorId = -1;
    int mud = 0, ladyBug = 0, alarmClock = -1;
    int animalId = 0;
    bool animalTarget = false;
    bool iceberg = false;
    int icebergMaxFreezeLevel = 4, icebergSpawnCount = 1;
    bool candle = false, toaster = false, coffeeTray = false;
    int boatColorId = -1, boatEnergy = 5, boatMoveSide = 1;
    bool moss = false;
    int mossSkinId = 1;
    bool turtle = false, moveRight = false;
    std::string turtleColorId; // "0,3,2"
    int popcornSpawnCount = 1;
    std::string cbColorId; // likewise
    int cBCapacity = 0;

    // ---- What covers the chip, or fills a cell without one
    int locks = 0, soil = 0, ice = 0, block = 0, yogurt = 0;
    bool snail = false, butterfly = false;
    int afterMovingDelay = 0, sleepMoves = 0, maxIceLevel = 4;
    int rock = 0, statue = 0;
    bool water = false, whole = false;
    int lifebuoy = -1, lifebuoyPower = 1;

    // ---- Written by some editors, without effect on the board
    bool photoFrag = false, easterEgg = false, bubbleBottle = false;
    int easterGrass = 0, artSkinId = 0, flowerBasket = 0, catFunc = 0, cornColor = -1, icebergBlockLevel = 3;
    int width = 0, height = 0, fruitsCount = 0;
};

struct LineData {
    static void Describe(ClassInfo<LineData>& c);
    std::vector<CellData> cells;
};

// A colour that falls.
struct Fruits {
    static void Describe(ClassInfo<Fruits>& c);
    int num = 0;
    std::string chances; // its weight, and after a comma an easier one
    int probability = 0; // the weight in use
};

struct Goal {
    static void Describe(ClassInfo<Goal>& c);
    int colorId = 0, count = 0;
    int chance = 0, maxOnField = 0; // of the pieces that the refill brings for it
    int goalPriority = 0;
};

struct GoalJam : Goal {
    static void Describe(ClassInfo<GoalJam>& c);
    int total = 0, artSkinId = 0;
};

struct LizardSettings {
    static void Describe(ClassInfo<LizardSettings>& c);
    int bornMovesCount = 0, rebornMovesCount = 0, squidLevelTarget = 0, maxOnField = 0, goalPriority = 0;
};

struct ButterflySettings {
    static void Describe(ClassInfo<ButterflySettings>& c);
    std::string spawnCount = "1"; // or from,to
    int maxOnFieldCount = 0, spawnStepDelay = 0, moveStepDelay = 0;
};

struct LifebuoySettings {
    static void Describe(ClassInfo<LifebuoySettings>& c);
    std::string spawnCount = "1";
    int maxOnFieldCount = 0;
};

// Older levels list their bottles instead of writing them into cells.
struct ColorBottleData {
    static void Describe(ClassInfo<ColorBottleData>& c);
    int xPos = 0, yPos = 0, capacity = 0, goalPriority = 0;
    std::vector<int> colorEnumeration;
};

// One level. Its rows count from the top, unlike the board's.
struct FieldData {
    static void Describe(ClassInfo<FieldData>& c);
    int width() const { return lines.empty() ? 0 : int(lines.front().cells.size()); }
    int height() const { return int(lines.size()); }
    const CellData& GetCell(int x, int y) const { return lines.at(size_t(y)).cells.at(size_t(x)); }
    template <class F> bool HasCell(F&& test) const {
        return std::ranges::any_of(lines, [&](const LineData& line) { return std::ranges::any_of(line.cells, test); });
    }

    std::string LevelId;
    int complexity = 0;
    std::vector<LineData> lines;
    std::vector<Fruits> fruits;
    std::optional<Goal> goal1, goal2, starGoal1, starGoal2, turtleGoal, snailGoal, umbrellaGoal, cellphoneGoal,
        fruitsBasketGoal, nuts, shovel;
    std::optional<GoalJam> jam;
    std::optional<LizardSettings> lizardSettings;
    std::optional<ButterflySettings> butterflySettings;
    std::optional<LifebuoySettings> lifebuoySettings;
    std::optional<std::vector<ColorBottleData>> colorBottles;
};

struct LevelData {
    static void Describe(ClassInfo<LevelData>& c);
    Shared<FieldData> levelData;
};

// "0,3,2" as numbers; none if anything else is in it.
std::vector<int> NumbersOf(std::string_view text);

// ---- The balance

struct LevelReward {
    static void Describe(ClassInfo<LevelReward>& c);
    CrossCurrency type = CrossCurrency::Unknown;
    int count = 0;
};

struct LevelBalance {
    static void Describe(ClassInfo<LevelBalance>& c);
    std::string levelId;
    int steps = 0, capacity = 0, coins = 0, time = 0; // `capacity`: the energy for a rainbow
    bool withoutReward = false;
    std::vector<LevelReward> levelRewards;
    int level_version = 0, levelDate = 0;
    int analyticCompl = 0; // losses in a row after which the easier weights hold
    int complexity = 0, complexityReward = 0;
    std::string abGroup; // the folder of its file
};

// A text that a file leaves out isn't the same as an empty one.
using OptionalText = std::optional<std::string>;

struct LevelBalanceGroup {
    static void Describe(ClassInfo<LevelBalanceGroup>& c);
    // Null when there is none.
    const LevelBalance* GetLevelBalanceByLevelId(std::string_view levelId) const;

    Match3Type type = Match3Type::Default;
    OptionalText promoType, abGroup;
    int typeId = 0;
    std::vector<LevelBalance> levels;
};

struct LevelsBalance {
    static void Describe(ClassInfo<LevelsBalance>& c);
    const LevelBalanceGroup* GetGroupByType(Match3Type type, const OptionalText& promoType,
                                            const OptionalText& abGroup = {}) const;
    const LevelBalance* GetLevelBalanceByLevelId(std::string_view levelId, Match3Type type,
                                                 const OptionalText& promoType, const OptionalText& abGroup = {}) const;

    std::vector<LevelBalanceGroup> groups;
};

// Which files stand for a level in which A/B group.
struct ABLevelVariant {
    static void Describe(ClassInfo<ABLevelVariant>& c);
    std::string filename;
};
struct ABLevel {
    static void Describe(ClassInfo<ABLevel>& c);
    std::string key;
    std::vector<ABLevelVariant> variants;
};
struct ABGroup {
    static void Describe(ClassInfo<ABGroup>& c);
    std::string groupId;
    std::vector<ABLevel> levels;
};
struct LevelSchemeGroup {
    static void Describe(ClassInfo<LevelSchemeGroup>& c);
    Match3Type type = Match3Type::Default;
    std::string key;
    std::vector<ABGroup> abGroups;
};
struct LevelsScheme {
    static void Describe(ClassInfo<LevelsScheme>& c);
    std::vector<LevelSchemeGroup> groups;
};

} // namespace Match3Level

namespace Match3Engine {
using Match3Level::CellData;
using Match3Level::FieldData;
} // namespace Match3Engine
