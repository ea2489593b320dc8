/*
 * Feeds made-up finger and mouse events to the input classes and checks which clicks they tell of.
 * Play sends one press along a list of points, with a frame and a CheckInput after each event, and
 * writes down what the begin and end events say. Positions come back as hundredths of a world
 * unit; with the fixture's camera this equals pixels from the middle of the screen, so x = 520
 * reads as 20. Engine input and screen size are shared by the whole process, so the fixture sets
 * them up and puts them back.
 */
#include "core/input/input_controller.h"
#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/input/pointer_events.h"
#include "support/game_test.h"

using Phase = engine::Touch::Phase;

namespace {

struct TouchInputTest : GameTest {
    TouchInputTest() {
        engine::Screen::Resize(1000, 500); // a click may stray 20 pixels
        engine::Input::Reset();
        engine::Input::Start(world);
        SceneObject::Create("camera")->Add<engine::Camera>()->size = 2.5f; // 100 pixels a unit
    }
    ~TouchInputTest() override {
        engine::Input::Reset();
        engine::Screen::Resize(1280, 720);
    }
    // The finger goes through these points and is lifted at the last; answers "begin end" clicks.
    std::string Play(IInput& input, int finger, const std::vector<Vector2>& way) {
        std::string told;
        const Action<Vector3> begin(
            [&](Vector3 p) { told += "begin " + std::to_string(std::lround(p.x * 100)) + " "; });
        const Action<Vector3> end([&](Vector3 p) { told += "end " + std::to_string(std::lround(p.x * 100)) + " "; });
        input.beginClickEvent.Add(begin);
        input.endClickEvent.Add(end);
        const auto feed = [&](Phase phase, Vector2 point) {
            engine::Input::FeedTouch(finger, phase, point);
            Frame();
            input.CheckInput();
        };
        // The loop below starts with the first point again, so even a way of one point has a Moved
        // that goes nowhere.
        feed(Phase::Began, way.front());
        for (const Vector2 point : way) feed(Phase::Moved, point);
        feed(Phase::Ended, way.back());
        Frame();
        input.CheckInput();
        // Both actions write to the local text, so they must be gone from the events before Play
        // returns.
        input.beginClickEvent.Remove(begin);
        input.endClickEvent.Remove(end);
        return told;
    }
};

} // namespace

TEST_F(TouchInputTest, AClickIsAPressThatStaysNear) {
    const struct {
        std::vector<Vector2> way;
        const char *touch, *mouse;
    } cases[] = {
        {{{500, 250}}, "begin 0 end 0 ", "begin 0 end 0 "},
        {{{500, 250}, {520, 250}}, "begin 0 end 20 ", "begin 0 end 20 "}, // just as far as it may
        {{{500, 250}, {521, 250}}, "begin 0 ", "begin 0 "},
        {{{500, 250}, {700, 250}, {510, 250}}, "begin 0 end 10 ", "begin 0 "}, // strayed and came back
        {{{600, 250}}, "begin 100 end 100 ", "begin 100 end 100 "},            // and the next press is a new one
    };
    // One input of each kind serves all the cases, so a strayed press that left something behind
    // would spoil the next case.
    TouchInput touch;
    MouseInput mouse;
    for (const auto& c : cases) {
        // The two differ in the fourth case: touch compares only the lifting point, 10 pixels off,
        // while the mouse remembers that it was 200 pixels away.
        EXPECT_EQ(Play(touch, 1, c.way), c.touch);
        EXPECT_EQ(Play(mouse, engine::Input::MouseFinger, c.way), c.mouse);
    }
    EXPECT_EQ(touch.BeginClickScreenPosition(), (Vector2{600, 250}));
}

TEST_F(TouchInputTest, AQuickSwipeInASlowFrameIsNoClick) {
    TouchInput input;
    int clicks = 0;
    const Action<Vector3> end([&](Vector3) { ++clicks; });
    input.endClickEvent.Add(end);
    // All three phases arrive before the first frame, so the input has to notice the 200 pixels
    // without having seen the finger on its way.
    for (const auto& [phase, x] : {std::pair{Phase::Began, 500.f}, {Phase::Moved, 700.f}, {Phase::Ended, 700.f}})
        engine::Input::FeedTouch(1, phase, {x, 250});
    for (int frame = 0; frame < 3; ++frame) {
        Frame();
        input.CheckInput();
    }
    EXPECT_EQ(clicks, 0);
}

TEST_F(TouchInputTest, OnlyTheFirstFingerClicksAndNotWhileAControlIsSelected) {
    TouchInput input;
    engine::Input::FeedTouch(1, Phase::Began, {100, 100});
    Frame();
    // Finger 1 is still down, so finger 2 gets not even a begin.
    EXPECT_EQ(Play(input, 2, {{500, 250}}), "");
    engine::Input::FeedTouch(1, Phase::Ended, {100, 100});
    Frame(2);

    const Ref<SceneObject> control = SceneObject::Create("control");
    engine::Pointers::Select(control);
    // A selected control holds back only the end of the click; the begin is still told.
    EXPECT_EQ(Play(input, 1, {{500, 250}}), "begin 0 ");
    engine::Pointers::Select({});
    EXPECT_EQ(Play(input, 1, {{500, 250}}), "begin 0 end 0 ");
}

TEST_F(TouchInputTest, ASceneSharesOneInput) {
    SceneObject::Create("input")->Add<InputController>();
    Vector3 clicked;
    InputController::input->endClickEvent.Add(Action<Vector3>([&](Vector3 p) { clicked = p; }));
    InputController::input->SimulateInput({3, 4, 0});
    EXPECT_EQ(clicked, Vector3(3, 4, 0));
    // The pointer is static and would outlive this test's scene.
    InputController::input = nullptr;
}
