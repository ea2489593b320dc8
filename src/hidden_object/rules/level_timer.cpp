/*
 * Keeps one listener in the game-wide timer list. A new count cancels the old listener and
 * registers a fresh one, which also clears the cancelled flag. Afterwards Run and Set act only
 * until Cancel, while the last time stays readable.
 */
#include "hidden_object/rules/level_timer.h"

#include "core/timing/timer_kinetor.h"

void LevelTimer::Replace() {
    Cancel();
    cancelled = false;
    timer = MakeShared<TimerListener>();
    TimerKinetor::CreateInstance(true)->AddTimer(timer);
}

void LevelTimer::CountUp() {
    Replace();
    timer->InitDirect(0);
}

void LevelTimer::CountDown(float seconds, Action<> onEnd, Action<float> onTick) {
    Replace();
    timer->InitCountdown(seconds, std::move(onEnd));
    timer->AddListenerUpdateTime(std::move(onTick));
}

void LevelTimer::Run(bool run) {
    if (IsSet()) {
        if (run)
            timer->Play();
        else
            timer->Stop();
    }
}

void LevelTimer::Set(float seconds) {
    if (!IsSet()) return;
    timer->Reset(seconds);
    // The list may no longer hold this timer; the check keeps it from being added twice.
    if (const auto& all = TimerKinetor::Instance(); !all->Contains(timer)) all->AddTimer(timer);
}

void LevelTimer::Cancel() {
    if (!IsSet()) return;
    cancelled = true;
    timer->Stop();
    timer->ResetListener();
    if (TimerKinetor::HasInstance()) TimerKinetor::Instance()->RemoveTimer(timer);
}
