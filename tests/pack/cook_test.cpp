/*
 * Feeds small content folders to the real pack tool and reads back what it makes: atlases, texture
 * pages, sounds and the bundle list. Kitchen writes the sources in SetUp; a test adds or changes
 * some, calls Cook and looks at the files in `out`. HandingOut also runs tools/versions after each
 * Cook, so the order of builds within its tests matters: later ones are numbered against earlier
 * ones.
 */
#include "engine/draw/sprite.h"
#include "engine/draw/texture_file.h"
#include "engine/sound/sound_clip.h"
#include "pack_test.h"
#include "persistence/bundles/bundle_list.h"

#include <complex>
#include <numbers>
#include <set>

namespace {

struct Kitchen : PackTest {
    void WriteBox(const std::string& path, const std::string& color, int x, int width) {
        Write(path, R"(<svg xmlns="http://www.w3.org/2000/svg" width="60" height="40"><rect x=")" + std::to_string(x) +
                        R"(" y="10" width=")" + std::to_string(width) + R"(" height="20" fill=")" + color +
                        "\"/></svg>");
    }
    void SetUp() override {
        WriteBox("garden/things/red.svg", "#ff0000", 20, 10);
        WriteBox("garden/things/blue.svg", "#0000ff", 0, 60);
        Write("garden/things/sprites.txt", "blue border=8 scale=1\nred pivot=0.25,0 # the foot\n");
        Write("garden/scene.xml", "<layout/>");
        Write("garden/beep.sound", "voice a gain=0.5\nplay a 0 A4/0.1\n");
    }
};

} // namespace

TEST_F(Kitchen, PicturesComeBackWithTheirPlaceAndSettings) {
    ASSERT_TRUE(Cook()) << said;
    const auto atlas = engine::Atlas::Read(Read(out / "garden/things.atlas"), "things", {});
    ASSERT_TRUE(atlas);
    // Size and pivot go by the whole picture of 60 x 40, not by the part that is kept. Red is
    // drawn from x 20 to 30 and y 10 to 30, which makes 11 x 21 with half a unit added on each
    // side.
    const engine::SpriteArt red = atlas->Get("red")->Art(), blue = atlas->Get("blue")->Art();
    EXPECT_EQ(red.size, (engine::Vector2{60, 40}));
    EXPECT_EQ(red.pivot, (engine::Vector2{0.25f, 0}));
    // One clear pixel, half a unit, is kept round what is drawn.
    EXPECT_EQ(red.inked, (engine::Rect{19.5f, 9.5f, 11, 21}));
    EXPECT_EQ(blue.inked, (engine::Rect{0, 0, 60, 40})) << "a sliced picture stays whole";
    EXPECT_EQ(blue.border, (engine::Border{8, 8, 8, 8}));

    const std::string page = Read(out / "garden/things.0.tex");
    const auto pixels = engine::ReadTexture({reinterpret_cast<const uint8_t*>(page.data()), page.size()});
    ASSERT_TRUE(pixels);
    const engine::Vector2 middle = red.uv.Center() * engine::Vector2{float(pixels->width), float(pixels->height)};
    const uint8_t* p = &pixels->rgba[(size_t(middle.y) * pixels->width + size_t(middle.x)) * 4];
    EXPECT_EQ((std::array{p[0], p[1], p[2], p[3]}), (std::array<uint8_t, 4>{255, 0, 0, 255}));
}

TEST_F(Kitchen, OfALargePictureOnlyWhatIsThereIsDrawn) {
    Write("garden/things/ring.svg",
          R"(<svg xmlns="http://www.w3.org/2000/svg" width="400" height="400">)"
          R"(<circle cx="200" cy="200" r="190" fill="none" stroke="red" stroke-width="20"/></svg>)");
    ASSERT_TRUE(Cook()) << said;
    const auto atlas = engine::Atlas::Read(Read(out / "garden/things.atlas"), "things",
                                           [&](const std::string& page) { return Read(out / "garden" / page); });
    EXPECT_FALSE(atlas->Get("red")->Art().patches);
    const engine::Sprite& ring = *atlas->Get("ring");
    ASSERT_TRUE(ring.Art().patches);
    int drawn = 0, inked = 0;
    // Samples lie 4 units apart, 10000 in all. The ring fills the radius from 180 to 200, about
    // 23900 square units or some 1490 samples, so over 1000 must be inked, while the patches have
    // to leave out more than half of the picture.
    for (float y = 2; y < 400; y += 4)
        for (float x = 2; x < 400; x += 4) {
            const auto times = std::ranges::count_if(*ring.Art().patches, [&](const engine::Rect& patch) {
                return patch.Contains({(x + 0.1f) / 400, 1 - (y + 0.1f) / 400});
            });
            const bool isInked = ring.OpacityAt({x, y}) > 0.5f;
            // An inked sample must lie in exactly one patch: in none it would be missing, in two
            // it would be drawn twice. Patches may cover clear samples too, but not twice.
            ASSERT_TRUE(times == 1 || (times == 0 && !isInked)) << x << "," << y;
            drawn += int(times);
            inked += isInked;
        }
    EXPECT_GT(inked, 1000);
    EXPECT_LT(drawn, 5000);
}

