/*
 * Builds one small room out of text, lets the pack tool cook it and checks what the game would
 * get: configurations, atlases, layouts, and the messages for rooms that aren't fair. A test calls
 * Furnish first, writes over single files if it needs other pictures, then calls Cook and reads
 * the results with ReadConfig and Shown. The last tests call Deal, which makes the tool fill in
 * things.txt itself from the stretches in spots.txt. Lists count layouts from 1, while atlases and
 * configurations count from 0, so "ball 2" is in ho_9_words_1.
 */
#include "engine/draw/sprite.h"
#include "engine/draw/texture_file.h"
#include "engine/formats/records.h"
#include "engine/text/format.h"
#include "hidden_object/data/predefined_positions.h"
#include "hidden_object/data/scene_config.h"
#include "pack_test.h"

#include <gmock/gmock.h>

#include <map>
#include <set>
#include <sstream>

using testing::HasSubstr;

namespace {

using Rgba = std::array<int, 4>;

// A white room with a blue crate, and a door that opens. All things are red squares.
struct Room : PackTest {
    // `list` becomes things.txt as it stands, and `more` is drawn on top of the room. Each name
    // gets a red square and an English text; "nameless" gets an empty one, for the test that needs
    // a thing without a name. The last entry, "end", takes up the comma behind the names. This
    // writes the pictures anew, so a test that wants its own has to write them afterwards.
    void Furnish(const std::string& list, const std::vector<std::string>& names, const std::string& more = "") {
        Write("ho_9_cellar/room/room.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="1920" height="820">
            <rect id="wall" width="1920" height="820" fill="#fff"/>
            <rect id="crate" x="900" y="400" width="400" height="100" fill="#00f"/>
            <rect id="door" class="shut" x="1400" y="300" width="60" height="100" fill="#0f0"/>
            <rect id="doorway" class="open" x="1400" y="300" width="60" height="100"/>)" +
                                               more + "</svg>");
        Write("ho_9_cellar/room/things.txt", list);
        std::string texts;
        for (const std::string& name : names) {
            Write("ho_9_cellar/room/" + name + ".svg",
                  R"(<svg xmlns="http://www.w3.org/2000/svg" width="32" height="32">)"
                  R"(<rect x="4" y="4" width="24" height="24" fill="#f00"/></svg>)");
            texts += "\"Hidden_object.9_item_" + name + "\": \"" + (name == "nameless" ? "" : name) + "\",";
        }
        Write("localization/EN/HiddenObject.json", "{\"values\": {" + texts + "\"end\": \"\"}}");
    }

    // Unlike Cook, this changes the sources: the tool rewrites things.txt and the name sheets.
    // Without a seed, existing places stay and gaps are filled; with one, what wasn't moved by
    // hand is dealt anew.
    bool Deal(const std::string& seed = "") {
        const std::string command = "'" + tool.string() + "' --deal " + (root / "content/ho_9_cellar").string() + " " +
                                    (root / "cache").string() + " " + (root / "none.json").string() + " " + seed +
                                    " >" + (root / "said").string() + " 2>&1";
        const bool good = std::system(command.c_str()) == 0;
        said = Read(root / "said");
        return good;
    }

    template <class T> void ReadConfig(const std::string& kind, T& config) {
        engine::FromJson(Read(out / ("ho_configs/ho_9_" + kind + "_config.json")), config,
                         engine::RecordStyle::Content);
    }

