/*
 * Draws boxes, text and sprites on an invisible screen of 64 by 32 pixels and compares the colours
 * read back with expected ones. In the first part a test fills the fixture's items, calls Draw and
 * looks at single pixels of Painter::Picture through At. The scene tests at the end put objects
 * into a World instead, whose Frame leads to the same painter. The screen, the clock, the memory
 * budget and the sorting layers are shared between tests, so a test that changes the budget or the
 * layers sets them back at its end.
 */
#include "engine/base/background.h"
#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/draw/camera.h"
#include "engine/draw/drawing.h"
#include "engine/draw/painter.h"
#include "engine/draw/png.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/draw/sorting.h"
#include "engine/fonts/text_layout.h"
#include "engine/scene/world.h"
#include "support/sources.h"

#include <gtest/gtest.h>

#include <thread>

using namespace engine;

namespace {

constexpr Color Red{1, 0, 0}, Green{0, 1, 0}, Blue{0, 0, 1}, White{};

// A small invisible screen; places are its pixels from the bottom left.
struct Drawing : testing::Test {
    // The screen is opened once for a whole suite, not for a single test. SceneDrawing inherits
    // both functions and so gets a screen of its own.
    static void SetUpTestSuite() { Screen::Open(Screen::Kind::Offscreen, 64, 32); }
    static void TearDownTestSuite() { Screen::Close(); }
    // The item lives behind a unique_ptr, so the returned reference stays valid while the vector
    // grows. It ends when its entry is replaced or removed.
    DrawItem& Box(Rect r, Color color, const std::shared_ptr<Surface>& texture = nullptr) {
        DrawItem& item = *items.emplace_back(std::make_unique<DrawItem>());
        item.SetLayers(DrawItem::OverlayLayer);
        Fill(item, r, color, texture);
        return item;
    }
    // Replaces what the item showed before, so tests also call it to move, resize or recolour a
    // box. The inked part covers the full size, so the quad fills r completely. Without a texture
    // the box has the plain colour.
    static void Fill(DrawItem& item, Rect r, Color color, const std::shared_ptr<Surface>& texture = nullptr) {
        SpriteArt art;
        art.page = texture;
        art.size = r.Size();
        art.inked = {0, 0, r.width, r.height};
        DrawSimple(item, art, r, Matrix{}, color);
    }
    // Red at its full size, green at half of it, which this screen usually shows, and blue at a quarter.
    static std::shared_ptr<Surface> PageOfThreeColors() {
        const auto level = [](Color color) {
            // Hands over the whole picture as one strip starting at row 0. The 4 by 4 tile of 64
            // bytes is repeated, for 1200 by 1200 pixels 90000 times; as its pixels are alike, it
            // doesn't matter that the tiles end up in rows. The tile is captured by value because
            // the source is still called after this function has returned.
            return [some = PixelsOf(color).rgba](int width, int height, const TakeStrip& take) {
                Pixels pixels{width, height, {}};
                for (int i = 0; i < width * height / 16; i++)
                    pixels.rgba.insert(pixels.rgba.end(), some.begin(), some.end());
                take(0, pixels);
                return true;
            };
        };
        return Surface::FromSource(1200, 1200, level(Red), {level(Green), level(Blue)}, 2);
    }
    static Pixels PixelsOf(Color color) {
        Pixels pixels{4, 4, std::vector<uint8_t>(64)};
        const uint32_t packed = color.Packed();
        // Copies the packed colour byte by byte into the pixel, in the same order in which At
        // later reads red, green and blue.
        for (int i = 0; i < 16; i++) std::memcpy(&pixels.rgba[size_t(i) * 4], &packed, 4);
        return pixels;
    }
    static std::shared_ptr<Surface> Plain(Color color) { return Surface::FromPixels(PixelsOf(color)); }
    // Passes on whether the painter drew anything, which is false when nothing has changed since
    // the last frame.
    static bool Draw() {
        View view = View::Overlay();
        view.clear = true;
        return Painter::Draw({&view, 1});
    }
    // "#rrggbb" of a pixel, in steps of 16 so that rounding doesn't matter.
    static std::string At(const Pixels& p, int x, int y) {
        // Rows are stored from the top while y counts from the bottom, so y = 0 reads row height -
        // 1.
        const uint8_t* c = &p.rgba[(size_t(p.height - 1 - y) * p.width + x) * 4];
        char text[8];
        // Adding 7 before dividing by 17 rounds to the nearest of 16 levels, one hex digit for
        // each channel: 127 and 128 both give 7, and 255 gives f. Half red over white thus reads
        // "#f77".
        std::snprintf(text, sizeof text, "#%x%x%x", (c[0] + 7) / 17, (c[1] + 7) / 17, (c[2] + 7) / 17);
        return text;
    }
    std::vector<std::unique_ptr<DrawItem>> items;
};

} // namespace

