/*
 * Checks small components on their own: a score that counts up, text effects, delays and fades,
 * the drag threshold, the drawing order of a figure and the mask of an avatar. Most tests read a
 * component from a short layout, let frames pass and look at its state. The text effects and the
 * mask are handed vertices directly, so their geometry can be worked out by hand.
 */
#include "data/components/small_components.h"
#include "engine/animation/animation.h"
#include "engine/animation/figure.h"
#include "engine/draw/renderer.h"
#include "engine/input/pointer_events.h"
#include "engine/ui/interface.h"
#include "support/game_test.h"
#include "ui/text/score_text_view.h"
#include "ui/text/text_effects.h"
#include "ui/widgets/ui_avatar_mask.h"

using engine::Text;

namespace {

struct SmallPartsTest : GameTest {
    SmallPartsTest() { engine::StartAnimation(world); }
    // Two rows that play one after the other, each for 0.45 seconds, above a common total. Only
    // the first has a pattern, "+{0}". InitScoreTextElement() has to run before the score is
    // updated.
    Ref<UIEndLevelScoreTextView> MakeScore() {
        const auto view = Read<UIEndLevelScoreTextView>(R"(<UIEndLevelScoreTextView name="score" scoreMainText="total">
            <scoreTextViewDatasList>
                <row scoreText="found" scoreBlock="found" textAnimDuration="0.45" scoreLocalizedText="+{0}"/>
                <row scoreText="time" scoreBlock="time" textAnimDuration="0.45"/>
            </scoreTextViewDatasList>
            <Text name="total"/><Text name="found"/><Text name="time"/></UIEndLevelScoreTextView>)");
        view->InitScoreTextElement();
        return view;
    }
    int calls = 0;
};

} // namespace

TEST_F(SmallPartsTest, TheScoreClimbsRowByRow) {
    const auto view = MakeScore();
    const auto& rows = view->scoreTextViewDatasList;
    // The two amounts are divided by the third number in whole numbers: 101 / 2 gives 50 and 7 / 2
    // gives 3, so the total ends at 53. The row has its text at once, while the total stays at 0
    // until the rows have played.
    view->UpdateScoreTextElement(101, 7, 2);
    EXPECT_EQ(rows[0].scoreText->GetText(), "+50");
    EXPECT_EQ(view->scoreMainText->GetText(), "Score: 0");
    view->ProcessBonusScores([&] { ++calls; });
    Frame(2);
    EXPECT_TRUE(rows[0].scoreBlock->IsActive() && !rows[1].scoreBlock->IsActive());
    Frame(5);
    EXPECT_TRUE(!rows[0].scoreBlock->IsActive() && rows[1].scoreBlock->IsActive());
    EXPECT_EQ(calls, 0);
    Frame(8);
    EXPECT_EQ(view->scoreMainText->GetText(), "Score: 53");
    EXPECT_EQ(calls, 1);

    // Dividing by zero has to be avoided: both rows then count as empty, and the callback comes
    // within the call, without a frame.
    view->UpdateScoreTextElement(101, 7, 0);
    view->ProcessBonusScores([&] { ++calls; });
    EXPECT_EQ(calls, 2) << "nothing to count";
}

TEST_F(SmallPartsTest, ASkippedScoreEndsAtItsTotal) {
    const auto view = MakeScore();
    view->UpdateScoreTextElement(1000, 500, 1);
    // Adds 100 where the skip below adds 1, so the final 1 shows that only the callback of the
    // skip ran; 101 would mean both did.
    view->ProcessBonusScores([&] { calls += 100; });
    Frame(2);
    view->SkipScoreAnim([&] { ++calls; });
    EXPECT_FALSE(view->scoreTextViewDatasList[0].scoreBlock->IsActive());
    // Long enough for the abandoned count to end, had it gone on, and to spoil the total or call
    // back.
    Frame(20);
    EXPECT_EQ(view->scoreMainText->GetText(), "Score: 1,500");
    EXPECT_EQ(calls, 1);
}