    // What an image of a configuration shows at a place of the drawing, found as the game would.
    Rgba Shown(const std::string& atlasName, const ImageConfigNoSprite& image, float x, float y) {
        const fs::path path = out / "ho_9_cellar" / atlasName;
        const auto atlas = engine::Atlas::Read(Read(path.string() + ".atlas"), atlasName, {});
        const engine::SpriteArt art = atlas->Get(image.spriteName)->Art();
        const engine::Vector2 middle{image.position.x, image.position.y};
        // The drawing has y downwards, 50 of its units to one of the scene, and its middle,
        // 960,410, is the scene's origin: 1000,390 becomes 0.8,0.4.
        const engine::Vector2 inScene = engine::Vector2{x - 960, 410 - y} / 50;
        // Measured from the lower left corner of the whole picture, as the pivot is a share of its
        // full size and not of the inked part.
        const engine::Vector2 onSprite = (inScene - middle) * engine::Sprite::PixelsPerUnit + art.size * art.pivot;
        if (!art.inked.Contains(onSprite)) return {};

        const std::string file = Read(path.string() + ".0.tex");
        const auto page = engine::ReadTexture({reinterpret_cast<const uint8_t*>(file.data()), file.size()});
        // The share of the inked part is carried over to the atlas page. v is turned over, since
        // rows of the page start at the top while the sprite's y starts at the bottom.
        const float u = art.uv.x + (onSprite.x - art.inked.x) / art.inked.width * art.uv.width;
        const float v = art.uv.y + (1 - (onSprite.y - art.inked.y) / art.inked.height) * art.uv.height;
        const uint8_t* p =
            &page->rgba[(size_t(v * float(page->height)) * page->width + size_t(u * float(page->width))) * 4];
        return {p[0], p[1], p[2], p[3]};
    }
};

} // namespace

// A ball of 60 with its foot at 420 reaches from 360 to 420, and the crate starts at 400. So 390
// shows the ball, 357 lies above it, and at 410 the overlay shows the crate in front. The ball's
// own image has to stay whole there, which is why the crate's piece is an image of its own.
TEST_F(Room, ThingsComeBackAtTheirPlacesLitAndCovered) {
    Furnish(R"(ball 1 1000,420 60 stands wall
               ball 2 600,300 60 hangs wall
               ball 3 1200,460 60 stands wall before=crate
               [debris]
               scrap 1 500,500 40 lies wall
               scrap 2 700,500 40 lies wall
               scrap 3 800,600 40 lies wall)",
            {"ball", "scrap"}, R"(<rect class="light" width="800" height="820" fill="#808080"/>)");
    ASSERT_TRUE(Cook()) << said;
    HOSceneConfigNoSprite words;
    HOGarbageSceneConfigNoSprite garbage;
    HOSilhouetteTaskConfig silhouettes;
    ReadConfig("words", words);
    ReadConfig("garbage", garbage);
    ReadConfig("silhouette", silhouettes);
    EXPECT_EQ(words.hoObjects.at(0).localizeName, "Hidden_object.9_item_ball");
    const auto& places = words.hoObjects.at(0).positionConfig;
    ASSERT_EQ(places.size(), 3u);

    // Its lowest third is in the crate.
    const auto &image = places[0].itemImage, &overlay = places[0].backgroundItemsOverlay.at(0);
    const Rgba lit = Shown("ho_9_words_0", image, 1000, 390);
    EXPECT_GT(lit[0], 200);
    EXPECT_EQ(Shown("ho_9_words_0", image, 1000, 410)[3], 255) << "it is whole when it is lifted";
    EXPECT_EQ(Shown("ho_9_words_0", image, 1000, 357)[3], 0);
    EXPECT_EQ(Shown("ho_9_words_0", overlay, 1000, 410), (Rgba{0, 0, 255, 255}));
    EXPECT_EQ(Shown("ho_9_words_0", overlay, 1000, 390)[3], 0);
    EXPECT_EQ(Shown("ho_9_words_0", places[0].shadowImage, 1000, 421)[3], 0) << "no shadow on what is in front";
    EXPECT_LT(places[0].shadowImage.order, image.order);
    EXPECT_GT(overlay.order, image.order + 1);

    // The second ball hangs, so 300 is its top and 330 its middle. The light layer is mid grey up
    // to x 800 and halves its red, while the first ball, at 1000, is outside.
    EXPECT_NEAR(Shown("ho_9_words_1", places[1].itemImage, 600, 330)[0], lit[0] / 2, 3) << "in half the light";
    EXPECT_TRUE(places[2].backgroundItemsOverlay.empty());
    EXPECT_GT(Shown("ho_9_words_2", places[2].shadowImage, 1200, 461)[3], 100);

    const auto& door = words.interactiveObjects.at(0);
    EXPECT_GT(Shown("ho_9_interactive", door.closedImage, 1430, 350)[1], 240);
    EXPECT_LT(Shown("ho_9_interactive", door.openImage, 1430, 350)[1], 15);
    const auto& scrap = garbage.hoObjects.at(0).positionConfig.at(2).itemImage;
    EXPECT_EQ(Shown("ho_9_garbage_2", scrap, 800, 600)[3], 255);
    EXPECT_GE(scrap.order, 1000);
    EXPECT_EQ(silhouettes.GetSpriteName("ball"), "ball");
    for (const char* file : {"ho_9_silhouette.atlas", "preview.atlas", "Background.xml"})
        EXPECT_TRUE(fs::exists(out / "ho_9_cellar" / file)) << file;
}