TEST_F(Drawing, LayersOrdersAndDepthsDecideWhoIsOnTop) {
    struct Case {
        Sorting lower, upper;
    };
    // Each pair lets one property win against a weaker one that says the opposite: layer beats
    // order, order beats depth, group beats inner order, and inner order beats sequence. Of two
    // depths the smaller is on top, so -3 covers 3.
    const Case cases[] = {
        {{.layer = -1, .order = 9}, {.layer = 0}},
        {{.order = -5}, {.order = 2, .depth = 50}},
        {{.depth = 3}, {.depth = -3}},
        {{.group = 1, .innerOrder = 9}, {.group = 2}},
        {{.group = 1, .innerOrder = 1, .sequence = 7}, {.group = 1, .innerOrder = 2}},
        {{.sequence = 1}, {.sequence = 2}},
    };
    DrawItem& red = Box({0, 0, 64, 32}, Red);
    DrawItem& green = Box({0, 0, 64, 32}, Green);
    for (const Case& c : cases) {
        // Both boxes take both roles, so neither the colour nor the order in which they were made
        // can decide the result.
        red.SetSorting(c.upper);
        green.SetSorting(c.lower);
        Draw();
        EXPECT_EQ(At(Painter::Picture(), 5, 5), "#f00");
        red.SetSorting(c.lower);
        green.SetSorting(c.upper);
        Draw();
        EXPECT_EQ(At(Painter::Picture(), 5, 5), "#0f0");
    }
}

// Changes a crowd of overlapping boxes at random for 200 rounds and compares the topmost one with
// a plain search. This exercises an order that is kept up to date from frame to frame rather than
// built once.
TEST_F(Drawing, StaysInOrderWhileSomeMoveComeAndGo) {
    constexpr size_t Crowd = 12;
    const auto box = [this](size_t i) {
        // The red of box i is (i + 1) / 15, which At shows as the hex digit i + 1, so a pixel
        // names its box. Crowd must stay below 16 for this to fit one digit.
        Box({0, 0, 64, 32}, {float(i + 1) / 15, 0, 0}).SetSorting({.sequence = uint32_t(i)});
    };
    for (size_t i = 0; i < Crowd; i++) box(i);
    for (int round = 0; round < 200; round++) {
        for (int changes = Random::Range(0, 4); changes > 0; changes--) {
            const size_t i = size_t(Random::Range(0, int(Crowd)));
            if (Random::Range(0, 4) == 0) {
                box(i);
                // The new box takes over slot i, which destroys the old one, and the emptied last
                // entry goes. Index, colour and sequence therefore keep matching.
                items[i] = std::move(items.back());
                items.pop_back();
            }
            items[i]->SetSorting({.order = int16_t(Random::Range(0, 20)), .sequence = uint32_t(i)});
        }
        size_t top = 0;
        // With >= the later of two equal orders wins, just as the higher sequence does in the
        // painter. Orders 7, 9, 9 give index 2.
        for (size_t i = 1; i < Crowd; i++)
            if (items[i]->GetSorting().order >= items[top]->GetSorting().order) top = i;
        Draw();
        char expected[8];
        std::snprintf(expected, sizeof expected, "#%zx00", top + 1);
        ASSERT_EQ(At(Painter::Picture(), 5, 5), expected) << "round " << round;
    }
}

TEST_F(Drawing, OnlyChangesAreDrawn) {
    DrawItem& box = Box({0, 0, 10, 10}, Red);
    EXPECT_TRUE(Draw());
    EXPECT_FALSE(Draw());
    Fill(box, {20, 0, 10, 10}, Red);
    EXPECT_TRUE(Draw());
    // The old place must be black again, so moving a box also has to clear what it leaves.
    EXPECT_EQ(At(Painter::Picture(), 5, 5), "#000");
    EXPECT_EQ(At(Painter::Picture(), 25, 5), "#f00");
    box.SetVisible(false);
    EXPECT_TRUE(Draw());
    EXPECT_EQ(At(Painter::Picture(), 25, 5), "#000");
    box.SetVisible(true);
    EXPECT_TRUE(Draw());
    // Destroying an item counts as a change too. The reference box is dangling from here on and
    // must not be used.
    items.clear();
    EXPECT_TRUE(Draw());
    EXPECT_EQ(At(Painter::Picture(), 25, 5), "#000");
}

// Items grow, shrink and move between three buffers that each have to catch up with what they missed.
TEST_F(Drawing, ManyFramesOfGrowingAndMovingItemsStayRight) {
    DrawItem& text = Box({0, 0, 1, 1}, Red);
    DrawItem& still = Box({40, 0, 4, 4}, Blue);
    int height = 0;
    for (int frame = 0; frame < 40; frame++) {
        // Jumps between 0 and 12 quads, starting 0, 7, 1, 8, 2, so the item grows and shrinks in
        // turn and sometimes has no vertices at all.
        const size_t count = size_t(frame * 7 % 13);
        std::span<Vertex> v = text.Quads(count);
        for (size_t i = 0; i < v.size(); i++) {
            // The corners run bottom left, top left, top right, bottom right. Quad n covers x from
            // 2n to 2n + 2 and y from 0 to 4; vertex 6, for example, is the top right corner of
            // quad 1 at (4, 4).
            const float x = float(i / 4) * 2 + float(i % 4 >= 2) * 2, y = float(i % 4 == 1 || i % 4 == 2) * 4;
            v[i] = {{x, y}, {}, Green.Packed(), Vertex::NoTexture};
        }
        // Moves in every fifth frame only, to height 4 or 9. In the frames between, the blue box
        // must survive the changes of its neighbour. The assignment inside the call keeps the
        // height for the check below.
        if (frame % 5 == 4) Fill(still, {40, float(height = frame % 10), 4, 4}, Blue);
        Draw();
        // The picture is read in every third frame; the others are still drawn, so that changes
        // pile up between the checks.
        if (frame % 3) continue;
        const Pixels picture = Painter::Picture();
        // Looks at the middle of all 13 possible places, so quads left over from a longer frame
        // are found as well as missing ones.
        for (size_t i = 0; i < 13; i++)
            ASSERT_EQ(At(picture, int(i) * 2 + 1, 2), i < count ? "#0f0" : "#000")
                << "frame " << frame << ", quad " << i;
        ASSERT_EQ(At(picture, 41, height + 1), "#00f");
    }
}

