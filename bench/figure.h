#pragma once
#include "devtools/frame_parts.h"

#include <benchmark/benchmark.h>
#include <cstddef>

// How often this thread has asked for memory.
size_t Allocations();

inline void Report(benchmark::State& state, const FrameParts& parts) {
    for (size_t i = 0; i < std::size(parts.spent); ++i)
        state.counters[std::string(FrameParts::Names[i]) + "_us"] =
            benchmark::Counter(parts.spent[i], benchmark::Counter::kAvgIterations);
}

// Puts what a frame or job must stay below beside what was measured, and how often it allocated.
inline void Report(benchmark::State& state, double limitMs, size_t allocations) {
    state.counters["limit_ms"] = limitMs;
    state.counters["allocations"] = benchmark::Counter(double(allocations), benchmark::Counter::kAvgIterations);
}
