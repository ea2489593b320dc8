#pragma once
#include "engine/scene/world.h"

#include <algorithm>
#include <ctime>

// Where the time of a frame goes. Only what this thread has worked counts, not what the driver does beside it, nor what
// else runs on the machine.
class FrameParts {
public:
    static constexpr const char* Names[] = {"answers", "input", "starts", "hooks", "layout", "draw", "end"};

    // After everything that the world does in each frame.
    explicit FrameParts(engine::World& world) {
        for (int part = 0; part < int(engine::Phase::Count); ++part)
            world.Each(engine::Phase(part), engine::Action<>([this, part] { Spend(part); }));
    }
    void Begin() { mark = ThreadMicroseconds(); }
    void End() { Spend(int(engine::Phase::Count)); }
    void Clear() { std::fill(std::begin(spent), std::end(spent), 0); }
    static double ThreadMicroseconds() {
        timespec t;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &t);
        return double(t.tv_sec) * 1e6 + double(t.tv_nsec) * 1e-3;
    }

    double spent[std::size(Names)] = {}; // microseconds, since they were cleared

private:
    void Spend(int part) {
        const double now = ThreadMicroseconds();
        spent[part] += now - mark;
        mark = now;
    }
    double mark = 0;
};
