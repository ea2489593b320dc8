/*
 * Runs the real game without a window for the benchmarks. The constructor starts the app, chooses
 * the player and runs frames until the garden is ready, unless it is asked to stop at the start;
 * Bloom then takes the story to its end and saves it. After that the benchmark drives the game
 * through Frame, or through Measure, which warms up first and fills in the counters. Clock, input
 * and painter settings are shared by the process, so one Garden should end before the next begins.
 */
#pragma once
#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "devtools/players.h"
#include "engine/app/app.h"
#include "engine/draw/drawing.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "engine/draw/surface.h"
#include "engine/files/files.h"
#include "engine/input/input.h"
#include "game_classes.h"
#include "location/characters/characters_controller.h"
#include "location/location_controller.h"
#include "location/waypoints/wp_controller.h"
#include "network/home_valley.h"
#include "persistence/storage_controller.h"

#include "bench/figure.h"

#include <thread>

using namespace engine;

inline AppOptions Offscreen() {
    AppOptions options;
    options.data = Files::DataFolder();
    options.journey = SOURCE_DIR "/tests/journeys/smoke.journey"; // set clocks and no window; nobody plays it
    options.pictures = options.data;
    return options;
}

// The game itself, from its start into the garden with the HUD.
struct Garden {
    enum State { Asleep, InBloom, AsItWasLeft, AtItsStart };
    explicit Garden(State state = InBloom, const char* player = "new", bool hasServer = false) {
        // The classes are added once per process, however many gardens are made after one another.
        static const bool once = [] {
            AddEngineClasses();
            AddGameClasses();
            return true;
        }();
        (void)once;
        // The order matters: the parts need the app's world, and the player must be chosen before
        // the first scene loads. AsItWasLeft skips that choice and goes on from the save that is
        // there.
        app = std::make_unique<App>(Offscreen());
        parts = std::make_unique<FrameParts>(app->world);
        if (hasServer) server = std::make_unique<HomeValley>(Files::DataFolder());
        if (state != AsItWasLeft) BecomePlayer(player);
        app->world.LoadScene("GameStart");
        // AtItsStart leaves with the scene asked for but no frame run, so the caller has to run
        // them until IsReady.
        while (state != AtItsStart && !IsReady()) {
            Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        if (state == InBloom) Bloom();
    }
    static bool IsReady() {
        // Asked from left to right: the game and its locations are only touched once the garden is
        // the current scene.
        return SceneLoader::HasInstance() && SceneLoader::Instance()->CurrentSceneName() == "GardenScene" &&
               Game()->GameStarted() && Game()->Locations()->IsLocationReady();
    }
    // As at the end of the story, with all its people.
    void Bloom() {
        // The progress is set before the location is loaded, and the people come last, because
        // they need its waypoints to stand on.
        Game()->Locations()->CheatsProgress("music_3_thursday");
        Game()->Locations()->LoadLocation();
        for (const auto& [name, point] : {std::pair{"Maud", "stall"},
                                          {"Finch", "mailbox"},
                                          {"Teodor", "well"},
                                          {"Juniper", "fountain_right"},
                                          {"Ysolde", "bench_1"},
                                          {"Rook", "bridge"},
                                          {"Vesper", "house_right"}})
            Game()->Characters()->CreateCharacterInScene(name, Place(point), {}, true, {});
        // GardenStart relies on this save when it starts again with AsItWasLeft.
        Save()->SaveAll(false);
        for (int i = 0; i < 900; ++i) Frame(); // the loading screen goes
        Painter::onlyForPictures = false;
    }
    static Vector3 Place(const char* point) {
        return Game()->WayPoints()->WaypointSystem()->GetPointById(point)->Position();
    }
    ~Garden() {
        // The world quits while app, server and parts are all still there; they are destroyed
        // after this body, the app last.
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
    // How much of this thread's time the work takes.
    template <class Work> static double Milliseconds(Work work) {
        // Thread time, so sleeping and the work of other threads are left out.
        const double start = FrameParts::ThreadMicroseconds();
        work();
        return (FrameParts::ThreadMicroseconds() - start) / 1000;
    }
    void Measure(benchmark::State& state, const std::function<void(int)>& before) {
        int frame = 0;
        for (int i = 0; i < 60; ++i) {
            // The count runs on from the warm-up: the first measured frame gets 61, so a movement
            // made from it doesn't jump.
            before(++frame);
            Frame();
        }
        parts->Clear();
        size_t still = 0; // frames without any allocation; the others make shaders or bring somebody
        for (auto _ : state) {
            before(++frame);
            // Read after the change, so what the change itself allocates isn't held against the
            // frame.
            const size_t allocations = Allocations();
            Frame();
            still += Allocations() == allocations;
        }
        state.counters["limit_ms"] = 1;
        // A share between 0 and 1: 540 quiet frames of 600 give 0.9.
        state.counters["without_allocations"] = benchmark::Counter(double(still), benchmark::Counter::kAvgIterations);
        Report(state, *parts);
        state.counters["draw_calls"] = Painter::Figures().drawCalls; // at most 25
        state.counters["pictures_mb"] = double(Surface::UsedBytes()) / (1 << 20);
    }
    std::unique_ptr<App> app;
    std::unique_ptr<HomeValley> server; // the game's own
    std::unique_ptr<FrameParts> parts;
};
