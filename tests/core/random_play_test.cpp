/*
 * Plays the started game with a seeded stream of random touches, back keys, resizes, pauses and
 * resets, then checks that it still finds its way back to the garden. One generator, seeded by the
 * test parameter, feeds each choice, so a seed names one sequence of choices. After 6000 frames
 * the fingers that are still down are taken off, and windows are closed one at a time until only
 * the game's own interface is open.
 */
#include "engine/device/device.h"
#include "hidden_object/results/ho_exit_dialog.h"
#include "support/started_game.h"
#include "ui/windows/base_dialog.h"

#include <random>

namespace {

struct RandomPlay : StartedGame, testing::WithParamInterface<int> {
    RandomPlay() : random(GetParam()) { Clock::SetByHand(1 / 30.0); }
    ~RandomPlay() override { engine::Device::openAddress = usualOpening; }
    int Any(int count) { return int(random() % unsigned(count)); }
    void PressBack() {
        engine::Input::FeedKey(engine::Key::Back, true);
        Frame();
        engine::Input::FeedKey(engine::Key::Back, false);
    }
    void MoveAFinger() {
        using Phase = engine::Touch::Phase;
        // Nine times in ten it is finger 0, else one of the three, so fingers 1 and 2 each get one
        // turn in thirty.
        const int finger = Any(10) ? 0 : Any(3);
        Vector2& at = fingers[finger];
        // A finger that is up can only begin, and one that is down is lifted two times in three.
        // That keeps the order of phases one that real fingers could produce.
        const Phase phase = !down[finger] ? Phase::Began : Any(3) ? Phase::Ended : Phase::Moved;
        if (phase == Phase::Began) at = Vector2(float(Any(1280)), float(Any(720)));
        if (phase == Phase::Moved) at = at + Vector2(float(Any(200) - 100), float(Any(200) - 100));
        engine::Input::FeedTouch(finger, phase, at);
        down[finger] = phase != Phase::Ended;
    }
    std::string OpenWindows() {
        std::string names;
        for (const Ref<BaseDialog>& window : world.FindAll<BaseDialog>())
            if (!window->IsClosed()) names += window->Object().Name() + " ";
        return names;
    }

    // The stub goes in as this member is initialised, so that no random tap opens a real address;
    // the destructor puts the kept function back, since openAddress is shared by the whole
    // process.
    const std::function<bool(const std::string&)> usualOpening =
        std::exchange(engine::Device::openAddress, [](const std::string&) { return true; });
    std::mt19937 random;
    Vector2 fingers[3];
    bool down[3] = {};
};

} // namespace

// Whatever is touched in whatever order: nothing fails, and the way back into the garden stays open.
TEST_P(RandomPlay, AlwaysLeadsBackToTheGarden) {
    for (int frame = 0; frame < 6000; ++frame) {
        // Out of 1000 frames about 200 bring a touch, 3 the back key and one each a resize, a
        // pause and a reset. The rest just run.
        const int chance = Any(1000);
        if (chance < 200)
            MoveAFinger();
        else if (chance < 203)
            PressBack();
        else if (chance < 204)
            engine::Screen::Resize(Any(2) ? 1280 : 720, 720 + Any(2) * 300);
        else if (chance < 205) {
            world.Pause(true);
            world.Pause(false);
        } else if (chance < 206)
            game->Reset();
        Frame();
    }
    for (int finger = 0; finger < 3; ++finger)
        if (down[finger]) engine::Input::FeedTouch(finger, engine::Touch::Phase::Cancelled, fingers[finger]);
    // Each name is followed by a space, so "GameUI " means exactly one open window. Twelve rounds
    // bound the loop if some window refuses to close.
    for (int i = 0; i < 12 && OpenWindows() != "GameUI "; ++i) {
        // The back key never leaves a level.
        const auto exit = Windows()->GetWindow<HOExitDialog>(UIConstants::DIALOG_HO_EXIT);
        if (exit->IsOpened())
            exit->LeaveButtonClick();
        else
            PressBack();
        Frame(60);
    }
    EXPECT_EQ(OpenWindows(), "GameUI ");
}
// The upper end isn't included: the seeds are 1 to 5.
INSTANTIATE_TEST_SUITE_P(Seeds, RandomPlay, testing::Range(1, 6));
