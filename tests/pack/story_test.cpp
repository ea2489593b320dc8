/*
 * Cooks tiny story scripts and checks either the error text left in said or the scenes and
 * quests.xml written under out. The fixture lays down a small set of pictures, points, settings
 * and texts before each test; CookScene then overwrites one script beside them and cooks. Content
 * that a test adds has to be written before the cook that needs it. Staged picks the first camera
 * target and the last speaker's side out of the cooked scene by text search.
 */
#include "pack_test.h"
#include "story/quests/quests_xml_reader.h"

#include <cmath>

namespace {

// The smallest story that cooks.
struct StoryScripts : PackTest {
    void SetUp() override {
        // Each person gets only a joy head, so (joy) is a valid mood in the scripts below and
        // (glee) is one without a picture.
        for (const char* picture :
             {"commonresources/StoryPhotos/one", "story/quests_c/quest_q", "story/orvina/orvina_head_joy",
              "story/maud/maud_head_joy", "story/finch/finch_head_joy"})
            Write(std::string(picture) + ".svg",
                  R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"><rect width="8" height="8"/></svg>)");
        Write("story/icons.txt", "");
        for (const char* person : {"Orvina", "Maud", "Finch"})
            Write("gardenscene/characters/" + std::string(person) + ".xml", "<layout/>");
        Write("builtin/garden/Ways.json",
              R"({"maps": [{"zone": "Quests", "points": [{"nodeName": "well", "position": "1,2"}]}]})");
        Write("settings/QuestsDatabase.json", R"({"quests": []})");
        Write("settings/MailsContainer.json", R"({"mails": [{"id": "cReward"}]})");
        Write("localization/EN/Journal.json", R"({"values": {"day_one": "One"}})");
        Write("localization/EN/Quests.json", R"({"values": {"q.Title": "Dig", "q.Text": "Dig deep"}})");
        // Scripts name a text by its opening words: Good finds "Good bread!", while Goodbye begins
        // none of the three and is refused.
        Write("localization/EN/Dialogues.json",
              R"({"values": {"q.1": "Hello, well.", "q.2": "Good bread!", "q.3": "Any post?"}})");
    }

    bool CookScene(const std::string& scene, const std::string& lines) {
        Write("settings/story/a.story", "people Orvina Maud Finch\nchapter c\nday one\nquest q number=1\n    scene " +
                                            scene + "\n" + lines + "\n");
        return Cook();
    }

    // Where the camera looks first, and the side of whoever speaks last.
    std::pair<double, std::string> Staged() const {
        const std::string scene = Read(out / "settings/scenes/q.json"), side = "\"namePosition\": \"";
        const size_t camera = scene.find("\"target\": \"", scene.find("\"CameraAction\"")), last = scene.rfind(side);
        // NAN equals nothing, not even itself, so a scene without a camera or a speaker can't pass
        // a comparison of its position, and the failure message shows the whole scene in place of
        // the side.
        if (camera == scene.npos || last == scene.npos) return {NAN, scene};
        const size_t name = last + side.size();
        // The 11 is the length of "target": " with its quotes and space. atof stops at the first
        // character that can't belong to a number, so of 9.5,73.5 only 9.5 is read.
        return {std::atof(scene.c_str() + camera + 11), scene.substr(name, scene.find('"', name) - name)};
    }
};

} // namespace

TEST_F(StoryScripts, AWrongNameStopsTheCookingWithFileAndLine) {
    EXPECT_TRUE(CookScene("well Orvina=0", "    Orvina (joy): Hello")) << said;
    const std::pair<const char*, const char*> mistakes[] = {
        {"    Orvinna (joy): Hello", "Orvinna"},
        {"    Orvina (glee): Hello", "glee"},
        {"    Orvina (joy): Goodbye", "Goodbye"},
        {"    Orvina goes wall", "wall"},
        {"    change shed", "shed"},
        {"    change", "QuestsDatabase"},
        {"    show rake well", "rake"},
        {"    put shed well", "shed"},
        {"quest r number=2", "opens="},
        {"quest r number=2 opens=s", "'s'"},
    };
    for (const auto& [line, name] : mistakes) {
        EXPECT_FALSE(CookScene("well Orvina=0", line));
        EXPECT_NE(said.find("a.story:6"), said.npos) << line << "\n" << said;
        EXPECT_NE(said.find(name), said.npos) << line << "\n" << said;
    }
}

// Whoever goes on with the last chapter moves its end: the day before needs a letter of its own then.
TEST_F(StoryScripts, ADayWithoutItsLetterStopsTheCooking) {
    EXPECT_FALSE(CookScene("well Orvina=0", "day one\nquest r number=2"));
    // Day one becomes the first of two days, so chapter c asks for cDay1Reward, while the
    // fixture's only letter is cReward.
    EXPECT_NE(said.find("'cDay1Reward'"), said.npos) << said;
}