TEST_F(Room, GlassStaysOpenInAnOutlineAndWholeInTheRoom) {
    Furnish(R"(ball 1 400,420 60 stands wall
               ball 2 600,300 60 stands wall
               ball 3 800,460 60 stands wall)",
            {"ball"});
    Write("ho_9_cellar/room/ball.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="32" height="32">
        <rect class="glass" x="6" y="6" width="20" height="20" fill="#00f"/>
        <rect x="6" y="6" width="20" height="20" fill="none" stroke="#f00" stroke-width="4"/></svg>)");
    ASSERT_TRUE(Cook()) << said;
    ImageConfigNoSprite outline;
    outline.spriteName = "ball";
    // Without a position the outline lies in the middle of the drawing, so 960,410 is inside the
    // glass and 990,410 on its frame.
    EXPECT_EQ(Shown("ho_9_silhouette", outline, 960, 410)[3], 0);
    EXPECT_EQ(Shown("ho_9_silhouette", outline, 990, 410)[3], 255);
    HOSceneConfigNoSprite words;
    ReadConfig("words", words);
    const auto& thing = words.hoObjects.at(0).positionConfig.at(0).itemImage;
    EXPECT_EQ(Shown("ho_9_words_0", thing, 400, 390)[3], 255);
}

TEST_F(Room, PropsServeAllRoomsInAnyColour) {
    Furnish(R"(ball 1 400,420 60 stands wall
               ball 2 600,300 60 stands wall hue=120
               ball 3 800,460 60 stands wall)",
            {"ball"});
    fs::create_directories(root / "content/ho_configs/props");
    fs::rename(root / "content/ho_9_cellar/room/ball.svg", root / "content/ho_configs/props/ball.svg");
    ASSERT_TRUE(Cook()) << said;
    HOSceneConfigNoSprite words;
    ReadConfig("words", words);
    // The picture now lies among the shared props, and the room has to find it there. 600,270 is
    // the middle of the second ball, which hue=120 turns from red to green.
    const Rgba green = Shown("ho_9_words_1", words.hoObjects.at(0).positionConfig.at(1).itemImage, 600, 270);
    EXPECT_GT(green[1], 120);
    EXPECT_LT(green[0], 80);
    EXPECT_FALSE(fs::exists(out / "ho_configs/props.atlas"));
}

TEST_F(Room, WhatMovesIsLeftOutOfTheBackground) {
    Write("ho_configs/moves/sways.clip", "<clip/>");
    Write("ho_configs/moves/steam.xml", "<layout/>");
    // Spaces in front count in [moves]: they put lid under crate, so this list mustn't be indented
    // like the others.
    Furnish(R"(ball 1 400,420 60 stands wall
ball 2 600,300 60 stands wall
ball 3 1200,380 60 stands wall before=lid
[moves]
crate sways 900,400 purrs
  lid sways 1000,350
steam 960,410 50)",
            {"ball"}, R"(<rect id="lid" x="900" y="350" width="400" height="50" fill="#f0f"/>)");
    ASSERT_TRUE(Cook()) << said;
    const ImageConfigNoSprite background{.spriteName = "background"};
    EXPECT_EQ(Shown("background", background, 1000, 450), (Rgba{255, 255, 255, 255}));
    // Each turns round the point that the list gives.
    const ImageConfigNoSprite crate{.spriteName = "crate_moves", .position = {-1.2f, 0.2f, 0}};
    // 900,400 in the drawing is (900 - 960) / 50 = -1.2 and (410 - 400) / 50 = 0.2, the position
    // given to the image. The crate starts at x 900, so 910 is in it and 890 isn't.
    EXPECT_EQ(Shown("moves", crate, 910, 490), (Rgba{0, 0, 255, 255}));
    EXPECT_EQ(Shown("moves", crate, 890, 490)[3], 0);
    const std::string layout = Read(out / "ho_9_cellar/Background.xml");
    // The lid turns round 1000,350, which is 0.8,1.2 in the scene; less the crate's -1.2,0.2 that
    // leaves 2,1. Steam stands at the origin, and its 50 comes out as a scale of 0.5.
    EXPECT_THAT(layout, HasSubstr(R"(position="-1.2,0.2" name="crate")"));
    EXPECT_THAT(layout, HasSubstr(R"(position="2,1" name="lid")")) << "seen from the crate, with which it moves";
    EXPECT_THAT(layout, HasSubstr(R"(position="0,0" name="steam" like="ho_configs/moves/steam" scale="0.5,0.5")"));
}

