/*
 * Measures two costs that are small but always there: a frame with many calls and timers pending,
 * and three lookups that are made everywhere. Both benchmarks do their first-time work before they
 * start to count allocations, and let the world quit at the end.
 */
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "core/timing/invoke_helper.h"
#include "core/timing/timer_kinetor.h"
#include "data/language/language.h"
#include "engine/assets/asset_store.h"
#include "game_classes.h"

#include "bench/figure.h"

namespace {

// A thousand delayed calls and five hundred running timers cost a frame this much.
void PendingCalls(benchmark::State& state) {
    AddGameClasses();
    Clock::SetByHand(1 / 60.0);
    engine::World world;
    // A delay of 1e9 seconds is more than thirty years, so no call comes due and the number of
    // pending ones stays the same throughout.
    for (int i = 0; i < 1000; ++i) InvokeHelper::Invoke([] {}, 1e9f, i % 2);
    for (int i = 0; i < 500; ++i) {
        auto timer = MakeShared<TimerListener>();
        timer->InitCountdown(1e9f, [] {});
        timer->Play();
        TimerKinetor::CreateInstance(true)->AddTimer(timer);
    }
    // One frame beforehand, so that what the newly added calls and timers cause once is not
    // counted.
    world.Frame();
    const size_t before = Allocations();
    for (auto _ : state) {
        Clock::NextFrame();
        world.Frame();
    }
    Report(state, 0.02, Allocations() - before);
    world.Quit();
}
BENCHMARK(PendingCalls)->Unit(benchmark::kMillisecond);

// What thousands of places ask for: a service, a switch, a text.
void EverydayQuestions(benchmark::State& state) {
    AddGameClasses();
    engine::AssetStore::SetFolders({SOURCE_DIR "/content"});
    engine::World world;
    // The helper and the language are asked for before the count, so the loop shows the price of
    // asking and not of making them.
    InvokeHelper::CreateInstance(true);
    Language::CurrentLanguage();
    const size_t before = Allocations();
    for (auto _ : state) {
        benchmark::DoNotOptimize(InvokeHelper::Instance().Get());
        benchmark::DoNotOptimize(ResourceManager::GetGeneralSettings()->DebugMode);
        benchmark::DoNotOptimize(Language::Get("HUD.HeartsFull", "Common"));
    }
    Report(state, 0.0005, Allocations() - before);
    world.Quit();
}
BENCHMARK(EverydayQuestions)->Unit(benchmark::kMicrosecond);

} // namespace
