#pragma once
#include "core/timing/timer_listener.h"

// Lets a number on the screen run from one value to another. Subscribe, then StartCounting; it lives until it has
// ended, whoever holds it:
//     auto count = MakeShared<CounterEffect>(100, 150, 0.8f, 0.2f);
//     count->OnUpdate.Add(label, &Label::Show);
//     count->StartCounting();
class CounterEffect : public Watched, public std::enable_shared_from_this<CounterEffect> {
public:
    CounterEffect(int startValue, int endValue, float countingTime, float delay)
        : startValue(startValue), endValue(endValue), countingTime(countingTime), delayTime(delay) {}
    void StartCounting();
    // Also before its time: the end value is told, then the end.
    void EndCounting();
    bool IsComplete() const { return isComplete; }

    Event<int> OnUpdate; // the value to show
    Event<> OnEnd;

private:
    void Count();
    void Update(float remaining);

    int startValue, endValue;
    float countingTime, delayTime; // seconds
    Shared<TimerListener> timer;
    bool isComplete = false;
    static inline std::vector<std::shared_ptr<CounterEffect>> counters; // those that run
};