TEST_F(Room, EachUnfairnessIsRefusedWithItsLineAndReason) {
    // The rows stand in things.txt in this order, so row i is line i + 1 in the messages, and a
    // row put in between moves all later numbers along. A row with an empty reason is there for
    // others, as bold is in the way of shy, or opens a section. Example: sunk is 60 high with its
    // foot at 440, so it reaches up to 380, and the crate, which starts at 400, leaves about a
    // third of it.
    const std::vector<std::pair<std::string, std::string>> lines = {
        {"sunk 1 950,440 60 stands wall", "sunk is only 32 % visible"},
        {"hooded 1 1050,420 60 stands wall", "hooded shows only 0 % of part 8, by which it is known"},
        {"notched 1 1250,404 60 stands wall", "notched shows only 7"},
        {"peeping 1 1150,417 34 stands wall", "peeping shows only 33 x 1"},
        {"faint 1 400,600 60 stands rug", "faint can't be told from what is behind it"},
        {"tiny 1 300,300 28 stands wall", "tiny is only 28 units wide"},
        {"shy 1 500,300 32 stands wall", "shy can't be tapped: bold is in the way"},
        {"bold 1 529,301 32 stands wall", ""},
        {"low 1 960,760 60 stands wall", "low is under the HUD on a screen of 4:3"},
        {"cornered 1 90,660 60 stands wall", "cornered is under the HUD"},
        {"aside 1 1780,100 60 stands wall", "aside is under the HUD on a screen of 4:3, when the room is mirrored"},
        {"halved 1 1180,110 60 stands wall",
         "halved is under the HUD on a screen of 4:3, when the room is shown twice"},
        {"gone 1 1910,300 60 stands wall", "gone is out of the camera's reach"},
        {"adrift 1 700,300 60 stands crate", "adrift floats: 'crate' isn't there"},
        {"locked 1 1390,380 60 stands wall", "locked is behind 'door', which opens"},
        {"carried 1 620,405 60 stands swing", "carried floats: 'swing' isn't there"},
        {"covered 1 720,490 60 stands wall", "covered is behind 'swing', which moves"},
        {"nameless 1 700,600 60 stands wall", "nameless has no name: EN lacks"},
        {"old-key 1 1200,600 60 stands wall", "old-key needs one place in layout 3"},
        {"old-key 2 1260,600 60 stands wall", "old-key is too near its place in layout 1"},
        {"bold 3 300,600 60 stands wall", ""},
        {"bold 25 300,600 60 stands wall", "there is no layout 25"},
        {"bold 2 300,600 60 stands attic", "the drawing has no layer 'attic'"},
        {"bold 2 300 60 stands wall", "should read"},
        {"[debris]", ""},
        {"scrap 1 1210,590 40 lies wall", "scrap lies on old-key"},
        {"[clutter]", ""},
        {"key 400,600 60 stands wall", "key could be taken for old-key"},
        {"[moves]", ""},
        {"swing sways 900,400", ""},
        {"swing sways", "should read"},
        {"swing flies 900,400", "there is no layer, movement or effect 'flies'"},
        {"door sways 900,400", "light, and what opens, can't move"},
    };
    std::string list;
    std::vector<std::string> names;
    for (const auto& [line, reason] : lines) {
        list += line + "\n";
        names.push_back(line.substr(0, line.find(' ')));
    }
    Write("ho_configs/moves/sways.clip", "<clip/>");
    Write("ho_configs/props/shows.txt", "hooded 8\nnotched 8!\npeeping 2\n");
    // The rug, from 330 to 470 and 500 to 630, is nearly the red of the things and surrounds
    // faint, which covers 370 to 430 and 540 to 600. The group tiny_2 is empty: its name alone is
    // reason enough for a message.
    Furnish(list, names, R"(<g id="tiny_2"/><rect id="swing" x="600" y="400" width="150" height="100" fill="#0ff"/>
                            <rect id="rug" x="330" y="500" width="140" height="130" fill="#e00"/>)");
    EXPECT_FALSE(Cook());
    for (size_t i = 0; i < lines.size(); ++i)
        if (!lines[i].second.empty()) {
            EXPECT_THAT(said, HasSubstr("things.txt:" + std::to_string(i + 1) + ": " + lines[i].second));
        }
    EXPECT_THAT(said, HasSubstr("the drawing's 'tiny_2' could be taken for tiny"));
    EXPECT_THAT(said, testing::Not(HasSubstr("bold can't be tapped"))) << "it is in front";
}

