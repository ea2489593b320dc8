/*
 * Checks the tools with which content is written: editors of XML and of lists of things,
 * converters from a painter's layout to level data, and the bench that writes a changed scene
 * back. The first tests work on text in memory. Those on MakersGame write into a project folder of
 * their own, and where the game's loaders are to read the result, the bundle is opened anew first.
 * Most expected texts are the old text with one piece replaced, so a lost space, comment or quote
 * shows as a failure.
 */
#include "devtools/authoring/ho_config_creator.h"
#include "devtools/authoring/level_rules.h"
#include "devtools/authoring/lua_converter.h"
#include "devtools/authoring/name_table.h"
#include "devtools/authoring/on_bench.h"
#include "devtools/authoring/project.h"
#include "devtools/authoring/stretches.h"
#include "devtools/authoring/things_list.h"
#include "devtools/authoring/workshop.h"
#include "devtools/authoring/xml_text.h"

#include "devtools/scene_tools.h"
#include "engine/base/log.h"
#include "engine/draw/renderer.h"
#include "engine/physics/collider.h"
#include "engine/text/format.h"
#include "hidden_object/classic/rules.h"
#include "support/game_test.h"

TEST(XmlText, ChangesOneAttributeAndNothingElse) {
    // The comment and the note both hold a ">" that doesn't end a tag. Double spaces, single
    // quotes and a closing tag on its own line are there because they must survive a change.
    const std::string text =
        "<!-- a > b -->\n<layout>\n  <House  name=\"well\" mood='x' position=\"1,2\"/>\n"
        "  <Object name=\"yard\"><!-- here --><Tree position=\"3,4\" note=\"a>b\">\n</Tree></Object>\n</layout>";
    const struct {
        const char *path, *attribute, *value, *before, *after;
    } cases[] = {{"well", "position", "5,6", "\"1,2\"", "\"5,6\""},
                 {"yard/Tree", "position", "-1,0.5", "\"3,4\"", "\"-1,0.5\""},
                 {"yard/Tree", "active", "false", "note=\"a>b\"", "note=\"a>b\" active=\"false\""},
                 {"well", "scale", "2,2", "\"1,2\"/>", "\"1,2\" scale=\"2,2\"/>"},
                 {"yard", "name", "a \"b\" & c", "\"yard\"", "\"a &quot;b&quot; &amp; c\""}};
    for (const auto& [path, attribute, value, before, after] : cases) {
        // Each case starts from the unchanged text, and the expected text differs from it in one
        // place. An attribute that is missing goes behind the last one of its tag.
        XmlText layout(text, "name");
        EXPECT_TRUE(layout.Set(path, attribute, value)) << path;
        std::string expected = text;
        expected.replace(expected.find(before), std::string_view(before).size(), after);
        EXPECT_EQ(layout.Text(), expected);
    }
    XmlText layout(text, "name");
    // A path has to name each step from the top: the well is beside the yard, not in it, and the
    // Tree can't be reached without its yard.
    EXPECT_FALSE(layout.Set("yard/well", "position", "0,0") || layout.Get("Tree", "position"));
    // An element without the attribute gives an empty text, unlike an element that isn't there,
    // which gives nothing.
    EXPECT_EQ(layout.Get("well", "active"), "");
    EXPECT_EQ(layout.NextTo("well"), "yard");
}

