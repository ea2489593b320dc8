#pragma once
#include "core/timing/timer_listener.h"

// A timer of a level, in real time. It stands still until it is told to run, and leaves the game's list of timers with
// its owner at the latest.
class LevelTimer {
public:
    LevelTimer() = default;
    LevelTimer(const LevelTimer&) = delete;
    ~LevelTimer() { Cancel(); }

    // Both replace what it was before. `onTick` hears the time that is left, in each frame in which it runs.
    void CountUp();
    void CountDown(float seconds, Action<> onEnd = {}, Action<float> onTick = {});
    void Run(bool run);
    // Also one that has run out.
    void Set(float seconds);
    // It keeps its time, and no callback comes any more.
    void Cancel();

    float Time() const { return timer ? timer->GetTime() : 0; }
    bool IsSet() const { return timer && !cancelled; }

private:
    void Replace();
    Shared<TimerListener> timer;
    bool cancelled = false;
};