TEST_F(Room, WhoeverTapsWhatIsCalledSoIsRight) {
    Furnish("shoe 1 400,420 60 stands wall\nskate 1 700,420 60 stands wall", {"shoe", "skate"});
    const auto cookCalling = [&](const std::string& shoe, const std::string& skate) {
        Write("localization/DE/HiddenObject.json",
              engine::Format(
                  R"({{"values": {{"Hidden_object.9_item_shoe": "{0}", "Hidden_object.9_item_skate": "{1}"}}}})", shoe,
                  skate));
        return Cook();
    };
    // Rollschuh ends in Schuh, whatever the capitals, so a player asked for the shoe may well tap
    // the skate. Kost ends in ost as well and passes, so a shared ending alone isn't enough.
    EXPECT_FALSE(cookCalling("Schuh", "Rollschuh"));
    EXPECT_THAT(said, HasSubstr("things.txt:1: who is asked for shoe could rightly tap skate: both are called Schuh"));
    EXPECT_TRUE(cookCalling("Ost", "Kost")) << said; // Norwegian for cheese and broom
}

TEST_F(Room, DebrisIsWhatItsTaskAsksFor) {
    Furnish("ball 1 400,420 60 stands wall\n[debris]\nbutterfly 1 700,500 40 lies wall", {"ball", "butterfly"});
    const auto cookAskingFor = [&](const std::string& word) {
        Write("ho_configs/difficulty.steps", "mode words 1 1\nroom 9 " + word + "\nstep 4 9 40 130 2400 words:100\n");
        return Cook();
    };
    EXPECT_FALSE(cookAskingFor("Web"));
    EXPECT_THAT(said,
                HasSubstr("difficulty.steps:2: room 9 has butterfly for its debris, which is asked for as Butterfly"));
    EXPECT_TRUE(cookAskingFor("Butterfly")) << said;
}

// Six red things in four layouts: in the last one, four of them give their places to green pears and plums.
TEST_F(Room, WhatLooksLikeAThingIsInTheLastLayoutsAndNobodyAsksForIt) {
    const std::vector<std::string> names = {"ball", "cone", "cube", "ring", "star", "moon"};
    // This `icons` hides the fixture's path of the same name; its text is later stored at that
    // path, none.json, which Cook hands to the tool.
    std::string list, others, icons;
    for (size_t i = 0; i < names.size(); ++i) {
        // Each layout moves the things on by one of six columns, 75 units apart, and to another
        // height, so no two share a place. The ball goes from 460,260 to 535,410, then 610,560 and
        // 685,260.
        for (size_t layout = 0; layout < 4; ++layout)
            list += engine::Format("{0} {1} {2},{3} 60 stands wall\n", names[i], layout + 1,
                                   460 + 75 * ((i + layout) % 6), 260 + 150 * (layout % 3));
        others += engine::Format("{0} pear{1} ball plum{1}\n", names[i], i);
        for (const char* fruit : {"pear", "plum"})
            icons +=
                engine::Format(R"({0}"{1}{2}": {"body": "<rect x='4' y='4' width='24' height='24' fill='#0c0'/>"})",
                               icons.empty() ? "" : ", ", fruit, i);
    }
    Furnish(list, names);
    Write("ho_configs/props/look_alikes.txt", others);
    engine::Files::Write(root / "none.json", "{\"icons\": {" + icons + "}}");
    ASSERT_TRUE(Cook()) << said;

    HOSceneConfigNoSprite config;
    ReadConfig("words", config);
    // Looks at the point where each image of a layout is placed, with the scene position turned
    // back into drawing units, and compares the flag with the colour: things are red and
    // look-alikes green, so more green than red must go with isLookAlike.
    const auto fruitsIn = [&](size_t layout) {
        int fruits = 0;
        for (const HOItemConfigNoSprite& item : config.hoObjects) {
            const PositionConfigNoSprite& place = item.positionConfig[layout];
            const engine::Vector3& at = place.itemImage.position;
            const std::string atlas = engine::Format("ho_9_words_{0}", layout);
            const Rgba seen = Shown(atlas, place.itemImage, 960 + at.x * 50, 410 - at.y * 50);
            EXPECT_EQ(place.isLookAlike, seen[1] > seen[0]) << item.hoName;
            fruits += place.isLookAlike;
        }
        return fruits;
    };
    EXPECT_EQ(fruitsIn(0), 0);
    EXPECT_EQ(fruitsIn(3), 4);
}

