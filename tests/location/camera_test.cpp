/*
 * Plays touches, wheel steps and camera commands into a simulated garden, frame by frame, and
 * measures what the camera then shows. The gesture tests note with GroundAt which ground lies
 * under a screen point, feed Touch, let Frame pass and ask again, so they check what a player sees
 * and not the camera's inner values. Touches are fed before the Frame that should take them in.
 * Longer runs of frames let a glide or a zoom come to rest before the final comparison. The last
 * test needs no garden and checks how a camera polygon is chosen.
 */
#include "support/garden_test.h"

#include "core/scenes/scene_settings.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "story/scenarios/action_manager.h"

using Priority = CameraController::CommandPriority;

namespace {

// What is drawn of the garden.
constexpr Rect Garden{9.5f - 13, 73.5f - 10.6f, 26, 18.1f}; // with the lane

// Measures the straight distance, so an error on both axes adds up. A failure prints a alone and
// names this line, not the caller's, and the test goes on afterwards.
void ExpectNear(Vector2 a, Vector2 b, float most) { EXPECT_LT((a - b).Length(), most) << a.x << "," << a.y; }

} // namespace

// Checked after each of the twenty steps, so a view that lags behind the finger and catches up
// later would fail too.
TEST_F(GardenTest, TheGroundStaysUnderTheFinger) {
    Vector2 finger{640, 360};
    const Vector2 ground = GroundAt(finger);
    Touch(1, Phase::Began, finger);
    Frame();
    for (int i = 0; i < 20; ++i) {
        Touch(1, Phase::Moved, finger += Vector2{6, 1});
        Frame();
        ExpectNear(GroundAt(finger), ground, 0.001f);
    }
    // Two frames without a move bring the finger's speed to nothing. Without them the lift would
    // count as a flick, as in the next test.
    Frame(2);
    // At rest when it is lifted, the view stays where it is.
    Touch(1, Phase::Ended, finger);
    Frame(60);
    ExpectNear(GroundAt(finger), ground, 0.02f);
}

TEST_F(GardenTest, AFlickedViewGlidesOn) {
    Vector2 finger{640, 360};
    const Vector2 ground = GroundAt(finger);
    Touch(1, Phase::Began, finger);
    Frame();
    for (int i = 0; i < 4; ++i) {
        Touch(1, Phase::Moved, finger += Vector2{4, 0});
        Frame();
    }
    // The short last move must not set the speed of the glide: one pixel a frame would give 1 * 60
    // * 0.3 = 18 pixels instead of 72.
    Touch(1, Phase::Moved, finger += Vector2{1, 0}); // and lifted in the middle of a frame
    Touch(1, Phase::Ended, finger);
    Frame(120);
    // 0.3 seconds more at 4 pixels a frame.
    const float glide = 4 * 60 * 0.3f;
    // The finger is lifted at 640 + 16 + 1 = 657, so the ground first touched must come to rest at
    // 657 + 72 = 729 pixels.
    ExpectNear(GroundAt(finger + Vector2{glide, 0}), ground, 0.02f);
}

// Goes through five screens, four corners and two wheel directions, 40 drags in all. Garden spans
// x from -3.5 to 22.5 and y from 62.9 to 81.
TEST_F(GardenTest, NoScreenSeesPastTheGarden) {
    for (const auto& [width, height] : {std::pair{1024, 768}, {1280, 720}, {2400, 1080}, {2520, 1080}, {2400, 700}}) {
        engine::Screen::Resize(width, height);
        // Comes after Resize, so that the limits are worked out for the new screen.
        camera->InitCameraConstraints();
        for (const Vector2 corner : {Vector2{0, 0}, {1, 0}, {0, 1}, {1, 1}})
            for (const float wheel : {1.f, -1.f}) {
                // Dragged as far as it goes, and zoomed at the edge.
                const Vector2 size{float(width), float(height)};
                Touch(1, Phase::Began, size * corner);
                Frame();
                for (int i = 1; i <= 10; ++i) {
                    // Runs from one corner to the opposite one in ten steps. On 1280x720 the
                    // corner {1, 0} gives a drag from (1280, 0) to (0, 720).
                    Touch(1, Phase::Moved, Lerp(size * corner, size * (Vector2{1, 1} - corner), float(i) / 10));
                    Frame();
                }
                Touch(1, Phase::Ended, size * (Vector2{1, 1} - corner));
                for (int i = 0; i < 90; ++i) {
                    // The wheel turns in the first 12 frames only; the other 78 let zoom and glide
                    // run out. The edges are checked in each of them, so a brief overshoot fails
                    // as well.
                    if (i < 12) engine::Input::FeedWheel({0, wheel});
                    Frame();
                    // The view is an upright rectangle, so its lower left and upper right corners
                    // are enough to know all four edges.
                    const Vector2 low = GroundAt({0, 0}), high = GroundAt(size);
                    ASSERT_GE(low.x, Garden.x) << width << "x" << height;
                    ASSERT_GE(low.y, Garden.y) << width << "x" << height;
                    ASSERT_LE(high.x, Garden.Right()) << width << "x" << height;
                    ASSERT_LE(high.y, Garden.Top()) << width << "x" << height;
                }
            }
    }
}