TEST(ThingsList, PutsAThingInFrontOfALayerOfItsDrawing) {
    ThingsList list(
        "[things]\ncup 1 4,5 60 stands floor turn=3 before=bench flip #a1b2\ncup 2 4,5 60 stands floor #c3d4\n");
    // What "before=" names goes ahead of the layer a thing stands on; without it, that layer is
    // the answer.
    EXPECT_EQ(list.Layer("cup", 1), "bench");
    EXPECT_EQ(list.Layer("cup", 2), "floor");
    // Choosing the layer the cup stands on anyway takes "before=" out again. Another layer is
    // written in front of the closing "#" part.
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
    // Three of the lines count: what comes before tex_path, the one named Center and the line
    // without a table are left out.
    ASSERT_EQ(file.hoList.size(), 3u);
    EXPECT_EQ(file.hoList[0].ToString(), "NAME:Tea_Cup ORD: 7 XY_1: (540, -20)WH_1: (108, 216)HOT SPOT: (3, 4)");
    // Fractions are cut off towards zero, not rounded: 20.7 becomes 20, as -20.7 became -20 above.
    EXPECT_EQ(file.hoList[1].position.y, 20);
    EXPECT_THROW(LuaScriptConverter::ConvertData({"tex_path = 'a/b'", "{ name='x', width=wide }"}), std::runtime_error);

    const HOSceneConfigParser parser({"005_Kitchen", {file, file, file}}, {});
    // The same layout is given three times, yet each name is listed once, and L_Tea_Cup isn't an
    // item of its own.
    EXPECT_EQ(parser.GetItemNames(), (std::vector<std::string>{"Tea_Cup", "BG_1"}));
    EXPECT_EQ(parser.GetItemImages("teacup", 2).size(), 2u) << "what covers it belongs to it";
    // 108 pixels make one unit: 540 / 108 = 5 and 270 / 108 = 2.5. The flag decides whether y
    // keeps its sign or is turned round.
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
    // Any run of spaces or line breaks separates two numbers, and the fourth number is left over,
    // as there are three stars.
    HOLevelConfigCreator::ChangeScores(*level, "10  20\r\n30 40");
    engine::ExpectedErrors errors;
    // Two numbers are too few for three stars, so none is taken over: the first star keeps its 10.
    HOLevelConfigCreator::ChangeScores(*level, "1 2");
    // A word that is no number becomes 0 in its place, so that 7 and 8 stay third and fourth.
    HOLevelConfigCreator::ChangeWalkthroughBonus(*level, "5 x 7 8");
    EXPECT_EQ(level->config.starArray[2].rewardPoints, 30);
    EXPECT_EQ(level->config.starArray[0].rewardPoints, 10);
    EXPECT_EQ(level->config.attemptCoinReward, (std::vector{5, 0, 7, 8}));

    HOCollectionConfigSO finds;
    HOCollectionConfigCreator::SetChanceToGetItems(finds, "75%\nx%");
    // Ratios and names are paired by their place in the two lists. The digits 125 are split into
    // 12 and 5, and a name without digits gives 0 and 0.
    HOCollectionConfigCreator::SetRatio(finds, "30\t4", "collection_125\tplain");
    HOCollectionConfigCreator::AddCharger(finds, ChargerId::Battery);
    EXPECT_EQ(finds.config.chanceToGetItems, (std::vector{75, 0}));
    EXPECT_TRUE(finds.config.HasItem(12, 5) && finds.config.HasItem(0, 0));
    EXPECT_EQ(finds.config.itemsDropRate[0].ratio, 30);
    // The charger was added last and therefore stands behind the two items from the lists.
    EXPECT_EQ(finds.config.itemsDropRate.back().itemId, 1);
}

namespace {

// A project of its own.
struct MakersGame : GameTest {
    const std::string project = folder + "/content";
    MakersGame() {
        AddWorkshop();
        Project::SetContent(project);
        Project::assets = folder + "/painter";
    }
    // The project's folders are kept outside the fixture, so they are reset here; otherwise the
    // next test would still point at this one's folder.
    ~MakersGame() override {
        Project::SetContent({});
        Project::assets.clear();
    }
    // The game finds what lies there now.
    void Open(const std::string& bundle) const {
        engine::AssetStore::Close(bundle, engine::AssetStore::Taken::Goes);
        engine::AssetStore::Open(bundle, project + "/" + bundle);
    }
    // Writes level 9 with these things in this order, has its table of names made and returns the
    // table's text, or "none" if the tool made no table. A second call in the same test meets the
    // table left by the first.
    std::string NamesOf(const std::vector<std::string>& things) const {
        std::string list;
        for (const std::string& thing : things)
            list += (list.empty() ? "" : ",") + engine::Format(R"({{"hoName": "{0}", "hoObjectId": "{0}"}})", thing);
        Project::Write("ho_configs/ho_9_words_config.json",
                       R"({"class": "HOSceneConfigNoSprite", "levelId": 9, "hoObjects": [)" + list + "]}");
        Open("ho_configs");
        const QZ::Loc::HOConfigLocalizator table(1, 9);
        return table.CreateLocalizationFile("Old cellar") ? engine::Files::Read(table.FilePath()).value_or("") : "none";
    }
};

} // namespace

TEST_F(MakersGame, ATableOfNamesKeepsItsKeysWhenTheRoomGrows) {
    const std::string first = "HiOb:ho_9:name~Old cellar\nHiOb:ho_9:i_0~Tea cup~0~tea_cup\nHiOb:ho_9:i_1~Web~1~web\n";
    EXPECT_EQ(NamesOf({"tea_cup", "web"}), first);
    // The mouse comes first in the room but gets the next free number, 2. The web and the cup keep
    // 1 and 0 although their order has changed.
    EXPECT_EQ(NamesOf({"mouse", "web", "tea_cup"}), first + "HiOb:ho_9:i_2~Mouse~2~mouse\n");
}

