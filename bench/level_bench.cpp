#include "engine/draw/surface.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/level_steps.h"
#include "hidden_object/room/scene_container.h"
#include "hidden_object/rules/hidden_object_controller.h"

#include "bench/garden.h"

#include <malloc.h>

namespace {

constexpr const char* levelRooms[] = {"ho_1_gates",      "ho_2_parlour", "ho_3_greenhouse", "ho_4_library",
                                      "ho_5_oldkitchen", "ho_6_attic",   "ho_7_market",     "ho_8_boathouse"};

// Frames as fast as they come.
void Play(Garden& game, Routine routine) {
    for (const RoutineHandle running = game.app->world.routines.Start(nullptr, std::move(routine));
         running.IsRunning();)
        game.Frame();
}

double Megabytes(size_t bytes) { return double(bytes) / (1 << 20); }

// All that stands between Play and the first tap, beside the loading screen's own movement: the worker's time counts.
void LevelEntered(benchmark::State& state) {
    Garden game;
    Painter::onlyForPictures = true; // the screen's frames would be drawn on the processor here
    size_t most = 0, visit = 0;
    for (auto _ : state) {
        Play(game, LevelSteps::Enter({levelRooms[visit++ % std::size(levelRooms)]}));
        state.PauseTiming();
        const Ref<SceneContainer> room = game.app->world.FindFirst<SceneContainer>();
        // As on a screen that shows every pixel of them.
        Screen::Resize(2560, 1440);
        Pictures(room->pictures).Prepare({});
        game.Frame();
        const size_t withRoom = Surface::UsedBytes();
        room->pictures.Release();
        most = std::max(most, withRoom - Surface::UsedBytes());
        Screen::Resize(1280, 720);
        Play(game, LevelSteps::GoHome());
        state.ResumeTiming();
    }
    state.counters["limit_ms"] = 300;
    state.counters["pictures_mb"] = Megabytes(most); // below 80
}
BENCHMARK(LevelEntered)->Iterations(8)->UseRealTime()->Unit(benchmark::kMillisecond);

// With 48 things in the room, while the player drags it.
void LevelFrame(benchmark::State& state) {
    Garden game;
    Painter::onlyForPictures = true;
    Play(game, LevelSteps::Enter({.bundle = levelRooms[state.range(0)], .everything = true}));
    Painter::onlyForPictures = false;
    Input::FeedTouch(1, Touch::Phase::Began, {640, 360});
    game.Measure(state, [](int frame) {
        Input::FeedTouch(1, Touch::Phase::Moved, {640 + 150 * std::sin(float(frame) / 20), 360});
    });
    state.counters["limit_ms"] = 1; // and 20 draw calls
}
BENCHMARK(LevelFrame)
    ->ArgName("room")
    ->DenseRange(0, std::size(levelRooms) - 1)
    ->Iterations(600)
    ->Unit(benchmark::kMillisecond);

// Large blocks are mapped or not as the allocator's mood changes.
double HeapMegabytes() { return Megabytes(mallinfo2().uordblks + mallinfo2().hblkhd); }

// What 216 levels leave behind, once every room has been seen in every mode. They are three whole rounds of those, so
// that both counts follow the same level: what the last one has left differs by megabytes from one to the other.
void LevelsInARow(benchmark::State& state) {
    Garden game(Garden::InBloom, "seeker"); // no tutorial holds the room
    Painter::onlyForPictures = true;
    size_t played = 0;
    const auto level = [&] {
        Play(game,
             LevelSteps::Enter({levelRooms[played % std::size(levelRooms)], HOModeType(played % QZ::HO::HOModeCount)}));
        Play(game, LevelSteps::Find(2));
        Painter::Picture(); // the driver lets go of pictures that were given back only when it draws
        Play(game, LevelSteps::GoHome());
        ++played;
    };
    while (played < std::size(levelRooms) * QZ::HO::HOModeCount) level();
    const double heap = HeapMegabytes(), pictures = Megabytes(Surface::UsedBytes());
    for (auto _ : state) level();
    state.counters["heap_grown_mb"] = HeapMegabytes() - heap; // both about 0
    state.counters["pictures_grown_mb"] = Megabytes(Surface::UsedBytes()) - pictures;
}
BENCHMARK(LevelsInARow)->Iterations(216)->Unit(benchmark::kMillisecond);

} // namespace