TEST_F(SmallPartsTest, AnArchRisesAndFallsWithoutStretching) {
    const auto arch = Read<ArchedText>(R"(<Text text="ooooo" size="400,60" with="ArchedText" hAlignment="Right"/>)");
    const auto quads = arch->Get<Text>()->GetLayout().Quads();
    // A copy for comparison, because ModifyMesh() changes the vertices in place.
    const std::vector<engine::Vertex> flat(quads.begin(), quads.end());
    std::vector<engine::Vertex> bent = flat;
    arch->ModifyMesh(bent);
    // Each letter has four vertices in a row, and the mean of two opposite corners is its centre.
    // With five equal letters, the third is the top of the arch and the first and last lie equally
    // low.
    const auto middle = [](const auto& v, int letter) {
        return (v[letter * 4].position + v[letter * 4 + 2].position) / 2;
    };
    EXPECT_GT(middle(bent, 2).y, middle(bent, 0).y + 5);
    EXPECT_NEAR(middle(bent, 0).y, middle(bent, 4).y, 0.5f);
    EXPECT_LT(bent[19].position.y, bent[16].position.y) << "the last one leans to the right";
    EXPECT_GT(middle(bent, 0).x, middle(flat, 0).x - 3) << "drawn in towards the right end";
    // The diagonal of the first letter keeps its length, so letters are moved and turned but not
    // scaled.
    EXPECT_NEAR((bent[2].position - bent[0].position).Length(), (flat[2].position - flat[0].position).Length(), 0.01f);
}

TEST_F(SmallPartsTest, AGradientReplacesTheColourAndKeepsAFade) {
    CustomGradient gradient;
    const uint32_t faded = Color{1, 0, 0, 0}.Packed();
    // Two heights, 0 and 10, are the ends of the gradient. The third vertex is at the top too but
    // is red with no opacity: its red is replaced and its alpha of 0 is kept.
    engine::Vertex corners[] = {{{0, 0}}, {{0, 10}}, {{0, 10}, {}, faded}};
    gradient.ModifyMesh(corners);
    EXPECT_EQ(corners[0].color, Color::Hex(0).Packed());
    EXPECT_EQ(corners[1].color, Color().Packed());
    EXPECT_EQ(corners[2].color, Color().WithAlpha(0).Packed());
}

TEST_F(SmallPartsTest, DelaysAndFadesCallTheirWiresUnlessCancelled) {
    // The wires make a chain on one object: the delay calls Hide, the fade takes 0.2 seconds, and
    // its end calls Invert(true), which leaves the object inactive.
    const auto delay = Read<DelayActivateComponent>(R"xml(<DelayActivateComponent name="hint" OnActivate="Hide"
        with="CanvasGroup AlphaSwitcherComponent InvertedToggleCheckmark" Panel="hint" Duration="0.2" OnHideEnd="Invert(true)"/>)xml");
    const auto group = delay->Get<engine::CanvasGroup>();
    delay->ActivateAfter(0.2f);
    // Cancelled before a frame has passed, so the fade never starts and the alpha is still 1 after
    // twelve frames.
    delay->CancelDelay();
    Frame(6);
    delay->Get<CustomTools::AlphaSwitcherComponent>()->Disable();
    Frame(6);
    EXPECT_EQ(group->Alpha(), 1);
    // Without a time the component's own delay applies: nothing has faded after 9 frames, and
    // after 15 both the delay and the fade are over.
    delay->Activate();
    Frame(9);
    EXPECT_EQ(group->Alpha(), 1);
    Frame(6);
    EXPECT_EQ(group->Alpha(), 0);
    EXPECT_FALSE(delay->Object().IsActive());
}

TEST_F(SmallPartsTest, AScreenSaysHowFarAFingerMayStray) {
    const float usual = engine::Pointers::DragThreshold();
    Read<EventSystemDragArea>("<EventSystemDragArea/>");
    Frame();
    EXPECT_EQ(engine::Pointers::DragThreshold(), 20);
    // Were the usual value 20 as well, the check above would prove nothing.
    EXPECT_NE(usual, 20);
    // The usual threshold is the lower bound: 1 is asked for and the usual value is kept.
    engine::Pointers::SetDragThreshold(1); // a hair's breadth on a dense screen
    EXPECT_EQ(engine::Pointers::DragThreshold(), usual);
}