TEST_F(MakersGame, AFingerDrawsWhereThingsMayBe) {
    const std::string file = "ho_9_cellar/room/spots.txt";
    Project::Write(file, "[spots]\n20-1900,125-690 60 clings\n\n[things]\n");
    const auto room = Read<engine::SpriteRenderer>(R"(<SpriteRenderer><Object name="places"/>
        <SpriteRenderer name="place"><SpriteRenderer name="edge"/></SpriteRenderer></SpriteRenderer>)");
    Stretches lines("ho_9_cellar", room->Object().Find("places"), room->Object().Find("place"));
    const auto draw = [&](Vector2 from, Vector2 to) {
        // Turns a point of the drawing, where y grows downwards, into one of the scene: (500, 300)
        // becomes (-460 * 0.02, -110 * -0.02) = (-9.2, 2.2).
        const auto inScene = [](Vector2 drawing) { return (drawing - Vector2{960, 410}) * Vector2{0.02f, -0.02f}; };
        // A finger that hasn't moved is a tap, which takes another way through the tool than
        // Begin, Drag and End.
        if (from == to) {
            lines.Tap(inScene(from));
            return true;
        }
        lines.Begin(inScene(from));
        lines.Drag(inScene(to));
        return lines.End(inScene(to));
    };
    EXPECT_TRUE(draw({500, 300}, {-20, 310})) << "a shelf, and no hand is steady";
    EXPECT_TRUE(draw({600, 500}, {800, 430})) << "one with little room above it";
    EXPECT_TRUE(draw({1000, 100}, {1005, 190})) << "a hook";
    EXPECT_FALSE(draw({200, 740}, {900, 740}) || draw({200, -30}, {900, -30})) << "under the HUD, and outside";
    const std::string rest = "20-1900,125-690 60 clings\n\n[things]\n";
    // The newest line stands first. The shelf keeps the height where it began, 300, and its end at
    // -20 is cut to 0. For the second, the way up from 500 to 430 gives the room of 70, and the
    // hook's 90 is the way down from 100 to 190.
    EXPECT_EQ(Project::Read(file), "[spots]\n1000,100 90 hangs\n600-800,500 70 stands\n0-500,300\n" + rest);
    draw({300, 300}, {280, 350}); // the shelf is moved, as far as the room goes
    // Two pixels beside the line at 500 are near enough: the tap removes the stretch from 600 to
    // 800.
    draw({700, 502}, {700, 502});
    EXPECT_EQ(Project::Read(file), "[spots]\n1000,100 90 hangs\n0-500,350\n" + rest);
}

TEST_F(MakersGame, ALevelOfTheOlderGameIsPlayedByItsOwnRules) {
    // The tools change a copy of the real rules, which leaves the one in the source folder as it
    // is.
    Project::Write("oldergame/Rules.json", *engine::Files::Read(SOURCE_DIR "/content/oldergame/Rules.json"));
    const auto maker = Read<QZ::HOEditor::HOConfigCreator>(
        R"(<HOConfigCreator levelId="8" hoName="Boathouse" starCount="2" scores="10 20" taskItems="5 6" energyCost="7"
            winCoinsBonus="" chanceString="" hasCharger="false"/>)");
    maker->CreateLevelConfig();
    Open("oldergame");
    // The rules are loaded after the bundle has been reopened, so what is checked below comes from
    // the written file.
    ClassicRules::LoadAll();
    const HOLevelConfig* level = HOLevelConfig::Load(8);
    ASSERT_TRUE(level && level->starArray.size() == 2);
    // The second number of each list belongs to the second star, while the single energy cost
    // holds for it as well.
    EXPECT_EQ(level->starArray[1].rewardPoints, 20);
    EXPECT_EQ(level->starArray[1].taskItems, 6);
    EXPECT_EQ(level->starArray[1].energyCost, 7);
    EXPECT_EQ(level->levelName, "8_Boathouse") << "by which its bundle is found";
    EXPECT_GT(level->attemptTime, 60) << "what nobody typed is as in the last level";
    EXPECT_EQ(HOLevelConfig::Load(7)->starArray.size(), 3u);
    const auto editor = Read<QZ::HO::HOLevelConfigEditor>("<HOLevelConfigEditor/>");
    editor->_levelConfig = engine::AssetStore::Get<HOLevelConfigSO>("oldergame", "levels/8");
    editor->scores = "30\t40";
    editor->ChangeScores();
    // Opening and loading once more shows that the new score has reached the file and not just the
    // asset the editor holds.
    Open("oldergame");
    ClassicRules::LoadAll();
    EXPECT_EQ(HOLevelConfig::Load(8)->starArray[1].rewardPoints, 40);

    maker->CreateCollectionConfig(); // nothing at all is to be found there
    engine::AssetStore::Open("finds", project + "/builtin/GameConfiguration/HOCollections");
    const auto finds = engine::AssetStore::Get<HOCollectionConfigSO>("finds", "8_HOCollection");
    EXPECT_TRUE(finds && finds->config.itemsDropRate.empty());
}