TEST_F(GardenTest, ASceneOnAnUprightScreenSeesTheVergeWhileItPlays) {
    // The lower edge of the view: size is half the height an orthographic camera shows.
    const auto low = [&] { return camera->Object().Position().y - camera->MainCamera()->size; };
    // A y of 50 lies far below the garden, so the limits stop the view at the lowest place they
    // allow.
    const auto lookDown = [&] { camera->MoveCameraByTargetPositionImmediately({9.5f, 50}, Priority::Default); };
    for (const bool isUpright : {false, true}) {
        if (isUpright)
            engine::Screen::Resize(720, 1280);
        else
            engine::Screen::Resize(1280, 720);
        camera->InitCameraConstraints();
        lookDown();
        Frame(2);
        const float edge = low();
        // Has to come before lookDown, which is then held by the widened limit. On the wide screen
        // it must change nothing.
        camera->SeeVerge();
        lookDown();
        Frame();
        EXPECT_NEAR(low(), isUpright ? edge - camera->verge : edge, 0.2f);
        Frame(90); // no scene plays
        EXPECT_NEAR(low(), edge, 0.01f);
    }
}

// The screen stays 720 pixels wide and only its height changes. To show the same width at 1600 as
// at 1280, the camera's size has to grow by 1600 / 1280 = 1.25.
TEST_F(GardenTest, ASceneIsAsWideOnATallPhone) {
    const auto& scene = Assets::Scripts::Cutscene::ActionManager::Instance();
    scene->isRunning = true;
    const auto seen = [&] {
        // Updates the camera alone. A whole Frame could end the scene, which has nothing to play.
        camera->OnLateFrame();
        return GroundAt({720, 0}).x - GroundAt({0, 0}).x;
    };
    const auto width = [&](int height) {
        engine::Screen::Resize(720, height);
        camera->ZoomCameraByScene(1, true, false);
        return seen();
    };
    const float usual = width(1280);
    EXPECT_NEAR(width(1600), usual, 0.01f);
    const float zoom = camera->GetCurrentZoomValue(); // a look is chosen meanwhile
    camera->ZoomCamera(2, true, false);
    // The width seen goes down as the zoom goes up: twice the zoom shows half as much.
    EXPECT_NEAR(seen(), usual * zoom / 2, 0.01f);
    camera->ZoomCamera(zoom, true, false);
    EXPECT_NEAR(seen(), usual, 0.01f);
    // Pim's valley has nothing below that a higher view could show.
    camera->verge = 0;
    // With no verge to show, the size stays as it was, and the width shrinks to 1280 / 1600 = 0.8
    // of the usual one.
    EXPECT_NEAR(width(1600), usual * 1280 / 1600, 0.01f);
    camera->ZoomCamera(0.1f, true, false);
    // Called for its camera update; the width it returns is not needed.
    seen();
    EXPECT_LE(camera->MainCamera()->size, camera->maxOrthographicSize + 0.01f);
    // The player's own view is as before.
    scene->isRunning = false;
    Frame(120);
    EXPECT_LE(camera->MainCamera()->size, camera->maxOrthographicSize + 0.01f);
}

TEST_F(GardenTest, WhoHasLookedAtLooksOnATallPhoneIsAsCloseAsBefore) {
    engine::Screen::Resize(720, 1600);
    camera->ZoomCamera(1.5f, true, false);
    Frame(2);
    const float size = camera->MainCamera()->size;
    // Hands the current zoom back as a quest's wish. The value read must mean the same when it is
    // set, or the view would jump on a tall screen.
    camera->ZoomCameraByQuest(camera->GetCurrentZoomValue(), false, false);
    Frame(120);
    EXPECT_NEAR(camera->MainCamera()->size, size, 0.01f);
}

