/*
 * Plays one scripted round from the start scene and reports how long its frames and its waits are.
 * WholeRound takes one step of the journey in each frame and hands the frame's cost to RoundWatch,
 * which tells from the windows how far the round has come. Two clocks are at work: the cost of a
 * frame is processor time of this thread, while the waits are summed from the game's own clock.
 * The clock has to advance before the journey and the world take their step, and the watch looks
 * last, at the state they leave.
 */
#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "engine/app/app.h"
#include "engine/app/journey.h"
#include "engine/base/background.h"
#include "engine/draw/drawing.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"
#include "engine/input/input.h"
#include "game_classes.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

#include "bench/figure.h"

#include <cstdio>
#include <ctime>
#include <thread>

namespace {

// Counts only while this thread runs, so sleeping and the work of other threads are left out. One
// second and 500,000 ns give 1000.5.
double ThreadMilliseconds() {
    timespec t;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &t);
    return double(t.tv_sec) * 1e3 + double(t.tv_nsec) * 1e-6;
}

// A window that is not there yet counts as closed; GetWindow is asked only for one that HasWindow
// knows.
DialogState StateOf(const char* id) {
    return Windows()->HasWindow(id) ? Windows()->GetWindow(id)->State() : DialogState::Closed;
}

// What a player would feel of one round, frame by frame. A wait is the time in which no window moves and nothing flies.
struct RoundWatch {
    // The legs are passed in this order and never backwards; once Home, the watch stays there.
    enum class Leg { Playing, ToResult, Result, ToGarden, Home } leg = Leg::Playing;
    double toResult = 0, waitForResult = 0, toGarden = 0, waitForGarden = 0, longestFrame = 0;
    int longFrames = 0;

    void Frame(double milliseconds) {
        using namespace UIConstants;
        // Frames before the game has started, or under the scene's loading screen, count neither
        // as long frames nor towards a wait.
        if (!GameController::HasInstance() || !Game()->GameStarted() ||
            StateOf(WINDOW_SCENE_LOADING_SCREEN) != DialogState::Closed)
            return;
        longestFrame = std::max(longestFrame, milliseconds);
        longFrames += milliseconds > 16;
        if (milliseconds > 16)
            std::printf("%.0f ms under %s\n", milliseconds,
                        Windows()->GetActiveWindows().back()->Object().Name().c_str());

        // Read once for both tests below, so that ToGarden and Home cannot be reached in the same
        // frame.
        const DialogState screen = StateOf(WINDOW_HO_LOADING_SCREEN);
        if (leg == Leg::Playing && HOEnter().AllItemsCollected()) leg = Leg::ToResult;
        if (leg == Leg::ToResult && StateOf(DIALOG_END_LEVEL) != DialogState::Closed) leg = Leg::Result;
        if (leg == Leg::Result && screen != DialogState::Closed) leg = Leg::ToGarden;
        if (leg == Leg::ToGarden && screen == DialogState::Closed) leg = Leg::Home;

        // Added after the leg has been settled, so the frame in which a leg begins already belongs
        // to it.
        const double step = Clock::UnscaledDelta() * 1000;
        if (leg == Leg::ToResult) toResult += step;
        if (leg == Leg::ToResult && !Windows()->HasOpenedWindows() &&
            HOEnter().HiddenObjectController->FlyingItemsCount() == 0)
            waitForResult += step;
        if (leg == Leg::ToGarden) toGarden += step;
        // Only the fully open screen counts as waiting; while it opens or closes, something still
        // moves.
        if (leg == Leg::ToGarden && screen == DialogState::Open) waitForGarden += step;
    }
};

// Every frame is drawn, and none is shorter than on a screen, so that what is read beside the game takes its true time.
void WholeRound(benchmark::State& state) {
    using namespace engine;
    AddEngineClasses();
    AddGameClasses();
    AppOptions options;
    options.data = options.pictures = Files::DataFolder();
    options.journey = SOURCE_DIR "/bench/round.journey";
    RoundWatch watch;
    for (auto _ : state) {
        App app(options);
        Journey journey;
        journey.Read(options.journey);
        Painter::onlyForPictures = false;
        Background::takesItsTime = true;
        app.world.LoadScene("GameStart");
        for (bool goesOn = true; goesOn;) {
            // Reckoned from the start of this frame: one that takes 20 ms is followed at once by
            // the next, and the lost time is not caught up.
            const auto due = std::chrono::steady_clock::now() + std::chrono::microseconds(16'667);
            const double start = ThreadMilliseconds();
            Clock::NextFrame();
            goesOn = journey.Step();
            app.world.Frame();
            // Taken before Present and the sleep, so neither is part of the frame's cost.
            watch.Frame(ThreadMilliseconds() - start);
            if (HasDrawn()) Screen::Present();
            std::this_thread::sleep_until(due);
        }
        if (!journey.Failure().empty()) state.SkipWithError(journey.Failure().c_str());
        app.world.Quit();
        // Input and Clock are reset by hand, as their state does not belong to the app that ends
        // with this pass.
        Input::Reset();
        Clock::Reset();
    }
    state.counters["to_result_ms"] = watch.toResult;
    state.counters["wait_for_result_ms"] = watch.waitForResult; // at most 300
    state.counters["to_garden_ms"] = watch.toGarden;
    state.counters["wait_for_garden_ms"] = watch.waitForGarden; // at most 300
    state.counters["longest_frame_ms"] = watch.longestFrame;
    state.counters["frames_over_limit"] = watch.longFrames;
    state.counters["limit_ms"] = 16;
}
BENCHMARK(WholeRound)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