TEST_F(Drawing, ColoursBlendAndTintAsTheyShould) {
    Box({0, 0, 64, 32}, White);
    Box({0, 0, 10, 32}, Red.WithAlpha(0.5f));
    Box({10, 0, 10, 32}, Red, Plain({1, 1, 1, 1}));
    Box({20, 0, 10, 32}, White, Plain({0.5f, 0, 0, 0.5f})); // premultiplied: half-transparent red
    DrawItem& grey = Box({30, 0, 10, 32}, Green);
    grey.SetShading(std::make_shared<Shading>("grey"));
    // The added colours need a black ground, since on the white box they would change nothing.
    // Blue plus red then gives "#f0f".
    Box({40, 0, 10, 32}, Color{0, 0, 0});
    DrawItem& added = Box({40, 0, 10, 32}, Blue);
    added.SetShading(std::make_shared<Shading>("additive"));
    DrawItem& addedAgain = Box({40, 0, 10, 32}, Red);
    addedAgain.SetShading(std::make_shared<Shading>("additive"));
    Draw();
    const Pixels p = Painter::Picture();
    EXPECT_EQ(At(p, 5, 5), "#f77");
    EXPECT_EQ(At(p, 15, 5), "#f00");
    EXPECT_EQ(At(p, 25, 5), "#f77");
    // Three equal channels show that the shading took the colour out of pure green, leaving its
    // brightness of about 0.6.
    EXPECT_EQ(At(p, 35, 5), "#999");
    EXPECT_EQ(At(p, 45, 5), "#f0f");
    EXPECT_EQ(At(p, 55, 5), "#fff");
}

TEST_F(Drawing, LeavesOutWhatAPictureHides) {
    const auto wall = Surface::FromSource(4, 4, SourceOf([] { return PixelsOf(Green); }));
    Box({0, 0, 10, 10}, Red);
    DrawItem& front = Box({0, 0, 64, 32}, White, wall);
    Draw();
    // The opaque wall covers the red box entirely, so one draw call is enough for two items.
    EXPECT_EQ(Painter::Figures().drawCalls, 1);
    EXPECT_EQ(At(Painter::Picture(), 5, 5), "#0f0");

    // Half transparent, the wall hides nothing any more: half green over red gives "#770", and
    // both items are drawn.
    Fill(front, {0, 0, 64, 32}, White.WithAlpha(0.5f), wall); // it fades
    Draw();
    EXPECT_EQ(Painter::Figures().drawCalls, 2);
    EXPECT_EQ(At(Painter::Picture(), 5, 5), "#770");

    // The wall is opaque again but starts at x = 8, so the red box shows in its first 8 columns
    // and can't be left out.
    Fill(front, {8, 0, 64, 32}, White, wall); // it moves away
    Draw();
    EXPECT_EQ(Painter::Figures().drawCalls, 2);
    EXPECT_EQ(At(Painter::Picture(), 5, 5), "#f00");
}

TEST_F(Drawing, MoreTexturesThanFitInOneDrawCall) {
    std::vector<std::shared_ptr<Surface>> textures;
    // The colours repeat after 12, but each entry is a surface of its own, so there are 20
    // different textures.
    for (int i = 0; i < 20; i++) textures.push_back(Plain({float(i % 3) / 2, float(i % 4) / 3, float(i % 2), 1}));
    for (int i = 0; i < 20; i++) Box({float(i) * 3, 0, 3, 3}, White, textures[size_t(i)]);
    Draw();
    EXPECT_EQ(Painter::Figures().drawCalls, 4);
    const Pixels p = Painter::Picture();
    // The hex digits of the channel steps above: halves for red, thirds for green, 0 or 1 for
    // blue. Box 5 has 5 % 3 = 2, 5 % 4 = 1 and 5 % 2 = 1, hence "#f5f".
    const char *r = "07f", *g = "05af", *b = "0f";
    for (int i = 0; i < 20; i++) EXPECT_EQ(At(p, i * 3 + 1, 1), std::string("#") + r[i % 3] + g[i % 4] + b[i % 2]) << i;
}