// The rectangle runs from 0 to 30 and from 60 to 80, but it is the centre of the view that gets
// clamped, so half the view is taken off at each side. With a half height of 5, a target of y 100
// would end at 75. A target with room all round comes back unchanged.
TEST_F(GardenTest, ARectangleKeepsTheWholeViewInside) {
    RectCameraConstraints yard({0, 60, 30, 20});
    yard.Init(*camera);
    const float y = camera->MainCamera()->size, x = y * camera->MainCamera()->Aspect();
    ExpectNear(yard.ClampTargetPosition({-50, 70}), {x, 70}, 0.001f);
    ExpectNear(yard.ClampTargetPosition({15, 100}), {15, 80 - y}, 0.001f);
    ExpectNear(yard.ClampTargetPosition({15, 70}), {15, 70}, 0.001f);
}

TEST_F(GardenTest, ADragGoesALittlePastTheEdgeAndComesBack) {
    // An x of -100 is out of reach, so the view stops at the left edge, and that place is read
    // below instead of being written down.
    camera->MoveCameraByTargetPositionImmediately({-100, 73.5f}, Priority::Default);
    Frame(3);
    const float edge = camera->Object().Position().x;
    Touch(1, Phase::Began, {200, 360});
    Frame();
    Touch(1, Phase::Moved, {900, 360});
    Frame(60);
    // While the finger holds, 700 pixels of drag get no farther than the tolerance allows.
    EXPECT_NEAR(camera->Object().Position().x, edge - camera->maxToleranceForCameraMovement, 0.02f);
    Touch(1, Phase::Ended, {900, 360});
    Frame(90);
    EXPECT_NEAR(camera->Object().Position().x, edge, 0.02f);
}

TEST_F(GardenTest, AFingerOnTheInterfaceLeavesTheViewAlone) {
    const Ref<SceneObject> hud = SceneObject::Create("HUD");
    hud->Add<engine::Canvas>();
    const Ref<engine::Image> button = SceneObject::Create("button", hud.Get())->Add<engine::Image>();
    button->Transform().SetSize({200, 200});
    Frame(2);
    const Vector3 before = camera->Object().Position();
    Touch(1, Phase::Began, {640, 360});
    Frame();
    // The finger travels 440 pixels, more than the button's width of 200. Where the touch began
    // decides, not where the finger is now.
    for (float x = 640; x < 1100; x += 20) { // also when it slides off it
        Touch(1, Phase::Moved, {x, 360});
        Frame();
    }
    Touch(1, Phase::Ended, {1100, 360});
    Frame(30);
    EXPECT_EQ(camera->Object().Position(), before);
}

TEST_F(GardenTest, TwoFingersZoomRoundThePointBetweenThem) {
    // The pinch aims at a quarter of the size; the lower limit is moved out of its way.
    camera->minOrthographicSizeTouch = 0.1f;
    const float size = camera->MainCamera()->size;
    const Vector2 middle{500, 300}, ground = GroundAt(middle);
    const auto pinch = [&](float distance, Phase phase) {
        Touch(1, phase, middle - Vector2{distance / 2, 0});
        Touch(2, phase, middle + Vector2{distance / 2, 0});
    };
    pinch(200, Phase::Began);
    Frame(2);
    pinch(400, Phase::Moved);
    Frame(90);
    // The fingers go from 200 to 400 pixels apart, a ratio of 2, so the size is divided by 2 * 2 =
    // 4.
    EXPECT_NEAR(camera->MainCamera()->size, size / 4, 0.01f); // by the square
    ExpectNear(GroundAt(middle), ground, 0.02f);
    // One that stays drags from there.
    Touch(2, Phase::Ended, middle + Vector2{200, 0});
    Frame(2);
    // The remaining finger is at (300, 300), where the pinch left it. The ground is read anew
    // here, because the zoom has changed what lies under it.
    const Vector2 finger = middle - Vector2{200, 0}, under = GroundAt(finger);
    Touch(1, Phase::Moved, finger + Vector2{40, 0});
    Frame(30);
    ExpectNear(GroundAt(finger + Vector2{40, 0}), under, 0.02f);
}

// The fingers are lifted while the zoom is still on its way. What is left of it must still turn
// about the middle of the pinch, though nothing touches the screen any more.
TEST_F(GardenTest, AQuickPinchEndsWhereItWasMade) {
    const Vector2 middle{500, 300}, ground = GroundAt(middle);
    for (const auto& [phase, distance] :
         {std::pair{Phase::Began, 200.f}, {Phase::Moved, 260.f}, {Phase::Ended, 260.f}}) {
        Touch(1, phase, middle - Vector2{distance / 2, 0});
        Touch(2, phase, middle + Vector2{distance / 2, 0});
        Frame(2);
    }
    const float size = camera->MainCamera()->size;
    Frame(90);
    EXPECT_LT(camera->MainCamera()->size, size - 0.1f) << "it comes to rest softly";
    ExpectNear(GroundAt(middle), ground, 0.02f);
}