// Three pale things, each smaller than the one before: what beginners aren't asked for comes when the room starts over.
TEST_F(Room, ASearchAsksForWhatIsAsHardToSeeAsItShouldBe) {
    std::string list = "missed 0 0 0 30\n";
    const std::vector<std::string> names = {"large", "middle", "small"};
    // Sizes are 90, 65 and 40, and all stand at height 300, 200 units apart. Adding the layout
    // before taking the remainder by 4 gives each thing another column in each of the four
    // layouts.
    for (int layout = 1; layout <= 4; ++layout)
        for (size_t i = 0; i < names.size(); ++i)
            list += engine::Format("{0} {1} {2},300 {3} stands wall\n", names[i], layout,
                                   500 + 200 * ((i + size_t(layout)) % 4), 90 - 25 * i);
    Furnish(list, names);
    for (const std::string& name : names)
        Write("ho_9_cellar/room/" + name + ".svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="32" height="32">)"
                                                   R"(<rect x="4" y="4" width="24" height="24" fill="#ccc"/></svg>)");
    ASSERT_TRUE(Cook()) << said;
    PredefinedItemPositionSO order;
    engine::FromJson(Read(out / "ho_configs/items_positions_9.json"), order, engine::RecordStyle::Content);
    std::vector<int> layouts;
    std::vector<std::string> notAsked;
    for (size_t win = 0; win < 6; ++win) {
        layouts.push_back(order.config._predefinedLayout[win]._layout);
        notAsked.push_back(order.config._predefinedItems[win]._items.at(0));
    }
    // Six wins run through the four layouts and start over at the fifth. The first three leave out
    // the smallest thing; from the fourth on, as the figures in the first line of the list go from
    // 0 to 30, it is the largest that isn't asked for.
    EXPECT_THAT(layouts, testing::ElementsAre(0, 1, 2, 3, 0, 1));
    EXPECT_THAT(notAsked, testing::ElementsAre("small", "small", "small", "large", "large", "large"));
}

TEST_F(Room, EachModeCanReachTheFirstMarkOfTheScoreBar) {
    Furnish("ball 1 400,420 60 stands wall", {"ball"});
    Write("ho_configs/ComboConfiguration.json",
          R"({"configurations": [{"level": 0, "points": 50}, {"level": 1, "points": 100},
                                                                       {"level": 2, "points": 200}]})");
    const auto cookWithMarkAt = [&](const std::string& points) { // three rounds bring 500 points at the most
        Write("ho_configs/difficulty.steps", "mode words 1 1\nmode threeItems 0.3 1\nmarks Coins " + points +
                                                 ":5\nroom 9 Web\nstep 4 10 40 130 2400 words:50 threeItems:50\n");
        return Cook();
    };
    EXPECT_TRUE(cookWithMarkAt("50")) << said;
    EXPECT_FALSE(cookWithMarkAt("51"));
    EXPECT_THAT(said, HasSubstr("difficulty.steps:5: in the mode threeItems nobody can reach the first mark"));
}

