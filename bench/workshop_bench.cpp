/*
 * Measures three waits in the game and its editor: opening the cheats dialog, building the
 * workshop scene, and one frame of dragging. Each benchmark drives real frames by hand and reports
 * a limit in milliseconds beside its time. The two workshop benchmarks share MakersBench, which is
 * ready for input once its constructor returns.
 */
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "devtools/authoring/upload_to_scene.h"
#include "devtools/authoring/workshop.h"
#include "devtools/cheats/asleep.h"
#include "engine/draw/renderer.h"
#include "ui/windows/ui_main_controller.h"

#include "bench/garden.h"

namespace {

// The testers' panel with its hundred quests, for the first time or again: two frames.
void OpenTheTestersPanel(benchmark::State& state) {
    Asleep::isListed = true;
    Garden garden;
    ResourceManager::GetGeneralSettings()->CheatMode = true;
    for (int i = 0; i < 30; ++i) garden.Frame(); // the garden itself is drawn for the first time
    const auto open = [] { Windows()->GetWindow("CheatsDialog")->Open(); };
    // With the argument 1 the panel is opened and closed once before the timing starts, so the
    // loop below measures a second opening.
    if (state.range(0)) {
        open();
        for (int i = 0; i < 60; ++i) garden.Frame();
        Windows()->GetWindow("CheatsDialog")->CloseImmediately();
        for (int i = 0; i < 60; ++i) garden.Frame();
    }
    for (auto _ : state) {
        open();
        garden.Frame();
        garden.Frame();
    }
    state.counters["limit_ms"] = 33;
}
BENCHMARK(OpenTheTestersPanel)
    ->ArgName("again")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(1)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

// The makers' bench with a room on it.
struct MakersBench {
    // Frames run until the workshop says it is shown, so the constructor does not return before
    // that.
    MakersBench() {
        AddEngineClasses();
        AddGameClasses();
        Workshop::wanted = "ho_3_greenhouse";
        app = std::make_unique<App>(Offscreen());
        Painter::onlyForPictures = false;
        app->world.LoadScene("Workshop");
        while (!Workshop::Shown()) Frame();
        Frame();
    }
    // Input and Clock are reset because their state is not part of the app and would reach the
    // next benchmark.
    ~MakersBench() {
        app->world.Quit();
        Input::Reset();
        Clock::Reset();
    }
    void Frame() {
        Clock::NextFrame();
        app->world.Frame();
        Screen::Present();
    }
    std::unique_ptr<App> app;
};

void LayARoomOntoTheBench(benchmark::State& state) {
    // Held outside the loop, so that tearing the bench down is not timed.
    std::unique_ptr<MakersBench> bench;
    for (auto _ : state) bench = std::make_unique<MakersBench>();
    state.counters["limit_ms"] = 1000;
}
BENCHMARK(LayARoomOntoTheBench)->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);

// A frame in which a thing follows the finger. That is never lifted, so nothing is written.
void CarryAThingOnTheBench(benchmark::State& state) {
    MakersBench bench;
    const auto touch = [&](Touch::Phase phase, Vector2 at) {
        Input::FeedTouch(1, phase, at);
        bench.Frame();
    };
    // Some thing that lies between the panels.
    Vector2 start;
    for (const auto& thing : bench.app->world.FindAll<QZ::HOEditor::HiddenObjectMBForEditor>()) {
        start = Camera::Main()->WorldToScreen(thing->GetInChildren<SpriteRenderer>()->Bounds().Center()).XY();
        if (start.x > 300 && start.x < 900 && start.y > 200 && start.y < 500) break;
    }
    touch(Touch::Phase::Began, start);
    // An active mark is the sign that the touch picked something up; otherwise the loop would time
    // empty frames.
    if (!bench.app->world.Find("bench/mark")->IsActive()) return state.SkipWithError("nothing is carried");
    int frame = 0;
    double longest = 0;
    for (auto _ : state) {
        // The finger moves 0.05 radians a frame on a circle of radius 60, so 600 frames make
        // nearly five rounds.
        const float turn = float(++frame) * 0.05f;
        const auto before = std::chrono::steady_clock::now();
        touch(Touch::Phase::Moved, start + Vector2{std::cos(turn), std::sin(turn)} * 60);
        // The mean would hide a single slow frame, so the longest is kept as well.
        longest = std::max(
            longest, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - before).count());
    }
    state.counters["limit_ms"] = 16;
    state.counters["longest_ms"] = longest;
}
BENCHMARK(CarryAThingOnTheBench)->Iterations(600)->Unit(benchmark::kMillisecond);

} // namespace