TEST_F(Drawing, ClipsCutAndMoveWithoutTouchingWhatTheyCut) {
    auto outer = std::make_shared<Clip>(), clip = std::make_shared<Clip>();
    outer->rect = {0, 0, 40, 10};
    clip->rect = {10, 0, 20, 32};
    // The two clips are intersected: x from 10 to 30 comes from the inner one, y from 0 to 10 from
    // the outer one. The three black pixels lie left, right and above of that.
    clip->outer = outer;
    Box({0, 0, 64, 32}, Red).SetClip(clip);
    Draw();
    Pixels p = Painter::Picture();
    EXPECT_EQ(At(p, 15, 5), "#f00");
    EXPECT_EQ(At(p, 5, 5) + At(p, 35, 5) + At(p, 15, 15), "#000#000#000");
    // Moved by 20, the inner clip spans x from 30 to 50, and the outer one still ends at 40. Pixel
    // (30, 0) is lost to the rounded corner, while (38, 9) stays because the outer clip has no
    // rounding.
    clip->placement.origin = {20, 0, 0};
    clip->rounding = 8;
    // The clip's fields are written directly and the item itself isn't touched, so without this
    // call the next Draw would have no change to notice.
    DrawItem::AnythingChanged();
    Draw();
    p = Painter::Picture();
    EXPECT_EQ(At(p, 38, 9), "#f00");
    EXPECT_EQ(At(p, 15, 5) + At(p, 30, 0) + At(p, 45, 5), "#000#000#000");
}

TEST_F(Drawing, ACanvasShowsWhatWasDrawnOnItTheRightWayUp) {
    auto canvas = Surface::Canvas(16, 16);
    DrawItem& onCanvas = Box({0, 0, 16, 4}, Green); // the lowest quarter
    onCanvas.SetLayers(2);
    Box({0, 0, 32, 32}, White, canvas);
    // The canvas comes first, so it is finished when the overlay shows it. Centred on (8, 8) with
    // a half height of 8, its camera maps one unit to one pixel. Layer bit 2 keeps the green box
    // out of the overlay.
    View views[2] = {{}, View::Overlay()};
    views[0].camera.origin = {8, 8};
    views[0].halfHeight = 8;
    views[0].layers = 2;
    views[0].target = canvas;
    views[0].background = Red;
    views[1].clear = true;
    Painter::Draw(views);
    const Pixels p = Painter::Picture(), c = canvas->Read();
    // The 16 pixels are shown at 32, so the 4 green rows become 8: y = 4 is green and y = 20 is
    // the red background.
    EXPECT_EQ(At(p, 5, 4) + At(p, 5, 20), "#0f0#f00");
    EXPECT_EQ(At(c, 5, 2) + At(c, 5, 10), "#0f0#f00");
}

TEST_F(Drawing, ACopyOfTheScreenShowsItAsItWas) {
    Box({0, 0, 64, 4}, Green);
    Draw();
    const auto copy = Surface::Canvas(Screen::Width(), Screen::Height());
    copy->CopyScreen();
    const Pixels p = Painter::Picture(), c = copy->Read();
    EXPECT_EQ(At(c, 5, 2) + At(c, 5, 10), At(p, 5, 2) + At(p, 5, 10));
    // Two different colours prove that the copy holds a picture; two equal blank ones could have
    // matched by accident.
    EXPECT_NE(At(c, 5, 2), At(c, 5, 10));
}

TEST_F(Drawing, PicturesWithASourceGiveWayAndComeBack) {
    int loads = 0;
    auto big = Surface::FromSource(256, 256, SourceOf([&]() -> std::optional<Pixels> {
                                       loads++;
                                       return Pixels{256, 256, std::vector<uint8_t>(256 * 256 * 4, 255)};
                                   }));
    auto missing = Surface::FromSource(8, 8, SourceOf([] { return std::nullopt; }));
    DrawItem& shown = Box({0, 0, 10, 10}, Red, big);
    Box({20, 0, 10, 10}, Red, missing);
    // Creating a surface and giving it to an item reads nothing; the source is first asked when
    // the picture is drawn. One whose source has nothing to give leaves its place black.
    EXPECT_EQ(loads, 0);
    Draw();
    EXPECT_EQ(loads, 1);
    const Pixels p = Painter::Picture();
    EXPECT_EQ(At(p, 5, 5) + At(p, 25, 5), "#f00#000");

    // The large picture takes 256 * 256 * 4 = 262144 bytes and breaks this budget alone, while the
    // other one with 16384 fits. Once hidden, the large one has to go.
    Surface::SetBudget(100000);
    shown.SetVisible(false);
    auto other = Surface::FromSource(64, 64, SourceOf([] {
                                         return Pixels{64, 64, std::vector<uint8_t>(64 * 64 * 4, 255)};
                                     }));
    DrawItem& moving = Box({40, 0, 10, 10}, Blue, other);
    for (int i = 0; i < 3; i++) {
        // Moves by a pixel each time, so that these frames really have something to draw.
        Fill(moving, {40, float(i), 10, 10}, Blue, other);
        Draw();
    }
    EXPECT_LT(Surface::UsedBytes(), 100000u);
    shown.SetVisible(true);
    Draw();
    // Showing it again asks the source a second time, which proves that it had been dropped.
    EXPECT_EQ(loads, 2);
    EXPECT_EQ(At(Painter::Picture(), 5, 5), "#f00");
    Surface::SetBudget(Surface::UsualBudget);
}

