#include "core/scenes/scene_loader.h"
#include "data/privacy/privacy_policy_utils.h"
#include "engine/app/app.h"
#include "engine/draw/drawing.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"
#include "engine/input/input.h"
#include "game_classes.h"

#include "bench/frame_parts.h"

#include <thread>

using namespace engine;

namespace {

AppOptions Offscreen() {
    AppOptions options;
    options.data = Files::DataFolder();
    options.journey = SOURCE_DIR "/tests/journeys/smoke.journey"; // set clocks and no window; nobody plays it
    options.pictures = options.data;
    return options;
}

// The game itself, from its start into the garden with the HUD.
struct Garden {
    Garden() {
        static const bool once = [] {
            AddEngineClasses();
            AddGameClasses();
            return true;
        }();
        (void)once;
        app = std::make_unique<App>(Offscreen());
        parts = std::make_unique<FrameParts>(app->world);
        PrivacyPolicyUtils::SetPrivacyPolicyShown(true);
        app->world.LoadScene("GameStart");
        while (!SceneLoader::HasInstance() || SceneLoader::Instance()->CurrentSceneName() != "GardenScene") {
            Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        for (int i = 0; i < 900; ++i) Frame(); // the loading screen goes, everybody comes
        Painter::onlyForPictures = false;
    }
    ~Garden() {
        app->world.Quit();
        Input::Reset();
        Clock::Reset();
    }
    void Frame() {
        Clock::NextFrame();
        parts->Begin();
        app->world.Frame();
        if (HasDrawn()) Screen::Present();
        parts->End();
    }
    void Measure(benchmark::State& state, const std::function<void(int)>& before) {
        int frame = 0;
        for (int i = 0; i < 60; ++i) before(++frame), Frame();
        parts->Clear();
        size_t still = 0; // frames without any allocation; the others make shaders or bring somebody
        for (auto _ : state) {
            before(++frame);
            const size_t allocations = Allocations();
            Frame();
            still += Allocations() == allocations;
        }
        state.counters["limit_ms"] = 2;
        state.counters["without_allocations"] = benchmark::Counter(double(still), benchmark::Counter::kAvgIterations);
        parts->Report(state);
        state.counters["draw_calls"] = Painter::Figures().drawCalls; // below 30
    }
    std::unique_ptr<App> app;
    std::unique_ptr<FrameParts> parts;
};

// Everybody goes about their lives.
void GardenAtRest(benchmark::State& state) { Garden().Measure(state, [](int) {}); }
BENCHMARK(GardenAtRest)->Iterations(600)->Unit(benchmark::kMillisecond);

// The player drags the view to and fro.
void GardenDragged(benchmark::State& state) {
    Garden garden;
    Input::FeedTouch(1, Touch::Phase::Began, {640, 360});
    garden.Measure(state, [](int frame) {
        Input::FeedTouch(1, Touch::Phase::Moved, {640 + 200 * std::sin(float(frame) / 20), 360});
    });
}
BENCHMARK(GardenDragged)->Iterations(600)->Unit(benchmark::kMillisecond);

} // namespace
