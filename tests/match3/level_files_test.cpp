/*
 * Feeds level files to the loader and looks at the data, the refusals and the dealt boards that
 * result. Refusal turns the loader's exception into text, so good and bad files can be compared as
 * strings. The balance has its own file format and is searched by level, type and promotion. The
 * last tests deal real boards, to see how fruits are filled in and how an ability reaches a chip.
 */
#include "match3/levels/chip_ability.h"
#include "match3/levels/level_loader_xml.h"
#include "support/board_test.h"

#include <gmock/gmock.h>

using namespace Match3Engine;

struct LevelFiles : BoardTest {
    // Only format errors become text; any other exception passes through and fails the test.
    static std::string Refusal(const std::string& xml) {
        try {
            LevelLoaderXML::LoadLevel(xml);
        } catch (const engine::FormatError& error) {
            return error.what();
        }
        return "accepted";
    }
};

TEST_F(LevelFiles, AreReadByTheirNamesAndKeepTheirDefaults) {
    // What isn't written here matters as much as what is: an unknown attribute is skipped, the
    // second row stops after one cell, and the boat has no energy of its own.
    const Shared<FieldData> level = LevelLoaderXML::LoadLevel(R"(<root><Level complexity="2">
        <Row><Clmn cell="true" rope="2" unknown="1"/><Clmn/><Clmn water="true"/></Row>
        <Row><Clmn cell="true" boatId="3"/></Row>
        <Fruits><fruit color="1" chance="40,60"/><fruit color="10"><probability>7</probability></fruit></Fruits>
        <Goal1 fruit="3" sum="20" gPriority="1"/><Jam goal="4" max_on_field="2" gPriority="5"/><UmbrellaGoal sum="6"/>
        <ColorBottleSettings><ColorBottle x="0" y="0" capacity="5">
            <colorEnumeration>1</colorEnumeration><colorEnumeration>4</colorEnumeration>
        </ColorBottle></ColorBottleSettings>
    </Level></root>)");
    EXPECT_EQ(level->GetCell(0, 0).locks, 2);
    // Coordinates are column, then row. This cell has only water and no cell="true", yet it gets a
    // slot.
    EXPECT_TRUE(level->GetCell(2, 0).HasSlot());
    EXPECT_FALSE(level->GetCell(2, 1).HasSlot()); // missing cells are holes
    EXPECT_EQ(level->GetCell(0, 1).boatEnergy, 5);
    // Of the pair "40,60" the first number is kept. The other fruit shows that a probability may
    // also stand in an element of its own.
    EXPECT_EQ(level->fruits.at(0).probability, 40);
    EXPECT_EQ(level->fruits.at(1).probability, 7);
    EXPECT_EQ(level->jam->maxOnField, 2);
    EXPECT_FALSE(level->goal2);
    EXPECT_EQ(level->colorBottles->at(0).colorEnumeration, (std::vector{1, 4}));
    // Goals are sorted by falling gPriority, not by their place in the file: Jam has 5, Lemon 1,
    // and Umbrella, which names none, comes last.
    EXPECT_EQ(FieldAssistant::GetTargetsIds(*level),
              (std::vector<int>{ChipType::Jam, ChipType::Lemon, ChipType::Umbrella}));
}

