#pragma once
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
    // The longest that one of them stood still since this was asked last, in milliseconds.
    float TakeLongest() {
        asked = Clock::now();
        return longest.exchange(0);
    }

private:
    using Clock = std::chrono::steady_clock;
    void Watch(int processor);

    std::atomic<bool> ends = false;
    std::atomic<Clock::time_point> asked = Clock::now();
    std::atomic<float> longest = 0;
    std::vector<std::thread> watchers;
};
