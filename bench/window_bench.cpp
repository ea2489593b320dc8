/*
 * Measures how long the game's windows take to open, at first and again, and how many allocations
 * that asks for. WindowsAlone sets up an offscreen world whose clock moves only when Frames is
 * called, so animations advance by counted frames and not by real time. Both benchmarks choose a
 * window by its place in ids.
 */
#include "engine/animation/animation.h"
#include "engine/app/app.h"
#include "engine/assets/asset_store.h"
#include "engine/assets/pictures.h"
#include "engine/base/clock.h"
#include "engine/draw/drawing.h"
#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/interface.h"
#include "game_classes.h"
#include "ui/windows/ui_main_controller.h"

#include "bench/figure.h"

#include <malloc.h>

namespace {

// The HUD opens by itself and stays.
const std::vector<std::string> ids = {"LostConnectionDialog", "QuitGameDialog", "HOLoadingScreen", "SceneLoadingScreen",
                                      "GameUI"};
// The place of "GameUI", which must stay last: the first benchmark runs up to it, the second stops
// one before, as it has to close its windows.
constexpr int Hud = 4;

// The game's own windows over an empty scene.
struct WindowsAlone {
    engine::World world;
    Ref<UIMainController> ui;

    WindowsAlone() {
        // A static's initializer runs once in a process, however many WindowsAlone are made.
        static const bool once = [] {
            engine::AddEngineClasses();
            AddGameClasses();
            engine::Screen::Open(engine::Screen::Kind::Offscreen, 1280, 720);
            return true;
        }();
        (void)once;
        engine::AssetStore::SetFolders({SOURCE_DIR "/content", SOURCE_DIR "/build/release/bundles"});
        engine::AssetStore::Open("base_ui");
        // Each frame counts as 1/60 s, so 20 frames are a third of a second to the animations.
        Clock::SetByHand(1 / 60.0);
        engine::StartAnimation(world);
        engine::StartInterface(world);
        engine::DrawEachFrame(world);
        ui = UIMainController::CreateInstance(true);
        ui->Object().Add<engine::Canvas>();
        Frames(2);
    }
    ~WindowsAlone() {
        world.Quit();
        engine::AssetStore::Clear();
        Clock::Reset();
    }
    // As the start does, while the loading screen is there.
    void ReadPictures() {
        engine::Pictures soon;
        soon.AddBundle("builtin");
        soon.AddBundle("base_ui");
        bool ready = false;
        // The callback writes to a local variable, so this must not return before it has been
        // called; the frames let the work go on.
        soon.Prepare([&] { ready = true; });
        while (!ready) Frames(1);
    }
    void Frames(int count) {
        for (; count > 0; --count) {
            Clock::NextFrame();
            world.Frame();
        }
    }
};

// The whole call, and the first frame with the window in it.
void OpenForTheFirstTime(benchmark::State& state) {
    size_t before = 0, asked = 0;
    for (auto _ : state) {
        // Building the world and reading the pictures is kept out of both the time and the
        // allocations.
        state.PauseTiming();
        auto windows = std::make_unique<WindowsAlone>();
        windows->ReadPictures();
        before = Allocations();
        state.ResumeTiming();
        windows->ui->GetWindow(ids[size_t(state.range(0))])->Open();
        windows->Frames(1);
        state.PauseTiming();
        asked += Allocations() - before;
        windows.reset();
        state.ResumeTiming();
    }
    state.SetLabel(ids[size_t(state.range(0))]);
    Report(state, 10, asked);
}
BENCHMARK(OpenForTheFirstTime)->DenseRange(0, Hud)->Iterations(20)->Unit(benchmark::kMillisecond);

void OpenAgain(benchmark::State& state) {
    WindowsAlone windows;
    const Ref<BaseDialog> window = windows.ui->GetWindow(ids[size_t(state.range(0))]);
    const auto cycle = [&] {
        window->CloseImmediately();
        windows.Frames(2);
    };
    // Opened and closed once beforehand, so that what only the first opening costs is not
    // measured.
    window->Open();
    cycle();
    size_t asked = 0;
    for (auto _ : state) {
        const size_t before = Allocations();
        window->Open();
        windows.Frames(1);
        asked += Allocations() - before;
        state.PauseTiming();
        cycle();
        state.ResumeTiming();
    }
    // Fifty rounds with the ordinary Close and time for its animation show whether memory in use
    // grows.
    const size_t start = mallinfo2().uordblks;
    for (int i = 0; i < 50; ++i) {
        window->Open();
        windows.Frames(20);
        window->Close();
        windows.Frames(20);
    }
    // Converted before subtracting: if less is in use than before, the result is negative, where
    // size_t would wrap round.
    state.counters["bytes_after_50"] = double(mallinfo2().uordblks) - double(start);
    state.SetLabel(ids[size_t(state.range(0))]);
    Report(state, 1, asked);
}
BENCHMARK(OpenAgain)->DenseRange(0, Hud - 1)->Unit(benchmark::kMillisecond);

} // namespace