TEST_F(LevelFiles, ABadOneIsRefusedWithTheNameOfItsCell) {
    // Messages count rows and cells from 1, attributes from 0, so the bottle at x='4' y='0' is
    // reported in row 1, cell 5. In the gravity case the lower chip is sent up while the one above
    // it falls down, which closes a ring of two cells.
    const struct {
        const char *board, *settings, *refusal;
    } levels[] = {
        {"? ? / ? umb=2+umbC=7", "", "row 2, cell 2: an umbrella can't have the colour 7"},
        {"ColorBottle3+cBId=1,x", "", "row 1, cell 1: a bottle has no list of colours"},
        {"? Ice1+cell=false", "", "row 1, cell 2: Ice stands over a hole"},
        {"? . / Iceberg ?", "", "row 2, cell 1: Iceberg reaches over a hole"},
        {"? ? ? / Iceberg CoffeeTray ?", "", "row 2, cell 2: CoffeeTray reaches over another"},
        {"? ? / ?+gravitySide=1 ?", "", "row 1, cell 1: gravity runs in a ring"},
        {"gravitySide=9", "", "row 1, cell 1: gravitySide is no side"},
        {"Ice2000000000", "", "row 1, cell 1: nothing has"},
        {"ice=thick", "", "line 2: ice can't be 'thick'"},
        {". .", "", "there are no cells"},
        {"?", "<Fruits><fruit color='9' chance='1'/></Fruits>", "fruit 9 is no colour"},
        {"?", "<Fruits><fruit color='1' chance='none'/></Fruits>", "no fruit falls"},
        {"?", "<ButterflySettings spawnCount='many'/>", "spawnCount"},
        {"?", "<ColorBottleSettings><ColorBottle x='4' y='0'/></ColorBottleSettings>",
         "row 1, cell 5: a bottle stands over"},
    };
    for (const auto& level : levels)
        EXPECT_THAT(Refusal(BoardText::LevelXml(level.board, level.settings)), testing::HasSubstr(level.refusal));
    // Broken XML and a root without a level need no particular wording, only a refusal.
    EXPECT_NE(Refusal("<root><Level>"), "accepted");
    EXPECT_NE(Refusal("<root/>"), "accepted");
}

TEST_F(LevelFiles, TheBalanceTellsAnEmptyPromotionFromNone) {
    // Three groups hold the same level and differ in their steps, which tell them apart: 1 has no
    // promoType, 2 has an empty one but also an ab mark, 3 has an empty one alone.
    const auto balance = LevelLoaderXML::Load<Match3Level::LevelsBalance>(R"(<root><LevelGroupData>
        <LevelGroup type="Default"><LevelData><level file="st001" steps="1"/></LevelData></LevelGroup>
        <LevelGroup type="Default" promoType="" ab="b"><LevelData><level file="st001" steps="2"/></LevelData></LevelGroup>
        <LevelGroup type="Default" promoType=""><LevelData><level file="st001" steps="3">
            <levelRewards><reward type="Keys" value="2"/></levelRewards><abGroup>x</abGroup>
        </level></LevelData></LevelGroup>
    </LevelGroupData></root>)");
    // An empty promotion is a value to be matched, so the group without the attribute isn't taken,
    // nor is the one marked for ab.
    const Match3Level::LevelBalance* level = balance.GetLevelBalanceByLevelId("st001", Match3Type::Default, "");
    ASSERT_TRUE(level);
    EXPECT_EQ(level->steps, 3);
    EXPECT_EQ(level->levelRewards.at(0).type, CrossCurrency::Keys);
    EXPECT_EQ(level->abGroup, "x");
    EXPECT_FALSE(balance.GetLevelBalanceByLevelId("st001", Match3Type::Event, ""));
}

TEST_F(LevelFiles, NoFruitIsDealtBesideItsLike) {
    // Fruits are drawn at random, so one lucky deal would prove little.
    for (int round = 0; round < 5; ++round) {
        Deal("? ? ? ? ? / ? c ? 1 ? / ? ? ? ? ? / ? . ? l ?");
        for (const Ref<Slot>& slot : Board()->allSlots) {
            const int id = slot->GetChip()->id;
            // The chip on the board and the number in the field data must agree, or later searches
            // would work on different boards.
            EXPECT_EQ(Board()->field.GetChip(slot->x, slot->y), id);
            EXPECT_FALSE(FieldAssistant::IsAnyNearSlot(*slot, [id](Slot& near) { return near.GetChip()->id == id; }));
        }
    }
}

using ChipAbilities = BoardTest;

TEST_F(ChipAbilities, AButterflyIsPutOnItsChip) {
    Deal("c a c / a c a");
    const auto chip = At("a1").GetChip();
    // The ability is set by hand on a chip already on the board, then found on that same chip by
    // its name.
    Match3Level::Butterfly().SetAbility(*chip, *Match3Engine::Board());
    EXPECT_TRUE(chip->GetAbility(Match3Engine::Constants::BUTTERFLY_ABILITY));
}