TEST_F(SmallPartsTest, AFigureOnACanvasKeepsItsOrder) {
    engine::StartInterface(world);
    // The arm is written first but has the higher order, so the order in the layout alone would
    // fail. The hair has no order of its own and is drawn before the torso that contains it.
    const auto data = engine::FigureData::Read(R"(<figure><body>
        <MeshRenderer name="arm" sortingOrder="2"/><MeshRenderer name="torso" sortingOrder="1"><MeshRenderer name="hair"/></MeshRenderer>
        </body></figure>)",
                                               "test");
    const auto group = Read<engine::CanvasGroup>(R"(<Canvas with="CanvasGroup"><Figure name="girl"/></Canvas>)");
    group->GetInChildren<engine::Figure>()->SetData(data.get());
    Frame();
    // The places in the sequence are given out here, so they can only be read afterwards.
    engine::Renderer::UpdateAll();
    const auto place = [&](const char* part) {
        return group->Object().FindBelow(part)->Get<engine::Renderer>()->GetSorting().sequence;
    };
    EXPECT_LT(place("hair"), place("torso"));
    EXPECT_LT(place("torso"), place("arm"));
}

TEST_F(GameTest, AFaceIsARoundedSquareOfItsPicture) {
    engine::DrawItem item;
    const std::span<engine::Vertex> corners = item.Quads(1);
    const Vector2 places[] = {{0.2f, 0.9f}, {0.2f, 0.5f}, {0.6f, 0.5f}, {0.6f, 0.9f}}; // on a page
    for (int i = 0; i < 4; ++i) corners[i].uv = places[i];
    UIAvatarMask mask;
    for (const float radius : {0.f, 0.5f, 1.f}) {
        // ReplaceMesh() has left 17 vertices in the item, so each round starts again from one quad
        // with its picture coordinates. The positions aren't set, as the mask supplies them.
        item.Quads(1);
        for (int i = 0; i < 4; ++i) item.Edit()[i].uv = places[i];
        mask.radius = radius;
        mask.ReplaceMesh(item);
        const std::span<const engine::Vertex> vertices = item.Vertices();
        // One in the middle and 16 round the rim, four for each corner.
        ASSERT_EQ(vertices.size(), 17u);
        float area = 0;
        for (size_t i = 1; i < vertices.size(); ++i) {
            // The rim is closed: after vertex 16 comes vertex 1 again, not the middle at 0.
            const engine::Vertex &a = vertices[i], &b = vertices[i == 16 ? 1 : i + 1];
            // Positions from -50 to 50 map evenly onto the picture's part of the page: x = 50
            // gives 0.2 + 0.4 = 0.6. The other axis is flipped, so y = -50 gives 0.9 and y = 50
            // gives 0.5.
            EXPECT_NEAR(a.uv.x, 0.2f + 0.4f * (a.position.x + 50) / 100, 1e-5f);
            EXPECT_NEAR(a.uv.y, 0.9f - 0.4f * (a.position.y + 50) / 100, 1e-5f);
            // Twice the signed area of the triangle between the middle and two neighbours on the
            // rim; their halves add up to the whole area.
            const float piece = a.position.x * b.position.y - a.position.y * b.position.x;
            EXPECT_GE(piece, -1e-3f); // round the middle, in one direction
            area += piece / 2;
        }
        // A square, or the polygon of twelve points in a circle.
        if (radius == 0) {
            EXPECT_NEAR(area, 10'000, 1);
        }
        if (radius == 1) {
            // At full radius the arcs of neighbouring corners meet, so 16 points fall on 12
            // places. Twelve triangles with sides of 50 and an angle of 30 degrees have 625 each,
            // 7500 together.
            EXPECT_NEAR(area, 7500, 1);
        }
    }
}
