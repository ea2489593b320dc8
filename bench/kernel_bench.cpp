/*
 * Measures two costs: a frame of a world with 5,000 objects that have nothing to do, and reading
 * an int through a Ref against reading it through a raw pointer. The idle world runs on a clock
 * stepped by hand, and its allocations are counted over the measured frames. The two access loops
 * are alike but for the kind of pointer, so their times can be subtracted.
 */
#include "engine/base/clock.h"
#include "engine/scene/world.h"

#include "bench/figure.h"

using namespace engine;

namespace {

struct Idle : Component {
    static void Describe(ClassInfo<Idle>& c) { c.Base<Component>(); }
    void OnFrame() override {}
    // 1e9 seconds are over 31 years, so the routine stays pending however many frames are run.
    Routine Wait() { co_await Seconds(1e9); }
};

// Must stay below 0.1 ms, without an allocation.
void BusyFrame(benchmark::State& state) {
    Clock::SetByHand(1 / 60.0);
    World world;
    for (int i = 0; i < 5000; ++i) {
        auto idle = SceneObject::Create("idle")->Add<Idle>();
        // Objects 0 to 499 get a waiting routine and a delayed call, 500 to 999 only the call, the
        // other 4,000 neither.
        if (i < 500) idle->StartRoutine(idle->Wait());
        if (i < 1000) idle->CallLater(1e9, [] {});
    }
    // What the first frame sets up is done before the allocations are counted.
    world.Frame();
    const size_t before = Allocations();
    for (auto _ : state) {
        Clock::NextFrame();
        world.Frame();
    }
    Report(state, 0.1, Allocations() - before);
}
BENCHMARK(BusyFrame)->Unit(benchmark::kMillisecond);

struct Number : Watched {
    int value = 1;
};

// The difference between the two must stay below 1 ns.
void RawAccess(benchmark::State& state) {
    std::vector<std::unique_ptr<Number>> numbers;
    std::vector<Number*> pointers;
    for (int i = 0; i < 256; ++i) pointers.push_back(numbers.emplace_back(new Number()).get());
    for (auto _ : state) {
        int sum = 0;
        for (Number* n : pointers) {
            // The compiler has to assume that the pointer has changed, so it can't fold the reads
            // into a constant.
            benchmark::DoNotOptimize(n);
            sum += n->value;
        }
        benchmark::DoNotOptimize(sum);
    }
    state.SetItemsProcessed(int64_t(state.iterations()) * 256);
}
BENCHMARK(RawAccess);

void RefAccess(benchmark::State& state) {
    std::vector<std::unique_ptr<Number>> numbers;
    std::vector<Ref<Number>> refs;
    for (int i = 0; i < 256; ++i) refs.push_back(numbers.emplace_back(new Number()).get());
    for (auto _ : state) {
        int sum = 0;
        for (Ref<Number>& n : refs) {
            benchmark::DoNotOptimize(n);
            sum += n->value;
        }
        benchmark::DoNotOptimize(sum);
    }
    state.SetItemsProcessed(int64_t(state.iterations()) * 256);
}
BENCHMARK(RefAccess);

} // namespace
