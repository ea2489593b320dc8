#pragma once
#include "engine/scene/world.h"

#include "bench/figure.h"

#include <ctime>

// Where the time of a frame goes. Only what this thread has worked counts, not what the driver does beside it.
class FrameParts {
public:
    // After everything that the world does in each frame.
    explicit FrameParts(engine::World& world) {
        for (int part = 0; part < int(engine::Phase::Count); ++part)
            world.Each(engine::Phase(part), engine::Action<>([this, part] { Spend(part); }));
    }
    void Begin() { mark = ThreadMicroseconds(); }
    void End() { Spend(int(engine::Phase::Count)); }
    void Clear() { std::fill(std::begin(spent), std::end(spent), 0); }
    void Report(benchmark::State& state) const {
        for (size_t i = 0; i < std::size(Names); ++i)
            state.counters[Names[i]] = benchmark::Counter(spent[i], benchmark::Counter::kAvgIterations);
    }
    static double ThreadMicroseconds() {
        timespec t;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &t);
        return double(t.tv_sec) * 1e6 + double(t.tv_nsec) * 1e-3;
    }

private:
    static constexpr const char* Names[] = {"answers_us", "input_us", "starts_us", "hooks_us",
                                            "layout_us",  "draw_us",  "end_us"};
    void Spend(int part) {
        const double now = ThreadMicroseconds();
        spent[part] += now - mark;
        mark = now;
    }
    double mark = 0, spent[std::size(Names)] = {};
};