TEST_F(Drawing, ANewScreenHasTheLettersOfTheLast) {
    TextLayout text;
    text.Set("Oh", {}, {0, 0, 64, 32});
    DrawItem& item = *items.emplace_back(std::make_unique<DrawItem>());
    item.SetLayers(DrawItem::OverlayLayer);
    text.Draw(item, Matrix{});
    Draw();
    const Pixels before = Painter::Picture();
    // The alpha of the opaque background alone accounts for 64 * 32 = 2048 bytes of 255. The 100
    // beyond that must come from the letters.
    EXPECT_GT(std::ranges::count(before.rgba, 255), 64 * 32 + 100) << "something is written there";

    // The item keeps its vertices and the text isn't laid out again, so the new screen must have
    // the same letters at the same texture places. The screen stays open for the tests that
    // follow.
    Screen::Close();
    Screen::Open(Screen::Kind::Offscreen, 64, 32);
    Draw();
    EXPECT_EQ(Painter::Picture().rgba, before.rgba);
}

TEST_F(Drawing, PicturesArePreparedBesideTheGame) {
    Clock::SetByHand(0.1); // each delivery waits for the worker
    // Filled on the worker without a lock. The test looks at it after Deliver has waited for that
    // work.
    std::vector<std::thread::id> readers;
    const auto source = [&](Color color) {
        return Surface::FromSource(4, 4, SourceOf([&readers, color]() -> std::optional<Pixels> {
                                       readers.push_back(std::this_thread::get_id());
                                       return PixelsOf(color);
                                   }));
    };
    const auto red = source(Red), green = source(Green);
    const auto missing = Surface::FromSource(8, 8, SourceOf([] { return std::nullopt; }));
    int ready = 0;
    // The list may name a picture twice, hold one without a result and contain null. The action
    // still runs exactly once, and not before Deliver.
    Surface::Prepare({red, green, red, missing, nullptr}, Action<>([&] { ++ready; }));
    EXPECT_EQ(ready, 0);
    Background::Deliver();
    EXPECT_EQ(ready, 1);
    // A source that gave nothing no longer counts as missing: the word means still to be read, not
    // failed.
    EXPECT_FALSE(red->IsMissing() || green->IsMissing() || missing->IsMissing());
    Box({0, 0, 32, 32}, White, red);
    Box({32, 0, 32, 32}, White, green);
    ASSERT_TRUE(Draw());
    EXPECT_EQ(At(Painter::Picture(), 8, 8) + At(Painter::Picture(), 40, 8), "#f00#0f0");
    ASSERT_EQ(readers.size(), 2u); // drawing read nothing again
    EXPECT_NE(readers[0], std::this_thread::get_id());
    // With nothing left to read the action runs within the call, without another Deliver.
    Surface::Prepare({red}, Action<>([&] { ++ready; })); // it is there
    EXPECT_EQ(ready, 2);
    Clock::Reset();
}

TEST_F(Drawing, APictureIsAsSharpAsTheScreenShowsIt) {
    Clock::SetByHand(0.1);
    const auto page = PageOfThreeColors();
    // A round first delivers what earlier frames asked for and then draws, so a level requested by
    // one Draw can be seen in the next round.
    const auto frames = [](int count) {
        for (; count > 0; count--) {
            Background::Deliver();
            Draw();
        }
    };
    Box({0, 0, 1, 1}, White);
    Draw();
    DrawItem& item = Box({0, 0, 600, 600}, White, page);
    Draw();
    // Level 0 is the full size, 1 the half and 2 the quarter. The first frame makes do with the
    // smallest; the box of 600 units then settles at level 1, whose green shows which level is
    // really on the screen.
    EXPECT_EQ(page->Level(), 2) << "no frame waits for a large picture";
    frames(2);
    EXPECT_EQ(page->Level(), 1) << "it gets sharp though nothing moves";
    EXPECT_EQ(At(Painter::Picture(), 8, 8), "#0f0");

    // Five frames at double size are too few to load the full picture, whereas the 20 frames
    // further down are enough.
    Fill(item, {0, 0, 1200, 1200}, White, page);
    frames(5);
    Fill(item, {0, 0, 600, 600}, White, page);
    frames(20);
    EXPECT_EQ(page->Level(), 1) << "it only swelled for a moment";
    Fill(item, {0, 0, 1200, 1200}, White, page);
    frames(20);
    EXPECT_EQ(page->Level(), 0);
    EXPECT_EQ(At(Painter::Picture(), 8, 8), "#f00");

    // This budget is too small for even the quarter size, 300 * 300 * 4 = 360000 bytes, yet a
    // picture in view keeps its level. After the box shrinks, the full size is held for another 10
    // frames and given up within the 60 after those.
    Surface::SetBudget(1000);
    frames(60);
    EXPECT_EQ(page->Level(), 0) << "what is seen stays sharp";
    Fill(item, {0, 0, 600, 600}, White, page);
    frames(10);
    EXPECT_EQ(page->Level(), 0) << "it may grow again";
    frames(60);
    EXPECT_EQ(page->Level(), 1);
    Surface::SetBudget(Surface::UsualBudget);
    Clock::Reset();
}