// Only the second finger moves, so the middle of the pinch moves too. Afterwards the first drags
// 120 pixels while the zoom runs out, and the ground has to stay under it in each frame.
TEST_F(GardenTest, AFingerThatStaysAfterAPinchKeepsItsGround) {
    Vector2 finger{500, 300};
    for (const auto& [phase, distance] : {std::pair{Phase::Began, 200.f}, {Phase::Moved, 300.f}}) {
        Touch(1, phase, finger);
        Touch(2, phase, finger + Vector2{distance, 0});
        Frame(2);
    }
    Touch(2, Phase::Ended, finger + Vector2{300, 0});
    Frame(2);
    const Vector2 ground = GroundAt(finger);
    const float size = camera->MainCamera()->size;
    for (int i = 0; i < 60; ++i) {
        Touch(1, Phase::Moved, finger += Vector2{2, 0});
        Frame();
        ExpectNear(GroundAt(finger), ground, 0.02f);
    }
    // Shows that the zoom was still running during the drag; otherwise the loop would have tested
    // a plain drag.
    EXPECT_LT(camera->MainCamera()->size, size - 0.1f);
}

// A command is heard when its priority is at least the minimum. The cases put Default below FUE,
// Drag not below FUE, and High above Drag.
TEST_F(GardenTest, OnlyCommandsOfEnoughPriorityAreHeard) {
    const struct {
        Priority least, command;
        bool moves;
    } cases[] = {{Priority::Default, Priority::Default, true},
                 {Priority::FUE, Priority::Default, false},
                 {Priority::FUE, Priority::Drag, true},
                 {Priority::High, Priority::Drag, false}};
    for (const auto& c : cases) {
        // Lowered first, so that the minimum of the case before cannot keep the view from
        // returning to its start.
        camera->MinCommandPriority = Priority::Default;
        camera->MoveCameraByTargetPositionImmediately({9.5f, 73.5f}, Priority::High);
        Frame(2);
        camera->MinCommandPriority = c.least;
        camera->MoveCameraByTargetPosition({10.5f, 73.5f}, camera->defaultLerpValue, c.command);
        Frame(90);
        EXPECT_NEAR(camera->Object().Position().x, c.moves ? 10.5f : 9.5f, 0.01f);
    }
}

// Zoom and move are ordered in the same frame. The target must be limited by the size the zoom
// will reach, not by the size at the moment of the order.
TEST_F(GardenTest, AQuestMovesAndZoomsAtOnceAndEndsWhereItAimed) {
    camera->ZoomCamera(1, true, false);
    Frame(2);
    // Out of reach at this size, but not at the next.
    const Vector3 place{0, 78.4f};
    camera->ZoomCameraByQuest(2, false, false);
    camera->MoveCameraByQuestTargetPosition(place, 1, Priority::Default);
    Frame(90);
    EXPECT_NEAR(camera->GetCurrentZoomValue(), 2, 0.01f);
    ExpectNear(camera->Object().Position().XY(), camera->GetPosition().XY(), 0.01f);
    // The highest y the centre can have: the top at 80.6 less half the view's height. The place at
    // 78.4 is reached in full if the size is 2.2 or less.
    const float bottom = 73.5f + 7.1f - camera->MainCamera()->size;
    EXPECT_NEAR(camera->GetPosition().y, std::min(place.y, bottom), 0.01f);
}

TEST(CameraPolygonTest, TheFirstThatHoldsCountsElseTheLast) {
    CameraPolygonSettings settings;
    EXPECT_EQ(settings.GetAvailable(), nullptr);
    ConditionNode no;
    Condition never;
    never.conditions = {&no};
    // An entry without a condition counts as holding, so "now" wins over "late" by coming first.
    // Once no condition holds, the last entry is taken in spite of its own.
    settings.cameraPolygons = {
        {.locationName = "early", .condition = &never}, {.locationName = "now"}, {.locationName = "late"}};
    EXPECT_EQ(settings.GetAvailable()->locationName, "now");
    settings.cameraPolygons[1].condition = &never;
    settings.cameraPolygons[2].condition = &never;
    EXPECT_EQ(settings.GetAvailable()->locationName, "late");
    // Compares addresses: the entry itself is returned, not a copy. The name has to match in upper
    // and lower case.
    EXPECT_EQ(settings.GetByName("now"), &settings.cameraPolygons[1]);
    EXPECT_EQ(settings.GetByName("Now"), nullptr);
}
