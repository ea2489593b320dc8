#include "devtools/authoring/level_rules.h"
#include "devtools/authoring/lua_converter.h"
#include "devtools/authoring/name_table.h"
#include "devtools/authoring/things_list.h"
#include "devtools/authoring/xml_text.h"

#include "engine/base/log.h"

#include <gtest/gtest.h>

TEST(XmlText, ChangesOneAttributeAndNothingElse) {
    const std::string text = "<!-- a > b -->\n<layout>\n  <House  name=\"well\" mood='x' position=\"1,2\"/>\n"
                             "  <Object name=\"yard\"><!-- here --><Tree position=\"3,4\" note=\"a>b\">\n</Tree></Object>\n</layout>";
    const struct {
        const char *path, *attribute, *value, *before, *after;
    } cases[] = {{"well", "position", "5,6", "\"1,2\"", "\"5,6\""},
                 {"yard/Tree", "position", "-1,0.5", "\"3,4\"", "\"-1,0.5\""},
                 {"yard/Tree", "active", "false", "note=\"a>b\"", "note=\"a>b\" active=\"false\""},
                 {"well", "scale", "2,2", "\"1,2\"/>", "\"1,2\" scale=\"2,2\"/>"},
                 {"yard", "name", "a \"b\" & c", "\"yard\"", "\"a &quot;b&quot; &amp; c\""}};
    for (const auto& [path, attribute, value, before, after] : cases) {
        XmlText layout(text, "name");
        EXPECT_TRUE(layout.Set(path, attribute, value)) << path;
        std::string expected = text;
        expected.replace(expected.find(before), std::string_view(before).size(), after);
        EXPECT_EQ(layout.Text(), expected);
    }
    XmlText layout(text, "name");
    EXPECT_FALSE(layout.Set("yard/well", "position", "0,0") || layout.Get("Tree", "position"));
    EXPECT_EQ(layout.Get("well", "active"), "");
    EXPECT_EQ(layout.NextTo("well"), "yard");
}

TEST(ThingsList, PutsAThingInFrontOfALayerOfItsDrawing) {
    ThingsList list("[things]\ncup 1 4,5 60 stands floor turn=3 before=bench flip #a1b2\ncup 2 4,5 60 stands floor #c3d4\n");
    EXPECT_EQ(list.Layer("cup", 1), "bench");
    EXPECT_EQ(list.Layer("cup", 2), "floor");
    EXPECT_TRUE(list.SetLayer("cup", 1, "floor") && list.SetLayer("cup", 2, "pots"));
    EXPECT_EQ(list.Text(),
              "[things]\ncup 1 4,5 60 stands floor turn=3 flip #a1b2\ncup 2 4,5 60 stands floor before=pots #c3d4\n");
}

TEST(PaintersLayout, IsReadLineByLine) {
    using namespace QZ::LuaConverter;
    const FileLuaData file = LuaScriptConverter::ConvertData(
        {"{ name='early', x=1 }", "tex_path = '005_Kitchen/Kitchen_1'", "{ name='Center', x=0, y=0 },",
         "{ name='Tea_Cup', order=7, x=540, y=-20.7, width=108, height=216, hotSpot={x=3, y=4} },", "-- nothing",
         "{ name='L_Tea_Cup', order=9, x=1, y=20.7 },", "{ name='BG_1' , order=1 }"});
    EXPECT_EQ(file.path, "005_Kitchen/Kitchen_1");
    ASSERT_EQ(file.hoList.size(), 3u);
    EXPECT_EQ(file.hoList[0].ToString(), "NAME:Tea_Cup ORD: 7 XY_1: (540, -20)WH_1: (108, 216)HOT SPOT: (3, 4)");
    EXPECT_EQ(file.hoList[1].position.y, 20);
    EXPECT_THROW(LuaScriptConverter::ConvertData({"tex_path = 'a/b'", "{ name='x', width=wide }"}), std::runtime_error);

    const HOSceneConfigParser parser({"005_Kitchen", {file, file, file}}, {});
    EXPECT_EQ(parser.GetItemNames(), (std::vector<std::string>{"Tea_Cup", "BG_1"}));
    EXPECT_EQ(parser.GetItemImages("teacup", 2).size(), 2u) << "what covers it belongs to it";
    EXPECT_EQ(parser.ConvertToWorldPosition({540, 270}, false), Vector3(5, -2.5f, 0));
    EXPECT_EQ(parser.ConvertToWorldPosition({108, 216}, true), Vector3(1, 2, 0));
}

TEST(NameTable, KnowsTheNumberOfAKeyAndTheNameOfAThing) {
    using QZ::Loc::HOConfigLocalizator;
    EXPECT_EQ(HOConfigLocalizator::GetLocalizeId("HiOb:ho_5:i_12"), 12);
    EXPECT_FALSE(HOConfigLocalizator::GetLocalizeId("Hidden_object.3_item_teapot"));
    EXPECT_EQ(HOConfigLocalizator::NameOf("tea_cup"), "Tea cup");
    EXPECT_EQ(HOConfigLocalizator(5, 12).FileName(), "HOLoc_12.csv");
}

TEST(LevelRules, ComeFromListsOfNumbersOrStayAsTheyAre) {
    using namespace QZ::HOEditor;
    const auto level = HOLevelConfigCreator::CreateAsset(1, 5, "Old kitchen");
    HOLevelConfigCreator::SetStarsCount(*level, 3);
    HOLevelConfigCreator::ChangeScores(*level, "10  20\r\n30 40");
    engine::ExpectedErrors errors;
    HOLevelConfigCreator::ChangeScores(*level, "1 2");
    HOLevelConfigCreator::ChangeWalkthroughBonus(*level, "5 x 7 8");
    EXPECT_EQ(level->config.starArray[2].rewardPoints, 30);
    EXPECT_EQ(level->config.starArray[0].rewardPoints, 10);
    EXPECT_EQ(level->config.attemptCoinReward, (std::vector{5, 0, 7, 8}));

    HOCollectionConfigSO finds;
    HOCollectionConfigCreator::SetChanceToGetItems(finds, "75%\nx%");
    HOCollectionConfigCreator::SetRatio(finds, "30\t4", "collection_125\tplain");
    HOCollectionConfigCreator::AddCharger(finds, ChargerId::Battery);
    EXPECT_EQ(finds.config.chanceToGetItems, (std::vector{75, 0}));
    EXPECT_TRUE(finds.config.HasItem(12, 5) && finds.config.HasItem(0, 0));
    EXPECT_EQ(finds.config.itemsDropRate[0].ratio, 30);
    EXPECT_EQ(finds.config.itemsDropRate.back().itemId, 1);
}