// One change after another to a scene, as the bench makes them, and what its file says then.
TEST_F(MakersGame, WhateverIsSeenOnTheBenchIsInTheFile) {
    const std::string first = R"(<layout>
    <!-- Keep this. -->
    <Object name="yard" position="1,2">
        <SpriteRenderer name="oak" sortingOrder="3" with="BoxCollider2D" BoxCollider2D.size="1,2"/>
        <SpriteRenderer name="fir"   color="#ff0000">
            <Object name="nest"/>
        </SpriteRenderer>
    </Object>
</layout>
)";
    Project::Write("yard/Yard.xml", first);
    // The scene is made from the same text as the file, so both start out equal.
    world.makeScene = [&](const std::string& name) { return engine::ReadLayout(first, name); };
    world.LoadScene("Yard", false);
    Frame(2);
    SceneOnBench bench("yard/Yard");
    const Ref<SceneObject> yard = world.Find("yard");
    ASSERT_TRUE(yard);
    // Remember has to come before the deed, as it keeps what Write compares with afterwards. The
    // result is the whole file, or the complaint if Write has one, so one comparison covers both.
    const auto change = [&](const std::function<void()>& deed) {
        bench.Remember(*yard, true);
        deed();
        const std::string word = bench.Write(*yard);
        return word.empty() ? Project::Read("yard/Yard.xml").value_or("") : word;
    };
    std::string text = first;
    // Keeps the expected text up to date from one change to the next. It replaces the first place
    // it finds, and a text that isn't there makes replace throw. It never looks at the file, so it
    // doesn't matter which argument of EXPECT_EQ is worked out first.
    const auto swap = [&](const std::string& old, const std::string& now) {
        text.replace(text.find(old), old.size(), now);
        return text;
    };
    const auto oak = yard->Find("oak"), fir = yard->Find("fir");
    EXPECT_EQ(change([&] {
                  oak->Get<engine::BoxCollider2D>()->SetSize({3, 4});
              }),
              swap("size=\"1,2\"", "size=\"3,4\""));
    EXPECT_EQ(change([&] { fir->Get<engine::SpriteRenderer>()->SetSortingOrder(5); }),
              swap("color=\"#ff0000\"", "color=\"#ff0000\" sortingOrder=\"5\""));
    // With the collider goes its entry in "with" and also the attribute that carried its size.
    EXPECT_EQ(change([&] { oak->Get<engine::BoxCollider2D>()->Destroy(); }),
              swap(" with=\"BoxCollider2D\" BoxCollider2D.size=\"3,4\"", ""));
    EXPECT_EQ(change([&] {
                  yard->Add<ZStep>(); // a tool isn't written
                  // A clone becomes the last child, so its element is expected behind the closing
                  // tag of the fir. The "&" in its name has to be escaped in the file.
                  const Ref<SceneObject> elm = Clone(*oak, yard.Get());
                  elm->SetName("elm & co");
                  elm->SetLocalPosition({2.5f, 0});
              }),
              swap("</SpriteRenderer>\n",
                   "</SpriteRenderer>\n        <SpriteRenderer name=\"elm &amp; co\" position=\"2.5,0\" "
                   "sortingOrder=\"3\"/>\n"));
    const std::string oaks = "<SpriteRenderer name=\"oak\" sortingOrder=\"3\"/>",
                      elms = "<SpriteRenderer name=\"elm &amp; co\" position=\"2.5,0\" sortingOrder=\"3\"/>";
    // The "?" holds the oak's place while the two lines change over. Without it there would be two
    // equal lines for a moment, and the search would take the first, whichever was meant.
    swap(oaks, "?");
    swap(elms, oaks);
    swap("?", elms);
    EXPECT_EQ(change([&] {
                  oak->SetLastSibling();
                  yard->Find("elm & co")->SetFirstSibling();
              }),
              text);
    // The bench still finds the renamed element, which has its old name in the file. The comma
    // runs both replacements and compares with the result of the second.
    EXPECT_EQ(change([&] {
                  fir->Find("nest")->DestroyNow();
                  fir->SetName("pine");
              }),
              (swap("            <Object name=\"nest\"/>\n", ""), swap("\"fir\"", "\"pine\"")));
    // What only the game knows has no element that could say it.
    const Ref<SceneObject> bird = SceneObject::Create("bird", oak.Get());
    EXPECT_EQ(change([&] { bird->SetLocalPosition({1, 1}); }), "bird has no element of its own: that can't be written");
    // A change that can't be written leaves the file as it was.
    EXPECT_EQ(Project::Read("yard/Yard.xml"), text);
}
