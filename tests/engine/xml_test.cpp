/*
 * Checks how XML text becomes a tree of XmlElement and how Fill copies such a tree into records.
 * The records name their fields in Describe, where a Key gives the attribute, element or path to
 * read if it differs from the field's name. Both a text that can't be parsed and a value that
 * doesn't fit its field end in a FormatError that begins with the line.
 */
#include "engine/formats/xml.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Cell {
    bool exists = false;
    // Stays at -1 where the attribute is missing, so that it can be told from a fruit 0.
    int fruit = -1;
    static void Describe(ClassInfo<Cell>& c) {
        c.Field("exists", &Cell::exists).Key("slot");
        FIELDS(c, fruit);
    }
};
struct Goal {
    int sum = 0;
    std::optional<std::string> chance;
    std::vector<int> colors;
    static void Describe(ClassInfo<Goal>& c) {
        FIELDS(c, sum, chance);
        c.Field("colors", &Goal::colors).Key("color");
    }
};
struct Level {
    std::string id;
    // Each Row fills one inner vector, and its child elements become the cells without a key that
    // names them.
    std::vector<std::vector<Cell>> rows;
    std::vector<Goal> rewards;
    Shared<Goal> jam, nuts;
    static void Describe(ClassInfo<Level>& c) {
        FIELDS(c, id);
        c.Field("rows", &Level::rows).Key("Row");
        // A key may be a path: this one goes down into levelRewards and collects each reward
        // there, passing over other elements.
        c.Field("rewards", &Level::rewards).Key("levelRewards/reward");
        c.Field("jam", &Level::jam).Key("Jam");
        c.Field("nuts", &Level::nuts).Key("Nuts");
    }
};

} // namespace

TEST(Xml, FillsRecords) {
    // The unknown attribute, the comment, <other/> and <Strange> are there to be passed over
    // without an error.
    const XmlElement root = XmlElement::Parse(R"(<root id="7" unknown="1"><!-- first -->
        <Row><Clmn slot="True" fruit="2"/><Clmn/></Row><Row/>
        <levelRewards><reward sum="1"/><other/><reward chance="" sum="2"/></levelRewards>
        <Jam><color>3</color><color> 4 </color></Jam><Strange><Jam/></Strange></root>)");
    Level level;
    root.Fill(level);
    EXPECT_EQ(level.id, "7");
    // The empty <Row/> counts as a row without cells.
    ASSERT_EQ(level.rows.size(), 2u);
    EXPECT_TRUE(level.rows[0][0].exists && !level.rows[0][1].exists);
    EXPECT_EQ(level.rows[0][1].fruit, -1);
    ASSERT_EQ(level.rewards.size(), 2u);
    EXPECT_FALSE(level.rewards[0].chance); // missing is not empty
    EXPECT_EQ(level.rewards[1].chance, "");
    EXPECT_EQ(level.jam->colors, (std::vector<int>{3, 4}));
    EXPECT_FALSE(level.nuts);
}

TEST(Xml, FindsElementsAnywhere) {
    const XmlElement root = XmlElement::Parse("<a><b n='1'><b n='2'/></b><c>t<b n='3'/></c><b n='x' f='TRUE'/></a>");
    std::string order;
    for (const XmlElement& b : root.FindAll("b")) order += b.Get("n");
    // The order is that of the document, nested ones included: 2 lies inside 1, and 3 inside c.
    EXPECT_EQ(order, "123x");
    // The search begins below the element and doesn't count the element itself.
    EXPECT_TRUE(root.Child("c").FindAll("c").empty());
    EXPECT_EQ(root.Child("c").Text(), "t");
    const XmlElement last = root.Children("b").back();
    EXPECT_TRUE(last.Bool("f"));
    EXPECT_FALSE(last.Bool("missing"));
    EXPECT_EQ(last.Int("missing"), 0);
    // A missing number is 0, but one that is there and can't be read throws.
    EXPECT_THROW(last.Int("n"), FormatError);
    // A missing child is an element that counts as false and can still be asked, so a chain of
    // calls needs no check at each step.
    const XmlElement none = root.Child("none");
    EXPECT_FALSE(none || none.Has("x") || none.Child("y"));
    EXPECT_EQ(none.Get("x"), "");
}

TEST(Xml, SaysWhereItBroke) {
    const struct {
        std::string_view xml, error;
    } cases[] = {
        {"", "line 1: "},
        {"<root>\n<a>\n</root>", "line 3: "},
        {"<root>\n<Jam sum='many'/></root>", "line 2: sum can't be 'many'"},
        {"<root><Jam>\n\n<color>red</color></Jam></root>", "line 3: color can't be 'red'"},
    };
    for (const auto& c : cases) {
        try {
            Level level;
            // The first two cases fail in Parse, the others in Fill, so both calls belong inside
            // the try.
            XmlElement::Parse(c.xml).Fill(level);
            ADD_FAILURE() << c.xml;
        } catch (const FormatError& error) {
            EXPECT_TRUE(std::string_view(error.what()).starts_with(c.error)) << error.what();
        }
    }
}
