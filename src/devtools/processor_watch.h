#pragma once
#include <algorithm>
#include <atomic>
#include <chrono>
#include <thread>
#include <vector>

// Tells how long this machine's processors stood still. A rented one's do so now and then, while they work for others,
// and a picture that all of them draw waits for the last. Only root may let the watching threads go first; for others
// it sees nothing.
class ProcessorWatch {
public:
    ProcessorWatch();
    ~ProcessorWatch();
    // For how many milliseconds the one that stood still longest did so since this was asked last: often it does so
    // several times in a row.
    float TakeLongest() {
        asked = Clock::now();
        float longest = 0;
        for (std::atomic<float>& one : stoodStill) longest = std::max(longest, one.exchange(0));
        return longest;
    }

private:
    using Clock = std::chrono::steady_clock;
    void Watch(size_t processor);

    std::atomic<bool> ends = false;
    std::atomic<Clock::time_point> asked = Clock::now();
    std::vector<std::atomic<float>> stoodStill; // each processor
    std::vector<std::thread> watchers;
};
