/*
 * Lets all timers of a classic level share one set of holds. When the holds change, each
 * ClassicTimer applies its own state again, and TimerKinetor is told to stop or play.
 */
#include "hidden_object/classic/held_timer.h"

#include "core/timing/timer_kinetor.h"

static Holds& ClassicTimeHolds() {
    // Every access comes through here, so this relay is in place before the first timer adds
    // itself.
    static Holds holds;
    // Things on their way and lights stand still with the timers.
    if (holds.onChanged.IsEmpty())
        holds.onChanged.Add(Action<bool>([](bool held) {
            if (!TimerKinetor::HasInstance()) return;
            TimerKinetor& all = *TimerKinetor::Instance();
            (held ? all.OnStopEvent() : all.OnPlayEvent()).Raise();
        }));
    return holds;
}

Hold ClassicTime::Stop() { return ClassicTimeHolds().Take(); }
bool ClassicTime::StandsStill() { return ClassicTimeHolds().Any(); }
void ClassicTime::Begin() { ClassicTimeHolds().Reset(); }

ClassicTimer::ClassicTimer() {
    // The flag is ignored because Apply asks the holds itself.
    ClassicTimeHolds().onChanged.Add(this, [this](bool) { Apply(); });
}

// A timer needs both its own permission and a level that nobody holds. Each change ends here, so a
// count set during a pause waits for its release.
void ClassicTimer::Apply() { timer.Run(mayRun && !ClassicTime::StandsStill()); }

void ClassicTimer::CountUp(float from) {
    timer.CountUp();
    timer.Set(from);
    Apply();
}
void ClassicTimer::CountDown(float seconds, Action<> onEnd, Action<float> onTick) {
    timer.CountDown(seconds, std::move(onEnd), std::move(onTick));
    Apply();
}
// The wish is remembered during a hold and outlives a new CountUp or CountDown.
void ClassicTimer::Run(bool run) {
    mayRun = run;
    Apply();
}
void ClassicTimer::Set(float seconds) {
    timer.Set(seconds);
    Apply();
}
