// What goes on round the plaza, and small figures that no scene has.
#include "support/garden_test.h"

#include "engine/draw/renderer.h"
#include "engine/ui/canvas.h"
#include "location/characters/base_character.h"
#include "location/characters/movement_controller.h"
#include "location/characters/shtick_control.h"
#include "location/decorations/decorations.h"
#include "location/decorations/pastimes.h"
#include "location/location_controller.h"
#include "story/scenarios/action_manager.h"

namespace {

// Takes the garden on to a later point of the story. Waits in these tests are written as seconds
// times 60 frames.
struct PlazaTest : GardenTest {
    PlazaTest() {
        // The progress is set before the load, so that the location can follow it.
        game->Locations()->CheatsProgress("music_3_thursday");
        game->Locations()->LoadLocation();
        Frame(30);
    }
    // A piece is a child of its square, so an empty square has none. The path must exist in the
    // scene.
    bool HasPiece(const std::string& square) const { return world.Find(square)->ChildCount() > 0; }
};

} // namespace

// Notes the order in which the four squares first get a piece: "SWsw" is Silas, Winifred, then the
// second square of each.
TEST_F(PlazaTest, TwoPlayChessInTurns) {
    std::string moves;
    const std::pair<const char*, char> squares[] = {{"chess/Silas/square_1", 'S'},
                                                    {"chess/Winifred/square_1", 'W'},
                                                    {"chess/Silas/square_2", 's'},
                                                    {"chess/Winifred/square_2", 'w'}};
    // A letter is added once, at first sight, so a piece that stays or comes back doesn't change
    // the string. Looking in every frame keeps a short-lived piece from being missed.
    for (int frame = 0; frame < 60 * 16; ++frame, Frame())
        for (const auto& [square, move] : squares)
            if (moves.find(move) == moves.npos && HasPiece(square)) moves += move;
    EXPECT_EQ(moves, "SWsw");
    Frame(60 * 60);
    for (const auto& [square, move] : squares)
        if (HasPiece(square)) {
            EXPECT_EQ(world.Find(square)->Child(0).LocalScale(), Vector3(1, 1, 1)) << "moves leave their marks on it";
        }
    // Whoever was away in the middle of a move plays on.
    SceneObject& chess = *world.Find("with_the_benches/chess");
    // Twelve seconds of absence interrupt the game wherever it happens to be. Nine seconds after
    // the return one of Silas's squares must hold a piece, whichever move was cut off.
    chess.SetActive(false);
    Frame(60 * 12);
    chess.SetActive(true);
    const Ref<SceneObject> square = world.Find("chess/Silas/square_1");
    Frame(60 * 9);
    EXPECT_TRUE(square->ChildCount() > 0 || HasPiece("chess/Silas/square_2"));
}

// Being near isn't enough to make the players fade, and the end of the scene isn't enough to bring
// them back: they return once she has left as well.
TEST_F(PlazaTest, TheyGiveWayToAScene) {
    const auto seen = world.Find("with_the_benches/chess")->Get<engine::FadeGroup>();
    game->Characters()->mainCharacter->Object().SetPosition(seen->Object().Position());
    Frame(30);
    EXPECT_EQ(seen->Alpha(), 1) << "she only passes by";
    const auto& scene = Assets::Scripts::Cutscene::ActionManager::Instance();
    // No script is started. The flag says that a scene runs, the pause holds it there, and both
    // are taken back before the next wait.
    scene->isRunning = true;
    scene->Pause(true);
    Frame(30);
    EXPECT_EQ(seen->Alpha(), 0);
    scene->Pause(false);
    scene->isRunning = false;
    Frame(30);
    EXPECT_EQ(seen->Alpha(), 0) << "she still stands at their place";
    game->Characters()->mainCharacter->Object().SetPosition({});
    Frame(30);
    EXPECT_EQ(seen->Alpha(), 1);
}

TEST_F(PlazaTest, TheDogFetchesItsBall) {
    const SceneObject& head = *world.Find("dog_with_ball/dog/trunk/head");
    // In the mouth the ball is a child of the head, so a change of parent marks the frames in
    // which it is away.
    const Ref<SceneObject> ball = &head.Child(0);
    const Vector3 mouth = ball->LocalPosition();
    float farthest = 0;
    int thrown = 0;
    for (int frame = 0; frame < 60 * 11; ++frame, Frame())
        if (ball->Parent() != &head) {
            ++thrown;
            // Local positions count from the current parent, so this distance isn't measured from
            // the head.
            farthest = std::max(farthest, ball->LocalPosition().x);
        }
    // 2.4 seconds make 144 frames, and three more or fewer are allowed.
    EXPECT_NEAR(thrown, 60 * 2.4, 3);
    EXPECT_GT(farthest, 1.5f);
    EXPECT_EQ(ball->LocalPosition(), mouth);
}

TEST_F(PlazaTest, TheCuckooLooksWhoItIs) {
    const SceneObject& door = *world.Find("cuckoo_clock/door_left");
    game->Characters()->mainCharacter->Object().SetPosition({30, 73});
    Frame(60 * 8); // whoever stood there is forgotten
    // The width of the closed door is the measure for both later checks: it must shrink by more
    // than 0.5 and then come back.
    const float shut = door.LocalScale().x;
    game->Characters()->mainCharacter->Object().SetPosition(world.Find("cuckoo_clock")->Position());
    Frame(60);
    EXPECT_LT(door.LocalScale().x, shut - 0.5f);
    // She hasn't moved, yet the door closes again: it answers her coming, not her staying.
    Frame(60 * 4);
    EXPECT_NEAR(door.LocalScale().x, shut, 0.01f);
}

TEST_F(PlazaTest, FiguresThatNoSceneHasRun) {
    const auto swing = Read<OscillatingMove>("<OscillatingMove/>");
    swing->StartMove(OscillatingMove::Side::Right);
    float widest = 0;
    for (int i = 0; i < 60; ++i, Frame()) widest = std::max(widest, swing->Object().LocalPosition().x);
    EXPECT_GT(widest, 0.7f);
    EXPECT_LT(widest, 1);
    // A second start to the same side leaves it at rest. The position is read after the call, so
    // only movement in the following frames would fail.
    swing->StartMove(OscillatingMove::Side::Right);
    const Vector3 stopped = swing->Object().LocalPosition();
    Frame(10);
    EXPECT_EQ(swing->Object().LocalPosition(), stopped);

    // The canvas gives the figure's rectangle something to be anchored in. The target must be met
    // exactly, not just nearly.
    const auto figure =
        Read<Component>(R"(<Canvas><ShtickControl name="figure" animator="figure" with="Animator"/></Canvas>)")
            ->Object()
            .Find("figure")
            ->Get<ShtickControl>();
    figure->MoveShtick({100, 0}, 1);
    Frame(60 * 3);
    EXPECT_EQ(figure->GetRectTr().AnchoredPosition(), (Vector2{100, 0}));

    const auto car = Read<CarObject>(R"(<CarObject name="car" with="MovementController"/>)");
    // Under the same parent as the main character, the car's coordinates count from the same
    // origin as hers.
    car->Object().SetParent(game->Characters()->mainCharacter->Object().Parent());
    car->SetPosition({10, 71});
    car->MovementController()->StepTo({14, 71}, 2, -1);
    Frame(60 * 6);
    EXPECT_NEAR(car->GetPosition().x, 14, 0.1f);
}
