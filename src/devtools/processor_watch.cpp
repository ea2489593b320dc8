/*
 * Measures stalls with one thread pinned to each processor, which naps and adds up how late it
 * wakes, until the destructor raises the flag and joins.
 */
#include "devtools/processor_watch.h"

#include <sched.h>

static constexpr std::chrono::milliseconds Nap(2);
static constexpr float WakesWithin = 1; // milliseconds, even on a busy machine

// Sized once here, as atomics can't be moved if the vector grows.
ProcessorWatch::ProcessorWatch() : stoodStill(std::thread::hardware_concurrency()) {
    for (size_t i = 0; i < stoodStill.size(); ++i) watchers.emplace_back([this, i] { Watch(i); });
}

ProcessorWatch::~ProcessorWatch() {
    ends = true;
    for (std::thread& watcher : watchers) watcher.join();
}

void ProcessorWatch::Watch(size_t processor) {
    cpu_set_t only;
    CPU_ZERO(&only);
    CPU_SET(processor, &only);
    sched_setaffinity(0, sizeof only, &only);
    const sched_param first{.sched_priority = 1};
    if (sched_setscheduler(0, SCHED_FIFO, &first) != 0) return;
    while (!ends) {
        const Clock::time_point wakes = Clock::now() + Nap;
        std::this_thread::sleep_until(wakes);
        // Counts only from the last asking: due at 10 ms, asked at 14, awake at 17 gives 3, not 7.
        const float late =
            std::chrono::duration<float, std::milli>(Clock::now() - std::max(wakes, asked.load())).count();
        if (late > WakesWithin) stoodStill[processor] += late;
    }
}