TEST_F(Drawing, AStandInOutlastsTheBudgetAndShowsUntilItsPictureIsThere) {
    Clock::SetByHand(0.1);
    const auto page = PageOfThreeColors();
    page->KeepStandIn();
    Background::Deliver();
    Surface::SetBudget(1000);
    for (int i = 0; i < 3; i++) Draw();
    Box({0, 0, 600, 600}, White, page);
    Draw();
    const unsigned first = page->Name();
    EXPECT_TRUE(page->IsMissing() && first != 0);
    Background::Deliver();
    EXPECT_EQ(page->Level(), 1);
    EXPECT_NE(page->Name(), first);
    Surface::SetBudget(Surface::UsualBudget);
    Clock::Reset();
}

TEST_F(Drawing, WhatIsFarFromTheViewMakesRoomForWhatIsPrepared) {
    Clock::SetByHand(0.1);
    const auto page = [] { return Surface::FromSource(4, 4, SourceOf([] { return PixelsOf(Red); })); };
    const auto here = page(), left = page(), next = page();
    Box({0, 0, 10, 10}, White, here);
    DrawItem& leaving = Box({20, 0, 10, 10}, White, left);
    Draw();
    // At x = 500 the box is far outside the 64 pixels of the screen, although it still exists and
    // holds its picture.
    Fill(leaving, {500, 0, 10, 10}, White, left);
    for (int i = 0; i < 3; i++) Draw();
    // The limit is derived from what is in use now, so it doesn't depend on what else takes up
    // memory. With 7000 bytes in use it would be 8001, which puts the use just below seven
    // eighths.
    Surface::SetBudget(Surface::UsedBytes() * 8 / 7 + 1);
    Surface::Prepare({next}, {});
    Background::Deliver();
    EXPECT_EQ((std::array{here->IsMissing(), left->IsMissing(), next->IsMissing()}), (std::array{false, true, false}));

    Surface::SetBudget(1000);
    // No item shows the prepared picture. It is kept for these 30 frames despite the small budget,
    // and gone after 60 more.
    for (int i = 0; i < 30; i++) Draw();
    EXPECT_FALSE(next->IsMissing()) << "it is about to be shown";
    for (int i = 0; i < 60; i++) Draw();
    EXPECT_TRUE(next->IsMissing()) << "nobody came";
    Surface::SetBudget(Surface::UsualBudget);
    Clock::Reset();
}

TEST_F(Drawing, SlicedPicturesKeepTheirCorners) {
    SpriteArt art;
    art.page = Plain(White);
    art.size = {30, 30};
    art.inked = {0, 0, 30, 30};
    art.border = {10, 10, 10, 10};
    DrawItem item;
    auto x = [&](size_t i) { return item.Vertices()[i].position.x; };
    DrawSliced(item, art, {0, 0, 100, 60}, Matrix{}, White);
    // Nine parts of four vertices, column by column from the bottom left. Vertex 3 is the right
    // edge of the first part at x = 10, a third of the 30 wide art, and vertex 24 opens the last
    // column at 100 - 10 = 90.
    EXPECT_EQ(item.Vertices().size(), 36u);
    EXPECT_FLOAT_EQ(x(3), 10);
    EXPECT_FLOAT_EQ(item.Vertices()[3].uv.x, 1 / 3.f);
    EXPECT_FLOAT_EQ(x(24), 90);
    // Both side borders need 20 but have 10, so they are halved to 5. The same factor applies to
    // the height, though 60 would leave room enough.
    DrawSliced(item, art, {0, 0, 10, 60}, Matrix{}, White); // too narrow: the corners shrink and meet
    EXPECT_FLOAT_EQ(x(3), 5);
    EXPECT_FLOAT_EQ(item.Vertices()[1].position.y, 5) << "round ones stay round";

    // A frame always has its eight parts, whose vertices around the hole others move.
    DrawSliced(item, art, {0, 0, 100, 60}, Matrix{}, White, false);
    ASSERT_EQ(item.Vertices().size(), 32u);
    // For each corner of the hole, the vertices of the three parts that meet there. At (10, 10)
    // these are vertex 2 of the lower left part, 7 of the left one and 13 of the lower one. Code
    // that moves the hole relies on these numbers.
    const int corners[4][3] = {{2, 7, 13}, {6, 11, 16}, {19, 25, 28}, {14, 21, 24}};
    const Vector3 places[4] = {{10, 10}, {10, 50}, {90, 50}, {90, 10}};
    for (int c = 0; c < 4; c++)
        for (const int i : corners[c]) EXPECT_EQ(item.Vertices()[size_t(i)].position, places[c]) << i;
}

