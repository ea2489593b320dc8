/*
 * Ties the structs of levels, balance and level scheme to the names used in their data, and looks
 * up balance entries once they are read. Each Describe registers the fields of one struct: those
 * in FIELDS go by the member's own name, the others get theirs from Key. The structs nest, from
 * LevelData through FieldData and its rows to the cells, and from LevelsBalance through its groups
 * to the levels and rewards. The lookups walk the balance the same way and give pointers into its
 * lists, so those must outlive the pointers and stay unchanged meanwhile.
 */
#include "match3/levels/level_data.h"

#include "engine/text/number.h"
#include "engine/text/pieces.h"

namespace Match3Level {

void CellData::Describe(ClassInfo<CellData>& c) {
    // The member names here are the keys themselves, odd spellings such as `streamCel` included:
    // renaming a member would also change what is read.
    FIELDS(c, birth, gravitySide, leaf, rabbitHole, streamCel, streamNum, streamSide, subId, animalRoadId, lizardBirth,
           lizardExtBirth, fruit, star, bombPower, fruitBox, gardenBox, cellphoneLevel, mud, ladyBug, alarmClock,
           animalId, animalTarget, iceberg, icebergMaxFreezeLevel, icebergSpawnCount, candle, toaster, coffeeTray,
           boatEnergy, boatMoveSide, moss, mossSkinId, turtle, moveRight, popcornSpawnCount, cBCapacity);
    FIELDS(c, soil, ice, block, yogurt, snail, butterfly, afterMovingDelay, sleepMoves, maxIceLevel, rock, statue,
           water, whole, lifebuoy, lifebuoyPower, easterEgg, easterGrass, artSkinId, flowerBasket, catFunc,
           icebergBlockLevel, width, height, fruitsCount);
    // From here on the key differs from the member. Only the text in Key has to match the data, so
    // `isColletor` reads "collector" and `streamLenght` reads "streamLen".
    c.Field("exists", &CellData::exists).Key("cell");
    c.Field("borderLeft", &CellData::borderLeft).Key("borderL");
    c.Field("borderRight", &CellData::borderRight).Key("borderR");
    c.Field("borderUp", &CellData::borderUp).Key("borderU");
    c.Field("borderDown", &CellData::borderDown).Key("borderD");
    c.Field("isColletor", &CellData::isColletor).Key("collector");
    c.Field("streamLenght", &CellData::streamLenght).Key("streamLen");
    c.Field("lizardColor", &CellData::lizardColor).Key("lizardCol");
    c.Field("lizardStartColor", &CellData::lizardStartColor).Key("lizardStartCol");
    c.Field("colorBoxColorId", &CellData::colorBoxColorId).Key("blockCol");
    c.Field("countFreeMoves", &CellData::countFreeMoves).Key("addMove");
    c.Field("umbrella", &CellData::umbrella).Key("umb");
    c.Field("umbrellaColorId", &CellData::umbrellaColorId).Key("umbC");
    c.Field("cellphoneColorId", &CellData::cellphoneColorId).Key("cellphoneColor");
    c.Field("boatColorId", &CellData::boatColorId).Key("boatId");
    c.Field("turtleColorId", &CellData::turtleColorId).Key("colors");
    // Kept as text; CollectLevelLogic splits it with NumbersOf, so "1,4" names the colours 1 and
    // 4.
    c.Field("cbColorId", &CellData::cbColorId).Key("cBId");
    c.Field("locks", &CellData::locks).Key("rope");
    c.Field("photoFrag", &CellData::photoFrag).Key("photo_frag");
    c.Field("bubbleBottle", &CellData::bubbleBottle).Key("BubbleBottle");
    c.Field("cornColor", &CellData::cornColor).Key("cornCol");
}

// A line is one row of the board, and its cells are the columns in it.
void LineData::Describe(ClassInfo<LineData>& c) { c.Field("cells", &LineData::cells).Key("Clmn"); }

void Fruits::Describe(ClassInfo<Fruits>& c) {
    c.Field("num", &Fruits::num).Key("color");
    c.Field("chances", &Fruits::chances).Key("chance");
    FIELDS(c, probability);
}

void Goal::Describe(ClassInfo<Goal>& c) {
    c.Field("colorId", &Goal::colorId).Key("fruit");
    c.Field("count", &Goal::count).Key("sum");
    c.Field("maxOnField", &Goal::maxOnField).Key("max_on_field");
    c.Field("goalPriority", &Goal::goalPriority).Key("gPriority");
    FIELDS(c, chance);
}

void GoalJam::Describe(ClassInfo<GoalJam>& c) {
    // The base brings in the keys of Goal, so a jam goal has both "sum" for `count` and "goal" for
    // `total`.
    c.Base<Goal>();
    c.Field("total", &GoalJam::total).Key("goal");
    FIELDS(c, artSkinId);
}

void LizardSettings::Describe(ClassInfo<LizardSettings>& c) {
    c.Field("bornMovesCount", &LizardSettings::bornMovesCount).Key("birth_delay");
    c.Field("rebornMovesCount", &LizardSettings::rebornMovesCount).Key("rebirth_delay");
    c.Field("squidLevelTarget", &LizardSettings::squidLevelTarget).Key("goal");
    c.Field("maxOnField", &LizardSettings::maxOnField).Key("max_on_field");
    c.Field("goalPriority", &LizardSettings::goalPriority).Key("gPriority");
}

void ButterflySettings::Describe(ClassInfo<ButterflySettings>& c) {
    // The limit on the field goes by its member name here, unlike the "max_on_field" of Goal and
    // LizardSettings.
    FIELDS(c, spawnCount, maxOnFieldCount, spawnStepDelay, moveStepDelay);
}

void LifebuoySettings::Describe(ClassInfo<LifebuoySettings>& c) { FIELDS(c, spawnCount, maxOnFieldCount); }

void ColorBottleData::Describe(ClassInfo<ColorBottleData>& c) {
    c.Field("xPos", &ColorBottleData::xPos).Key("x");
    c.Field("yPos", &ColorBottleData::yPos).Key("y");
    c.Field("goalPriority", &ColorBottleData::goalPriority).Key("gPriority");
    // The colours are already a list of numbers here, unlike the text in a cell's `cbColorId`.
    FIELDS(c, capacity, colorEnumeration);
}

void FieldData::Describe(ClassInfo<FieldData>& c) {
    FIELDS(c, LevelId, complexity);
    c.Field("lines", &FieldData::lines).Key("Row");
    // A slash in a key leads through an enclosing element to the repeated one in it: each "fruit"
    // within "Fruits" becomes an entry of `fruits`.
    c.Field("fruits", &FieldData::fruits).Key("Fruits/fruit");
    c.Field("goal1", &FieldData::goal1).Key("Goal1");
    c.Field("goal2", &FieldData::goal2).Key("Goal2");
    c.Field("starGoal1", &FieldData::starGoal1).Key("StarGoal1");
    c.Field("starGoal2", &FieldData::starGoal2).Key("StarGoal2");
    c.Field("turtleGoal", &FieldData::turtleGoal).Key("TurtleGoal");
    c.Field("snailGoal", &FieldData::snailGoal).Key("SnailGoal");
    c.Field("umbrellaGoal", &FieldData::umbrellaGoal).Key("UmbrellaGoal");
    c.Field("cellphoneGoal", &FieldData::cellphoneGoal).Key("CellphoneGoal");
    c.Field("fruitsBasketGoal", &FieldData::fruitsBasketGoal).Key("FruitsBasketGoal");
    c.Field("nuts", &FieldData::nuts).Key("Nuts");
    c.Field("shovel", &FieldData::shovel).Key("Shovel");
    c.Field("jam", &FieldData::jam).Key("Jam");
    c.Field("lizardSettings", &FieldData::lizardSettings).Key("LizardSettings");
    c.Field("butterflySettings", &FieldData::butterflySettings).Key("ButterflySettings");
    c.Field("lifebuoySettings", &FieldData::lifebuoySettings).Key("LifebuoySettings");
    // May be absent altogether, so a reader has to test it before going through the bottles.
    c.Field("colorBottles", &FieldData::colorBottles).Key("ColorBottleSettings/ColorBottle");
}

void LevelData::Describe(ClassInfo<LevelData>& c) { c.Field("levelData", &LevelData::levelData).Key("Level"); }

// Splits text at its commas: "3,5" gives 3 and 5. One piece that isn't a number voids the lot, so
// "3,x" gives an empty list, which a caller can't tell from the result for empty text.
std::vector<int> NumbersOf(std::string_view text) {
    std::vector<int> numbers;
    // Each number is parsed straight into a new last entry. The loop ends because TakeUntil
    // shortens `text` with every piece it takes.
    while (!text.empty())
        if (!engine::ParseNumber(engine::TakeUntil(text, ','), numbers.emplace_back())) return {};
    return numbers;
}

// ---- The balance

void LevelReward::Describe(ClassInfo<LevelReward>& c) {
    FIELDS(c, type);
    c.Field("count", &LevelReward::count).Key("value");
}

void LevelBalance::Describe(ClassInfo<LevelBalance>& c) {
    c.Field("levelId", &LevelBalance::levelId).Key("file");
    c.Field("levelRewards", &LevelBalance::levelRewards).Key("levelRewards/reward");
    FIELDS(c, steps, capacity, coins, time, withoutReward, level_version, levelDate, analyticCompl, complexity,
           complexityReward, abGroup);
}

void LevelBalanceGroup::Describe(ClassInfo<LevelBalanceGroup>& c) {
    FIELDS(c, type, promoType, typeId);
    // A group reads this from "ab", while a single level reads its own `abGroup` under the full
    // name.
    c.Field("abGroup", &LevelBalanceGroup::abGroup).Key("ab");
    c.Field("levels", &LevelBalanceGroup::levels).Key("LevelData/level");
}

// The first level with that id wins; null when there is none.
const LevelBalance* LevelBalanceGroup::GetLevelBalanceByLevelId(std::string_view levelId) const {
    const auto found = std::ranges::find(levels, levelId, &LevelBalance::levelId);
    return found == levels.end() ? nullptr : &*found;
}

void LevelsBalance::Describe(ClassInfo<LevelsBalance>& c) {
    c.Field("groups", &LevelsBalance::groups).Key("LevelGroupData/LevelGroup");
}

// All three must be equal, with no fallback: asked for group "B" where only "A" exists, it gives
// null rather than the levels of "A".
const LevelBalanceGroup* LevelsBalance::GetGroupByType(Match3Type type, const OptionalText& promoType,
                                                       const OptionalText& abGroup) const {
    for (const LevelBalanceGroup& group : groups)
        if (group.type == type && group.promoType == promoType && group.abGroup == abGroup) return &group;
    return nullptr;
}

// Null stands for a missing group as well as for a level missing from its group.
const LevelBalance* LevelsBalance::GetLevelBalanceByLevelId(std::string_view levelId, Match3Type type,
                                                            const OptionalText& promoType,
                                                            const OptionalText& abGroup) const {
    const LevelBalanceGroup* group = GetGroupByType(type, promoType, abGroup);
    return group ? group->GetLevelBalanceByLevelId(levelId) : nullptr;
}

void ABLevelVariant::Describe(ClassInfo<ABLevelVariant>& c) { FIELDS(c, filename); }

void ABLevel::Describe(ClassInfo<ABLevel>& c) {
    FIELDS(c, key);
    c.Field("variants", &ABLevel::variants).Key("Variants/Variant");
}

void ABGroup::Describe(ClassInfo<ABGroup>& c) {
    c.Field("groupId", &ABGroup::groupId).Key("name");
    c.Field("levels", &ABGroup::levels).Key("Levels/Level");
}

// The scheme nests in steps: a level group holds ABGroups, these hold levels, and each level holds
// its variants with their file names.
void LevelSchemeGroup::Describe(ClassInfo<LevelSchemeGroup>& c) {
    FIELDS(c, type, key);
    c.Field("abGroups", &LevelSchemeGroup::abGroups).Key("ABGroups/ABGroup");
}

void LevelsScheme::Describe(ClassInfo<LevelsScheme>& c) {
    c.Field("groups", &LevelsScheme::groups).Key("LevelGroups/LevelGroup");
}

} // namespace Match3Level