// All that a finger draws on the bench: nothing says what layer is there, or how much room.
TEST_F(Room, LinesAreEnoughToDealThingsAndClutterBy) {
    const std::string byHand = "cup 1700,500 40 stands wall";
    Furnish("light left\n[things]\n\n[debris]\n\n[clutter]\n" + byHand + "\n\n[moves]\n",
            {"ball", "cone", "cube", "scrap"});
    Write("ho_9_cellar/room/cup.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="32" height="32">)"
                                      R"(<rect x="4" y="4" width="24" height="24" fill="#080"/></svg>)");
    const std::string shelf = "300-1600,250\n",
                      rest = "300-1600,380\n300-1600,600\n300-1600,760\n20-1900,125-690 60 clings\n"
                             "[things]\nball 50 stands\ncone 60 stands\ncube 55 stands\n"
                             "[debris]\nscrap 40 clings\n[clutter]\ncup 30 stands\n";
    // Counts the pieces by the number behind the comma, their height; stoi stops at the space
    // after it. Reading starts at [clutter], and [moves] behind it has no commas to count. Each
    // call also checks that the cup placed by hand is still there, unchanged.
    const auto clutter = [&] { // how high it stands, and how much of it
        std::map<int, int> pieces;
        const std::string text = Read(root / "content/ho_9_cellar/room/things.txt");
        std::istringstream lines(text.substr(text.find("[clutter]")));
        for (std::string line; std::getline(lines, line);)
            if (const size_t comma = line.find(','); comma != line.npos) ++pieces[std::stoi(line.substr(comma + 1))];
        EXPECT_THAT(text, HasSubstr("\n" + byHand + "\n"));
        return pieces;
    };
    Write("ho_9_cellar/room/spots.txt", "[spots]\n" + shelf + rest);
    ASSERT_TRUE(Deal()) << said;
    const std::map<int, int> dealt = clutter();
    // The lines at 250, 380 and 600 get their pieces 6 units lower, at 256, 386 and 606. The line
    // at 760 gets none, and the single piece at 500 is the cup that was there before.
    EXPECT_THAT(dealt, testing::ElementsAre(testing::Pair(256, testing::Gt(5)), testing::Pair(386, testing::Gt(5)),
                                            testing::Pair(500, 1), testing::Pair(606, testing::Gt(5))))
        << "none is alone under the HUD";
    EXPECT_TRUE(Cook()) << said;

    // A line that is taken away takes along what stood on it.
    Write("ho_9_cellar/room/spots.txt", "[spots]\n" + rest);
    ASSERT_TRUE(Deal()) << said;
    // The other lines keep exactly as many pieces as before, so dealing again neither adds to them
    // nor thins them out.
    EXPECT_EQ(clutter(), (std::map<int, int>{{386, dealt.at(386)}, {500, 1}, {606, dealt.at(606)}}));
}

TEST_F(Room, ThingsAreDealtAndWhatWasMovedByHandStays) {
    const std::vector<std::string> names = {"ball", "cone", "cube", "ring", "scrap"};
    Furnish("light left\n[things]\n[debris]\n[clutter]\n", names);
    // Each stretch gives a range of x and one of y, and what may be put there; for=cube keeps a
    // stretch to the cubes, which `choosy` checks below.
    Write("ho_9_cellar/room/spots.txt", R"([spots]
300-1600,250-260 90 stands wall
300-1600,350-380 90 stands wall
300-1600,560-600 90 stands wall
300-1600,470-480 90 stands wall for=cube
300-1600,160-190 60 lies wall
300-1600,640-660 60 lies wall
first ball
[things]
# Toys
ball 50 stands
cone 60 stands=20
cube 55 stands dyed
ring 50 stands lies
[debris]
scrap 40 lies)");
    const fs::path list = root / "content/ho_9_cellar/room/things.txt";
    // Gives the line that starts so, without its newline, or "none". The search begins with a
    // newline, so the first line of the file is never found, and `start` needs the same padding
    // between name and layout as the tool writes.
    const auto lineOf = [&](const std::string& start) {
        const std::string text = Read(list);
        const size_t at = text.find("\n" + start);
        return at == text.npos ? "none" : text.substr(at + 1, text.find('\n', at + 1) - at - 1);
    };
    ASSERT_TRUE(Deal("1")) << said;
    ASSERT_TRUE(Cook()) << said;
    const std::string third = "cone                 3", fourth = "cone                 4", first = Read(list);
    ASSERT_NE(lineOf(third), "none");
    std::set<std::string> choosy; // who stands where only cubes belong
    std::istringstream lines(first);
    for (std::string line, name; std::getline(lines, line);) {
        int layout = 0, x = 0, y = 0;
        char comma = 0;
        std::istringstream words(line);
        if (words >> name >> layout >> x >> comma >> y && y >= 470 && y <= 480) choosy.insert(name);
    }
    EXPECT_THAT(choosy, testing::ElementsAre("cube"));

    ASSERT_TRUE(Deal()) << said;
    EXPECT_EQ(Read(list), first) << "all have their places";

    // One is moved to where no stretch is, another taken away.
    std::string text = first;
    // x 1700 is beyond the stretches, which all end at 1600, so the tool must take this place as
    // one chosen by hand. The other line is erased with its newline, to leave a gap and no empty
    // line.
    const std::string moved = third + " 1700,500 60 stands wall", taken = lineOf(fourth);
    text.replace(text.find(lineOf(third)), lineOf(third).size(), moved);
    text.erase(text.find(taken), taken.size() + 1);
    engine::Files::Write(list, text);
    ASSERT_TRUE(Deal()) << said;
    EXPECT_EQ(lineOf(third), moved);
    EXPECT_NE(lineOf(fourth), "none");
    EXPECT_NE(lineOf(fourth), taken);
    // A new seed deals the rest anew: the ball gets another place, the cone that was moved by hand
    // doesn't.
    ASSERT_TRUE(Deal("2")) << said;
    EXPECT_EQ(lineOf(third), moved);
    EXPECT_NE(lineOf("ball                 1"),
              first.substr(first.find("ball "), lineOf("ball                 1").size()));
    EXPECT_TRUE(Cook()) << said;

    // Things are called as in other rooms, and those that are gone lose their names.
    const std::string sheet = "localization/DE/HiddenObject.json";
    // The ball of room 3 already has a name, with quotes that must survive being copied. Room 9
    // takes it over for its own ball, keeps Cone, loses bell, which it doesn't have, and gets
    // empty entries for cube and ring. Scrap isn't among them, as it is debris.
    const std::string other = "{\n    \"values\": {\n        \"Hidden_object.3_item_ball\": \"The \\\"old\\\" ball\"";
    Write(sheet, other + ",\n        \"Hidden_object.9_item_bell\": \"Bell\",\n        \"Hidden_object.9_item_cone\": "
                         "\"Cone\"\n    }\n}\n");
    ASSERT_TRUE(Deal()) << said;
    EXPECT_EQ(
        Read(root / "content" / sheet),
        other +
            ",\n        \"Hidden_object.9_item_ball\": \"The \\\"old\\\" ball\",\n        "
            "\"Hidden_object.9_item_cone\": \"Cone\",\n"
            "        \"Hidden_object.9_item_cube\": \"\",\n        \"Hidden_object.9_item_ring\": \"\"\n    }\n}\n");
    EXPECT_THAT(said, HasSubstr("DE: to be named: cube ring"));

    const std::string named = Read(root / "content" / sheet);
    std::string spots = Read(root / "content/ho_9_cellar/room/spots.txt");
    // Writes kone instead of cone, so the cone would count as gone and lose its name if the failed
    // run still wrote the sheets. `spots` itself stays as it was, for the next step.
    Write("ho_9_cellar/room/spots.txt", std::string(spots).replace(spots.find("cone 60"), 1, "k"));
    EXPECT_FALSE(Deal());
    EXPECT_EQ(Read(root / "content" / sheet), named) << "a thing that is misspelt keeps its names";

    // What finds no place says why, and holds up nobody else.
    Write("ho_9_cellar/room/thin.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="32" height="32">)"
                                       R"(<rect x="14" width="4" height="32" fill="#f00"/></svg>)");
    // The new thing is a strip eight times as high as wide, too thin for a place in these layouts.
    // The run fails, and yet the others must have theirs afterwards.
    Write("ho_9_cellar/room/spots.txt", spots.insert(spots.find("[debris]"), "thin 50 stands\n"));
    EXPECT_FALSE(Deal("3"));
    EXPECT_THAT(said, HasSubstr("thin has no place in layout 1, 2, 3"));
    EXPECT_THAT(said, HasSubstr("mostly it is only"));
    EXPECT_EQ(lineOf(third), moved);
    EXPECT_NE(lineOf(fourth), "none");
}
