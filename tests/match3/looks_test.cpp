/*
 * Draws small scenes off screen and reads the pixels back, then checks painters by the state they
 * leave on their renderers. The grid tests share one picture, and Seen reduces a frame to six
 * letters, so a cell in the wrong place or with the wrong part of the picture shows up as text.
 * The painter tests need no screen: they build a component from XML, give it a colour or a mask
 * and look at its children.
 */
#include "engine/animation/particles.h"
#include "engine/draw/camera.h"
#include "engine/draw/drawing.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "match3/looks/bordered_tile.h"
#include "match3/looks/painters.h"
#include "match3/looks/sprite_grid.h"
#include "support/game_test.h"

#include <map>

namespace {

using engine::Sprite;

// A screen of 3 x 2 units, and a picture that fills it: red above, green below.
struct SpriteGrid : GameTest {
    // With three units across and two down, 100 pixels make one unit.
    static constexpr int Width = 300, Height = 200;
    // The screen is opened once for all tests of the suite and closed after the last.
    static void SetUpTestSuite() { engine::Screen::Open(engine::Screen::Kind::Offscreen, Width, Height); }
    static void TearDownTestSuite() { engine::Screen::Close(); }
    SpriteGrid() {
        engine::DrawEachFrame(world);
        Read<engine::Camera>(R"(<Camera size="1" background="#000000" position="0,0,-10"/>)");
        engine::Pixels pixels{Width, Height, std::vector<uint8_t>(Width * Height * 4)};
        // The quotient picks the channel: it is 0 for the first 30000 pixels, which makes them
        // red, and 1 for the rest, which makes them green. The last byte makes each one opaque.
        for (size_t i = 0; i < Width * Height; ++i)
            pixels.rgba[i * 4 + i / (Width * Height / 2)] = pixels.rgba[i * 4 + 3] = 255;
        picture = Sprite::Of(engine::Texture(engine::Surface::FromPixels(pixels)));
    }
    // The middle of each unit, the upper row first.
    std::string Seen() {
        // The frame has to be drawn before the picture is taken, or the last change wouldn't be in
        // it.
        Frame();
        const engine::Pixels screen = engine::Painter::Picture();
        std::string seen;
        for (const int y : {50, 150})
            for (const int x : {50, 150, 250}) {
                // Four bytes a pixel, row by row: the first sample, at 50, 50, is pixel 50 * 300 +
                // 50 = 15050 and starts at byte 60200.
                const uint8_t* pixel = &screen.rgba.at(size_t(y * Width + x) * 4);
                seen += pixel[0] > 200 ? 'r' : pixel[1] > 200 ? 'g' : '.';
            }
        return seen.insert(3, "/");
    }
    std::unique_ptr<Sprite> picture;
};

TEST_F(SpriteGrid, AMeshShowsEachChosenCellWithItsPartOfThePicture) {
    const auto grid =
        Read<SpriteGridMesh>(R"(<SpriteGridMesh with="MeshRenderer" CellSize="1,1" GridSizeX="3" GridSizeY="2"/>)");
    grid->SetSprite(picture.get());
    grid->CreateMesh();
    EXPECT_EQ(Seen(), ".../...");
    // The first index is the column, the second the row, counted from below: [0][0] is the green
    // cell at the lower left, and the other two are red ones in the upper row.
    grid->CellMap[0][0] = grid->CellMap[1][1] = grid->CellMap[2][1] = true;
    grid->CreateMesh();
    EXPECT_EQ(Seen(), ".rr/g..");
    // The offset leads from the cell to the middle of the grid. Cell 0, 1 has its middle at -1,
    // 0.5, which gives 1, -0.5.
    EXPECT_EQ(grid->GetOffsetInUnits(0, 1), Vector2(1, -0.5f));
}

TEST_F(SpriteGrid, AMaskCoversOnlyItsRectangleAndChangesWhenApplied) {
    // The rectangle leaves out the left third, so the two columns of the mask cover the second and
    // third units of the picture.
    const auto mask = Read<SpriteGridMask>(R"(<SpriteRenderer material="builtin/materials/masked" with="SpriteGridMask"
        GridSizeX="2" GridSizeY="2" PixelsPerCell="4" MaskRect="0.3334,0,0.6667,1"/>)");
    mask->SetSprite(picture.get());
    mask->SetCell(0, 0, true);
    mask->SetCell(1, 1, true);
    // Column 2 lies outside a mask two cells wide, and setting it must change nothing.
    mask->SetCell(2, 0, true);
    mask->Apply();
    EXPECT_EQ(Seen(), "..r/.g.");
    // Cells are only noted down until Apply, so the next picture is still the old one.
    mask->SetCell(1, 1, false);
    EXPECT_EQ(Seen(), "..r/.g.");
    mask->Apply();
    EXPECT_EQ(Seen(), ".../.g.");
    // Counted from the picture's lower left corner: 100 pixels are left of the mask and one cell
    // of 100 comes before this one.
    EXPECT_EQ(mask->GetOffsetInPixels(1, 1), Vector2(200, 100));
    EXPECT_EQ(mask->GetOffsetInUnits(1, 0), Vector2(-1, 0.5f));
}

using Painters = GameTest;

TEST_F(Painters, AnEffectTakesTheColoursThatItKnows) {
    const Color red{1, 0, 0}, blue{0, 0, 1};
    // Without sets the id is an index into colors, from 0, so 1 is red and 2 is past the end. With
    // sets it must equal a colorId, so 10 is found and 1 isn't. An id that isn't known ends in the
    // default colour, on the sprite and the particles alike.
    const struct {
        const char* useSets;
        int id;
        Color expected;
    } cases[] = {{"false", 1, red}, {"false", 2, {}}, {"false", -1, {}}, {"true", 10, blue}, {"true", 1, {}}};
    for (const auto& [useSets, id, expected] : cases) {
        const auto painter = Read<EffectPainter>(std::string(R"(<EffectPainter useSets=")") + useSets + R"("
            colors="#00ff00;#ff0000" renderers="look" particles="sparks">
            <colorSets><set colorId="10" color="#0000ff"/></colorSets>
            <SpriteRenderer name="look"/><ParticleSystem name="sparks" colors="#ffffff"/></EffectPainter>)");
        painter->SetColor(id);
        EXPECT_EQ(painter->GetInChildren<engine::SpriteRenderer>()->Color(), expected) << id;
        EXPECT_EQ(painter->GetInChildren<engine::ParticleSystem>()->colors.at(0), expected) << id;
    }
}

TEST_F(Painters, OnlyAPathHasAPictureForALoneCorner) {
    using Match3Engine::BorderedTile;
    // Counts the corner pictures switched on for a mask of neighbours. A new tile is read for each
    // call, so nothing remains from the mask before.
    const auto corners = [](const char* kind, int mask) {
        const auto tile = Read<BorderedTile>(std::string("<") + kind + R"( art="match3/AnimalRoad"/>)");
        tile->UpdateState(mask);
        const auto seen = tile->Object().GetAllInChildren<engine::SpriteRenderer>();
        return std::ranges::count_if(seen, &engine::SpriteRenderer::IsEnabled);
    };
    for (const char* kind : {"BorderedTile", "PathBorderedTile"}) {
        EXPECT_EQ(corners(kind, 0), 0);
        // One neighbour at a side needs the two corners on that side; with all eight bits set, the
        // four corners are on.
        EXPECT_EQ(corners(kind, BorderedTile::LEFT_TILE), 2);
        EXPECT_EQ(corners(kind, 255), 4);
    }
    EXPECT_EQ(corners("BorderedTile", BorderedTile::TOP_LEFT_TILE), 0);
    EXPECT_EQ(corners("PathBorderedTile", BorderedTile::TOP_LEFT_TILE), 1);
}

TEST_F(Painters, CornIsMostlyOfTheMiddleGroupAndOnlyOfTheSixFruits) {
    SpriteCollection collection;
    // Owns the sprites, while the collection keeps bare pointers to them, so it must live as long
    // as the painter uses them.
    std::vector<std::unique_ptr<Sprite>> sprites;
    for (const std::string group : {"a", "b", "c"}) {
        collection.list.push_back({group});
        for (int color = 0; color < 6; ++color)
            collection.list.back().sprites.push_back(
                sprites.emplace_back(std::make_unique<Sprite>(group + std::to_string(color), engine::SpriteArt()))
                    .get());
    }
    const auto painter =
        Read<CornPainter>(R"(<CornPainter renderer="look"><SpriteRenderer name="look"/></CornPainter>)");
    painter->spriteCollection = &collection;
    const auto look = painter->GetInChildren<engine::SpriteRenderer>();
    // Ids outside 0 to 5 must leave the renderer without a picture.
    for (const int id : {-1, 6, 10}) painter->SetColor(id);
    EXPECT_FALSE(look->Sprite());

    // A fixed seed makes the counts the same in every run.
    Random::Seed(1);
    std::map<std::string, int> seen;
    for (int i = 0; i < 1000; ++i) {
        painter->SetColor(4);
        ++seen[look->Sprite()->Name()];
    }
    // Three names in all means that only the group varies and the colour stays 4. The groups share
    // the draws as 1 : 2 : 1, so 250, 500 and 250 of 1000 are expected.
    EXPECT_EQ(seen.size(), 3u);
    EXPECT_NEAR(seen["a4"], 250, 60);
    EXPECT_NEAR(seen["b4"], 500, 60);
}

} // namespace