TEST_F(Drawing, FilledPicturesShowTheirPart) {
    SpriteArt art;
    art.page = Plain(White);
    art.size = {20, 20};
    art.inked = {0, 0, 20, 20};
    DrawItem& item = Box({0, 0, 1, 1}, White);
    struct Case {
        FillWay way;
        int origin;
        bool clockwise;
        float amount;
        const char* quarters; // which of bottom left, top left, top right, bottom right are seen
    };
    // The origin picks the edge where filling starts, for Radial360 with 0 at the bottom and 2 at
    // the top. A quarter clockwise from the top shows the top right, the other way round the top
    // left; three quarters clockwise from the bottom leave out the bottom right.
    for (const Case& c :
         {Case{FillWay::Horizontal, 0, true, 0.5f, "1100"}, Case{FillWay::Horizontal, 1, true, 0.5f, "0011"},
          Case{FillWay::Vertical, 1, true, 0.5f, "0110"}, Case{FillWay::Radial360, 2, true, 0.25f, "0010"},
          Case{FillWay::Radial360, 2, false, 0.25f, "0100"}, Case{FillWay::Radial360, 0, true, 0.75f, "1110"},
          Case{FillWay::Radial180, 0, true, 0.5f, "1100"}, Case{FillWay::Radial90, 0, true, 1, "1111"},
          Case{FillWay::Radial360, 1, true, 0, "0000"}}) {
        DrawFilled(item, art, {0, 0, 20, 20}, Matrix{}, White, c.way, c.origin, c.clockwise, c.amount);
        Draw();
        const Pixels p = Painter::Picture();
        std::string seen;
        // One pixel in each quarter, in the order of the digits above, placed off the middle lines
        // and diagonals where a cut could run.
        for (const auto& [x, y] : {std::pair{3, 6}, {3, 13}, {16, 13}, {16, 6}})
            seen += At(p, x, y) == "#fff" ? '1' : '0';
        EXPECT_EQ(seen, c.quarters) << int(c.way) << ' ' << c.origin << ' ' << c.amount;
    }
}

TEST(Png, ComesBackAndRefusesDamage) {
    // The second pixel is half transparent, so a change of its colour by its alpha would show in
    // the bytes.
    const Pixels pixels{2, 1, {255, 0, 0, 255, 0, 64, 0, 128}};
    std::vector<uint8_t> file = WritePng(pixels);
    EXPECT_EQ(ReadPng(file)->rgba, pixels.rgba);
    file.resize(file.size() / 2);
    EXPECT_FALSE(ReadPng(file));
    EXPECT_FALSE(ReadPng({}));
}

// ---------------------------------------------------------------------------------------------------- scenes

namespace {

// Writes down each call in order, so a test sees from one string how often and when visibility
// changed.
struct Watcher : Component {
    static void Describe(ClassInfo<Watcher>& c) { c.Base<Component>(); }
    void OnVisible() override { log += "in "; }
    void OnInvisible() override { log += "out "; }
    std::string log;
};

// Connects a world to the painter, so that world.Frame() also draws. The steps of the clock are
// fixed, which keeps frames independent of the real time.
struct SceneDrawing : Drawing {
    SceneDrawing() {
        Clock::SetByHand(1 / 60.0);
        DrawEachFrame(world);
    }
    // The sprites share one white picture owned by the fixture, so the colour given here is
    // exactly what a pixel shows.
    Ref<SpriteRenderer> Put(Color color, Vector3 at) {
        auto renderer = SceneObject::Create("sprite")->Add<SpriteRenderer>();
        renderer->SetSprite(sprite.get());
        renderer->SetColor(color);
        renderer->Object().SetPosition(at);
        return renderer;
    }
    World world;
    std::unique_ptr<Sprite> sprite = [] {
        Texture texture(Surface::FromPixels({100, 100, std::vector<uint8_t>(40000, 255)}));
        return Sprite::Of(texture); // one unit wide
    }();
};

} // namespace

TEST_F(SceneDrawing, TwoCamerasShowTheirOwnLayersSideBySide) {
    auto left = SceneObject::Create("left")->Add<Camera>(), right = SceneObject::Create("right")->Add<Camera>();
    // Layer 0 is seen by both cameras, 15 by the left and 16 by the right one. The left camera
    // fills the whole screen, and the right one covers its right half because of the higher depth.
    left->layers = 1 << 0 | 1 << 15;
    right->layers = 1 << 0 | 1 << 16;
    right->viewport = {0.5f, 0, 0.5f, 1.2f}; // what reaches above the screen is cut
    right->depth = 1;
    left->size = right->size = 1;
    Put(Red, {0, 0})->Object().layer = 15;
    Put(Green, {0, 0})->Object().layer = 16;
    Put(Blue, {0, 0.9f});
    world.Frame();
    const Pixels p = Painter::Picture();
    // Size 1 is half the height, so a unit has 16 pixels. The left camera puts red at x from 24 to
    // 40, of which 24 to 32 stays visible; the right one has its centre at 48.
    EXPECT_EQ(At(p, 28, 15), "#f00");
    EXPECT_EQ(At(p, 48, 15), "#0f0");
    EXPECT_EQ(At(p, 30, 30) + At(p, 48, 30), "#00f#00f");
    EXPECT_EQ(Camera::Main().Get(), left.Get());
    right->Object().tag = "MainCamera";
    EXPECT_EQ(Camera::Main().Get(), right.Get());

    // The right half is centred on (48, 16): (64 - 48) / 16 = 1 and (32 - 16) / 16 = 1, with z
    // kept. The local name hides the fixture's world, so no Frame can be called through it below.
    const Vector3 world = right->ScreenToWorld({64, 32, 5});
    EXPECT_EQ(world, Vector3(1, 1, 5));
    EXPECT_EQ(right->WorldToScreen(world), Vector3(64, 32, 5));
    EXPECT_EQ(right->WorldToViewport({0, 0, 0}), Vector3(0.5f, 0.5f, 0));
}

