#pragma once
#include "hidden_object/rules/level_timer.h"

// The time of a classic level. It stands still as long as anybody holds it: a window, a lesson, the level's own end.
//     const Hold pause = ClassicTime::Stop();
namespace ClassicTime {
[[nodiscard]] Hold Stop();
bool StandsStill();
void Begin(); // a new level, which nobody holds yet
} // namespace ClassicTime

// One of the level's timers. Once it was told to run it does so whenever the level's time does.
class ClassicTimer : public Watched {
public:
    ClassicTimer();
    // Both replace what it was before. `onTick` hears the time that is left.
    void CountUp(float from = 0);
    void CountDown(float seconds, Action<> onEnd = {}, Action<float> onTick = {});
    void Run(bool run);
    void Set(float seconds); // also one that has run out
    void Cancel() { timer.Cancel(); }
    float Time() const { return timer.Time(); }
    bool IsSet() const { return timer.IsSet(); }

private:
    void Apply();
    LevelTimer timer;
    bool mayRun = false;
};
