/*
 * Runs a number through two timers in turn: StartCounting waits out the delay, Count starts the
 * timer that drives Update, and the end of that one calls EndCounting. The static list shares
 * ownership of an effect from its start until EndCounting takes it out.
 */
#include "ui/widgets/counter_effect.h"

#include "core/timing/timer_kinetor.h"

void CounterEffect::StartCounting() {
    if (std::find(counters.begin(), counters.end(), shared_from_this()) == counters.end())
        counters.push_back(shared_from_this());
    timer = MakeShared<TimerListener>();
    timer->InitCountdown(delayTime, {this, &CounterEffect::Count});
    timer->Play();
    TimerKinetor::CreateInstance(false)->AddTimer(timer);
}

void CounterEffect::Count() {
    timer = MakeShared<TimerListener>();
    timer->InitCountdown(countingTime, {this, &CounterEffect::EndCounting});
    timer->AddListenerUpdateTime({this, &CounterEffect::Update});
    timer->Play();
    TimerKinetor::Instance()->AddTimer(timer);
}

void CounterEffect::Update(float remaining) {
    // From 100 to 150 in 0.8 seconds, with 0.2 remaining, part is 0.75 and the value told is 137,
    // as int cuts 37.5 down to 37.
    const float part = countingTime > 0 ? 1 - remaining / countingTime : 1;
    OnUpdate.Raise(startValue + int(part * float(endValue - startValue)));
}

void CounterEffect::EndCounting() {
    const auto self = shared_from_this(); // it may leave the last one who held it
    if (timer) timer->Stop();
    isComplete = true;
    std::erase(counters, self);
    OnUpdate.Raise(endValue);
    OnEnd.Raise();
}