TEST_F(StoryScripts, ASideStoryOpensBesideTheMainOne) {
    Write("story/quests_apples/quest_r.svg", Read(root / "content/story/quests_c/quest_q.svg"));
    // Write replaces the fixture's file whole, so the entries of q must be repeated beside those
    // of r or the main quest would lose its texts.
    Write("localization/EN/Quests.json",
          R"({"values": {"q.Title": "Dig", "q.Text": "Dig deep", "r.Title": "Pick", "r.Text": "Pick apples"}})");
    Write("localization/EN/Journal.json", R"({"values": {"day_one": "One", "evt_apples": "Apples"}})");
    Write("settings/QuestsDatabase.json",
          R"({"quests": [{"id": "r", "buildings": [{"name": "press", "state": "Built", "progressSkin": "new"}]}]})");
    Write("settings/buildings.xml", R"(<buildings><building name="press"><skin name="new"/></building></buildings>)");
    const std::string aside = "    Orvina (joy): Hello\nside apples\n    questcompleted questname=";
    ASSERT_TRUE(CookScene("well Orvina=0", aside + "q\nquest r number=2 price=3 duration=3600\n    change press")) << said;
    const Story story = QuestsXMLReader::Parse(Read(out / "settings/quests.xml"));
    const EventPack& apples = *story.eventPacks.at("apples");
    EXPECT_EQ(apples.unlockConditions.size(), 1u);
    ASSERT_EQ(apples.quests.size(), 1u);
    EXPECT_EQ(apples.quests[0]->durationTotal, 3600);
    EXPECT_EQ(apples.quests[0]->actionsOnStart, "r_begins");
    EXPECT_NE(Read(out / "settings/scenes/r_begins.json").find("BuildingBuildAction"), std::string::npos);
    EXPECT_EQ(story.chapters.at("c")->GetTotalDaysCount(), 1);
    EXPECT_FALSE(CookScene("well Orvina=0", aside + "s\nquest r number=2"));
    EXPECT_NE(said.find("there is no quest 's'"), said.npos) << said;
}

TEST_F(StoryScripts, HalfFiguresStandBeforeNobody) {
    const std::string words = "    Orvina (joy): Hello\n    Maud comes 3.2\n    Maud (joy): Good";
    ASSERT_TRUE(CookScene("9.5,73.5 Orvina=-1", "    Orvina (joy): Hello")) << said;
    EXPECT_EQ(Staged(), std::pair(9.5, std::string("Left")));
    ASSERT_TRUE(CookScene("9.5,73.5 Orvina=-1", words)) << said;
    // Without Maud the camera would stay at 9.5, which lies 1.3 from 10.8 and so outside the
    // tolerance of 0.4.
    EXPECT_NEAR(Staged().first, 10.8, 0.4) << "it moves aside for Maud, who is yet to come";
    EXPECT_EQ(Staged().second, "Right");
    // At the garden's west end they stand at the left of the picture.
    ASSERT_TRUE(CookScene("-0.5,73.5 Orvina=-1", "    Orvina (joy): Hello")) << said;
    EXPECT_EQ(Staged().second, "Right");
}

TEST_F(StoryScripts, AnUprightScreenShowsAllWhoStandTogether) {
    const auto upright = [&](const std::string& field) {
        const std::string scene = Read(out / "settings/scenes/q.json");
        const size_t at = scene.find("\"" + field + "\": ");
        return at == scene.npos ? 0
                                : std::atof(scene.c_str() + scene.find_first_of("-0123456789", at + field.size() + 3));
    };
    ASSERT_TRUE(CookScene("9.5,73.5 Orvina=-2 Maud=1 Finch=8", "    Orvina (joy): Hello")) << said;
    // Orvina stands at 9.5 - 2 = 7.5 and Maud at 9.5 + 1 = 10.5, whose middle is 9. With Finch at
    // 17.5 counted in, the middle would be 12.5.
    EXPECT_NEAR(upright("targetUpright"), 9, 0.45) << "between her and Maud; Finch only waits outside";
    EXPECT_LT(upright("zoomUpright"), 1.2);
    // Half-figures need its lower half only where somebody speaks.
    ASSERT_TRUE(CookScene("9.5,73.5 Orvina=-2", "    Orvina looks\n    camera well\n    Orvina (joy): Hello")) << said;
    const std::string scene = Read(out / "settings/scenes/q.json");
    EXPECT_LT(scene.find("isBare"), scene.find("ShowSuperText"));
    // The first and last find agree when there is one isBare or none, and none would already fail
    // the line above, since npos is the largest position.
    EXPECT_EQ(scene.find("isBare"), scene.rfind("isBare"));
}

TEST_F(StoryScripts, TwoWithoutTheHeroineSpeakFromOppositeSides) {
    const std::string post = "    Finch (joy): Any\n", bread = "    Maud (joy): Good\n";
    ASSERT_TRUE(CookScene("9.5,73.5 Maud=-1 Finch=1", bread + post)) << said;
    EXPECT_EQ(Staged().second, "Right");
    ASSERT_TRUE(CookScene("9.5,73.5 Maud=-1 Finch=1", post + bread)) << said;
    // Staged sees only the last speaker, so the second cook swaps the lines to test Maud's side.
    EXPECT_EQ(Staged().second, "Left");
}