// Games with another build go by the versions.
struct HandingOut : Kitchen {
    HandingOut() { Write("builtin/Environments/Production.json", R"({"majorBundleVersion": 3})"); }
    // Builds the garden with the given element as its scene and returns the version that the list
    // then has for it. Handing out takes an option in both steps, --archive for the cook and
    // --hand-out for the versions tool; without them it is a plain build.
    int VersionAfter(const char* drawn, bool isHandedOut = false) {
        Write("garden/scene.xml", std::string("<layout><") + drawn + "/></layout>");
        EXPECT_TRUE(Cook(isHandedOut ? "--archive" : "")) << said;
        const std::string number =
            "'" + std::string(SOURCE_DIR) + "/tools/versions' " + (root / "content").string() + " " + out.string();
        EXPECT_EQ(std::system((number + (isHandedOut ? " --hand-out" : "")).c_str()), 0);
        const std::string list = Read(out / "builtin/StreamingAssetsBundleList.json"),
                          before = R"({"name":"garden","version":)";
        return std::atoi(list.c_str() + list.find(before) + before.size());
    }
};

// A build is numbered one above the last one that was handed out, if its content differs from that
// one. Object goes out as 1 and stays 1 when built again; Image and Text are both 2, since neither
// went out. Handing out Text takes 3, beyond the 2 that builds have used, and then Button is 4.
TEST_F(HandingOut, WhatHasChangedSinceThenIsOneVersionOn) {
    EXPECT_EQ(VersionAfter("Object", true), 1);
    EXPECT_EQ(VersionAfter("Object"), 1);
    EXPECT_EQ(VersionAfter("Image"), 2);
    EXPECT_EQ(VersionAfter("Text"), 2) << "no valley has the one before";
    // The 2 after this shows that what was handed out is remembered outside `out`.
    fs::remove_all(out); // another machine
    EXPECT_EQ(VersionAfter("Text"), 2);
    EXPECT_EQ(VersionAfter("Text", true), 3) << "newer than in games that were built meanwhile";
    EXPECT_EQ(VersionAfter("Text"), 3);
    EXPECT_EQ(VersionAfter("Button"), 4);
}

TEST_F(HandingOut, TheListNamesWhatIsThere) {
    Write("localization/EN/Events.json", R"({"class": "LanguageAsset", "values": {"Lanterns": "The Lantern Walk"}})");
    const fs::path archives = out / "archives/gv3";
    // Checks that each bundle in the list lies in the folder of its version and has the hash that
    // the list gives. The text is returned so that two states can be compared.
    const auto expectWhole = [&] {
        const std::string text = Read(archives / "list.json");
        const BundleList list = BundleList::Read(text);
        EXPECT_EQ(list.bundles.size(), 2u);
        for (const BundleParams& bundle : list.bundles)
            EXPECT_EQ(
                BundleHash::Of(Read(archives / ("v" + std::to_string(bundle.version)) / (bundle.name + ".bundle"))),
                bundle.hash)
                << bundle.name;
        return text;
    };
    VersionAfter("Object", true);
    const std::string first = expectWhole();
    EXPECT_NE(Read(archives / "v1/localization.bundle").find("The Lantern Walk"), std::string::npos)
        << "new content brings its words";
    VersionAfter("Image");
    EXPECT_EQ(expectWhole(), first) << "what is only built is for the host alone";
    VersionAfter("Image", true);
    EXPECT_NE(expectWhole(), first);
    EXPECT_TRUE(fs::exists(archives / "v1/garden.bundle")) << "somebody may just be fetching it";
    VersionAfter("Text", true);
    expectWhole();
    // An archive outlives one newer hand-out and goes with the second.
    EXPECT_FALSE(fs::exists(archives / "v1/garden.bundle"));
}

TEST_F(HandingOut, GamesThatKnowOtherNamesAreToldApart) {
    // The scene is the same each time, so names.cpp alone can set the lists apart; equal ones
    // would fall together in the set.
    std::set<std::string> lists;
    for (const char* source : {"", R"(Classes::Add<KeySource>("Products.KeySource");)",
                               R"({RewardType::DiceTickets, "DiceTickets", Counted::Number},)", "FIELDS(c, count);"}) {
        engine::Files::Write(root / "src/names.cpp", source);
        VersionAfter("Object");
        lists.insert(Read(out / "builtin/StreamingAssetsBundleList.json"));
    }
    EXPECT_EQ(lists.size(), 4u);
}

