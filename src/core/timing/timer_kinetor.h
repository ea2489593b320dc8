#pragma once
#include "core/singletons/mono_singleton.h"
#include "core/timing/timer_listener.h"

// Registers timers, and plays or stops all of them at once.
class ITimerController {
public:
    virtual ~ITimerController() = default;
    virtual void AddTimer(Shared<TimerListener> listener) = 0;
    virtual void RemoveTimer(const Shared<TimerListener>& listener) = 0;
    virtual void Play() = 0;
    virtual void Stop() = 0;
    virtual void Clear() = 0;
    virtual bool Contains(const Shared<TimerListener>& timer) const = 0;
};

class ITimerSubscriber {
public:
    virtual ~ITimerSubscriber() = default;
    virtual Event<>& OnPlayEvent() = 0;
    virtual Event<>& OnStopEvent() = 0;
};

// Moves all registered timers once a frame by the real time that has passed, time in the background included. A
// countdown leaves the list after its end callback; a ticker stays and waits to be played again.
class TimerKinetor : public MonoSingleton<TimerKinetor>, public ITimerController, public ITimerSubscriber {
public:
    // One that is added twice moves twice as fast.
    void AddTimer(Shared<TimerListener> listener) override;
    void RemoveTimer(const Shared<TimerListener>& listener) override;
    void Play() override;
    void Stop() override;
    void Clear() override { timers.clear(); }
    bool Contains(const Shared<TimerListener>& timer) const override;
    Event<>& OnPlayEvent() override { return onPlay; }
    Event<>& OnStopEvent() override { return onStop; }
    double GetTime() const { return Clock::RealNow(); }

    void Init() override { lastTime = GetTime(); }
    void OnFrame() override;

private:
    std::vector<Shared<TimerListener>> timers, ended;
    size_t next = 0; // the timer that the frame's pass moves next; follows removals
    Event<> onPlay, onStop;
    double lastTime = 0;
};