TEST_F(SceneDrawing, RenderersFollowTheirObjectsAndTellWhoSeesThem) {
    SceneObject::Create("camera")->Add<Camera>()->size = 1;
    auto renderer = Put(Red, {0, 0});
    auto watcher = renderer->Object().Add<Watcher>();
    world.Frame();
    EXPECT_TRUE(HasDrawn());
    world.Frame();
    EXPECT_FALSE(HasDrawn());
    renderer->Object().SetPosition({1, 0});
    world.Frame();
    const Pixels p = Painter::Picture();
    EXPECT_EQ(At(p, 32, 15) + At(p, 48, 15), "#000#f00");
    renderer->Object().SetPosition({10, 0});
    world.Frame();
    EXPECT_FALSE(renderer->IsVisible());
    // Four frames leave one entry of each kind: staying in view or moving within it calls nothing.
    EXPECT_EQ(watcher->log, "in out ");
}

// Without a camera no view of the scene clears the picture, yet the first place of the overlay box
// must not remain.
TEST_F(SceneDrawing, WhatNoCameraFillsShowsNothingOld) {
    DrawItem& box = Box({0, 0, 10, 10}, Red);
    world.Frame();
    Fill(box, {20, 0, 10, 10}, Red);
    world.Frame();
    const Pixels p = Painter::Picture();
    EXPECT_EQ(At(p, 5, 5) + At(p, 25, 5), "#000#f00");
}

TEST_F(SceneDrawing, GroupsAndLayersAreKeptTogether) {
    SortingLayers::Set({"Behind", "Default", "Front"});
    SceneObject::Create("camera")->Add<Camera>()->size = 1;
    auto low = Put(Red, {0, 0}), high = Put(Green, {0, 0});
    low->SetSortingOrder(100);
    const auto top = [&] {
        world.Frame();
        return At(Painter::Picture(), 32, 15);
    };
    EXPECT_EQ(top(), "#f00");
    auto group = SceneObject::Create("group")->Add<SortingGroup>();
    low->Object().SetParent(&group->Object());
    EXPECT_EQ(top(), "#f00");
    high->SetSortingOrder(1);
    EXPECT_EQ(top(), "#0f0"); // its order of 100 now counts within the group only
    // The sorting layer outranks the order, so the group in Front covers green despite its lower
    // order of 0, and Behind puts it below.
    group->SetSortingLayer("Front");
    EXPECT_EQ(top(), "#f00");
    group->SetSortingLayer("Behind");
    EXPECT_EQ(top(), "#0f0");
    // Removes the component but not its object. The red sprite stays where it is, and its own
    // order of 100 counts against the others again.
    group->Destroy();
    EXPECT_EQ(top(), "#f00");
    SortingLayers::Set({"Default"});
}

TEST_F(SceneDrawing, AFadeGroupTintsAllBelowItAndLeavesTheirOwnColours) {
    SceneObject::Create("camera")->Add<Camera>()->size = 1;
    Put(Blue, {0, 0});
    const auto front = Put(White, {0, 0});
    front->SetSortingOrder(1);
    const auto outer = SceneObject::Create("outer")->Add<FadeGroup>();
    const auto inner = SceneObject::Create("inner", &outer->Object())->Add<FadeGroup>();
    front->Object().SetParent(&inner->Object());
    const auto seen = [&] {
        world.Frame();
        return At(Painter::Picture(), 32, 15);
    };
    inner->SetTint(Red);
    EXPECT_EQ(seen(), "#f00");
    outer->SetAlpha(0.4f);
    // Alpha and tint of nested groups multiply: red at 0.4 over blue leaves 0.4 * 15 = 6 and 0.6 *
    // 15 = 9.
    EXPECT_EQ(seen(), "#609");
    outer->Destroy();
    inner->SetTint(White);
    // The sprite is plain white again, so the groups had not written their tint into its own
    // colour.
    EXPECT_EQ(seen(), "#fff");
}

TEST_F(SceneDrawing, AMaterialIsSharedUntilSomebodyWantsItsOwn) {
    SceneObject::Create("camera")->Add<Camera>()->size = 1;
    Material material("flash");
    auto a = Put(Blue, {-0.5f, 0}), b = Put(Blue, {0.5f, 0});
    a->SetMaterial(&material);
    b->SetMaterial(&material);
    // Asking for its own material separates b from the shared one, so the value set here reaches
    // neither the original nor a.
    b->OwnMaterial()->SetFloat("_Amount", 0);
    EXPECT_EQ(material.GetFloat("_Amount"), 1);
    EXPECT_NE(b->Material(), a->Material());
    world.Frame();
    // Pixel 24 is the middle of a, 32 - 0.5 * 16, which still uses the shared material.
    EXPECT_EQ(At(Painter::Picture(), 24, 15), "#00f");
}