TEST_F(Kitchen, MakesOnlyWhatChanged) {
    Write("pond/Window - Pond.xml", "<layout/>");
    ASSERT_TRUE(Cook()) << said;
    EXPECT_TRUE(fs::exists(out / "garden/scene.xml"));
    EXPECT_TRUE(Read(out / "garden/beep.ogg").starts_with("OggS"));
    const std::string list = Read(out / "builtin/StreamingAssetsBundleList.json");
    ASSERT_TRUE(Cook());
    EXPECT_EQ(said, "");

    Write("garden/scene.xml", "<layout><Object/></layout>");
    fs::remove(root / "content/garden/beep.sound");
    ASSERT_TRUE(Cook());
    // The 1 is scene.xml; the deleted sound makes nothing, but its beep.ogg has to go.
    EXPECT_EQ(said, "content: made 1 of 3 files\n");
    EXPECT_FALSE(fs::exists(out / "garden/beep.ogg"));
    const std::string after = Read(out / "builtin/StreamingAssetsBundleList.json");
    EXPECT_NE(after, list);
    fs::remove_all(out);
    ASSERT_TRUE(Cook());
    EXPECT_EQ(Read(out / "builtin/StreamingAssetsBundleList.json"), after) << "as if all had been made at once";
}

TEST_F(Kitchen, ARecordedNoteIsHeardAsHighAsItIsWritten) {
    Write("garden/beep.sound", "voice bell instrument=glockenspiel\nplay bell 0 C6/1\n");
    ASSERT_TRUE(Cook()) << said;
    std::vector<int16_t> samples(12000);
    ASSERT_EQ(engine::SoundReader(engine::SoundClip::Measure(Read(out / "garden/beep.ogg"))).Read(samples), 12000u);
    double loudest = 0, heard = 0;
    // Each step compares the samples with a pure tone, and the strongest wins. C6 is 1046.5 Hz;
    // the steps of 10 Hz include 1040 and 1050, both within the tolerance.
    for (double hertz = 200; hertz < 10000; hertz += 10) {
        std::complex<double> sum;
        for (size_t i = 10000; i < 12000; ++i) // when the hammer has fallen silent
            sum += double(samples[i]) * std::polar(1.0, 2 * std::numbers::pi * hertz * double(i) / 44100);
        if (std::abs(sum) > loudest) loudest = std::abs(sum), heard = hertz;
    }
    EXPECT_NEAR(heard, 1046.5, 10) << "an overtone drowns it";
}

TEST_F(Kitchen, ADrawingShowsAnotherAndFollowsIt) {
    Write("other/frame.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="60" height="40">)"
                             R"(<image href="garden/things/red.svg" x="0" y="0" width="60" height="40"/></svg>)");
    ASSERT_TRUE(Cook()) << said;
    const std::string before = Read(out / "other/other.0.tex");
    // other/frame.svg itself isn't touched, so the tool has to know that it depends on the red box
    // in another bundle.
    WriteBox("garden/things/red.svg", "#00ff00", 20, 10);
    ASSERT_TRUE(Cook());
    EXPECT_NE(Read(out / "other/other.0.tex"), before);
}

TEST_F(Kitchen, NamesEachMistakeAndFailsUntilItIsMended) {
    Write("garden/beep.sound",
          "voice a loud=1\nplay a 0 H9\nvoice b instrument=kazoo\nvoice b instrument=flute\nplay b 0 C2\n");
    Write("garden/things/sprites.txt", "green border=8\n");
    WriteBox("garden/things/more/red.svg", "#ff0000", 0, 10);
    Write("garden/rooms.steps", "mode words 1 1\nroom 1 Web\nstep free 6 30 150 1100 words:100\n");
    EXPECT_FALSE(Cook());
    for (const char* part :
         {"beep.ogg:1: a voice has no 'loud=1'", "beep.ogg:2: 'H9' isn't a note",
          "beep.ogg:3: there is no instrument 'kazoo'", "beep.ogg:5: a flute has no C2", "there is no picture 'green'",
          "two sprites are called 'red'", "rooms.steps:3: 'free' isn't a number"})
        EXPECT_NE(said.find(part), std::string::npos) << part << " in\n" << said;
    // The failure mustn't be kept as a finished result, or the second run would pass.
    EXPECT_FALSE(Cook()) << "nothing was mended";
    fs::remove_all(root / "content");
    SetUp();
    EXPECT_TRUE(Cook()) << said;
}
