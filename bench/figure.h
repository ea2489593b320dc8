#pragma once
#include <benchmark/benchmark.h>
#include <cstddef>

// How often this thread has asked for memory.
size_t Allocations();

// Puts what a frame or job must stay below beside what was measured, and how often it allocated.
inline void Report(benchmark::State& state, double limitMs, size_t allocations) {
    state.counters["limit_ms"] = limitMs;
    state.counters["allocations"] = benchmark::Counter(double(allocations), benchmark::Counter::kAvgIterations);
}
