/*
 * Measures how long it takes to enter a match-3 level, and what memory many levels leave behind.
 * Both benchmarks pair EnterStallLevel with LeaveStall, which runs the game until the level is
 * really over, so that the next can start. They share the switch Painter::onlyForPictures:
 * LeaveStall turns it on, and PlayToBoard turns it off before each timed entry.
 */
#include "match3/levels/level_load_controller.h"
#include "match3/managers/type_manager.h"
#include "match3/stall_steps.h"
#include "persistence/progress/progress_data.h"
#include "ui/windows/ui_main_controller.h"

#include "bench/garden.h"

#include <malloc.h>

namespace {

// The level is chosen through the saved progress, as StartMatch3Game takes no number; it must be
// written first.
void EnterStallLevel(Garden& game, int level) {
    Save()->Progress()->match3Level = level;
    LevelLoadController::Instance()->StartMatch3Game();
    game.Frame();
    Windows()->GetWindow("TaskPanelDialog")->Close();
    game.Frame();
}

void LeaveStall(Garden& game) {
    Painter::onlyForPictures = true;
    while (!Match3Engine::BoardTakesTouches()) game.Frame();
    // Asked only once the board takes touches, so that the level is not left in the middle of its
    // start.
    Game()->CurrentMatch3Getter()->QuitMatch3Level();
    while (LevelLoadController::Instance()->IsPlaying() || SceneLoader::Instance()->IsSceneLoading()) game.Frame();
    for (int i = 0; i < 60; ++i) game.Frame();
}

// From Play to the first picture with the board; after that it only moves.
void PlayToBoard(benchmark::State& state) {
    Garden game;
    int level = 0;
    for (auto _ : state) {
        state.PauseTiming();
        LevelLoadController::Instance()->Prepare(); // as its window does
        for (int i = 0; i < 60; ++i) game.Frame();
        Painter::onlyForPictures = false;
        state.ResumeTiming();
        // Ten passes enter levels 11, 22 and so on up to 110.
        EnterStallLevel(game, level += 11);
        state.PauseTiming();
        LeaveStall(game);
        state.ResumeTiming();
    }
    state.counters["limit_ms"] = 200;
}
BENCHMARK(PlayToBoard)->Iterations(10)->Unit(benchmark::kMillisecond);

// What a hundred levels leave behind, once each has been seen.
void StallLevelsInARow(benchmark::State& state) {
    constexpr int Levels = 100;
    Garden game;
    Painter::onlyForPictures = true;
    int played = 0;
    const auto level = [&] {
        // The count runs on while the level wraps: after 99 comes level 100, and after 100 level 1
        // again.
        EnterStallLevel(game, played++ % Levels + 1);
        LeaveStall(game);
    };
    while (played < Levels) level();
    // uordblks is the number of bytes in use on the heap. It is read after a full run through the
    // levels, so what is kept from a first visit does not count as growth.
    const double heap = double(mallinfo2().uordblks);
    for (auto _ : state) level();
    state.counters["heap_grown_kb"] = (double(mallinfo2().uordblks) - heap) / 1024; // about 0
}
BENCHMARK(StallLevelsInARow)->Iterations(100)->Unit(benchmark::kMillisecond);

} // namespace
