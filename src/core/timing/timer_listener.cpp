/*
 * Sets up a single timer and does its counting. The set-up chooses the type and the starting time,
 * and Advance then moves the time by that type's rule. On an end it returns true with the time
 * back at 0; stopping the timer and raising the end callbacks is left to the caller.
 */
#include "core/timing/timer_listener.h"

void TimerListener::InitDirect(float time) {
    type = TimerType::direct;
    currentTime = time;
}

void TimerListener::SetCountdown(float time) {
    type = TimerType::countdown;
    currentTime = time;
}

void TimerListener::SetTicker(float time) {
    type = TimerType::ticker;
    tickTime = time;
    currentTime = 0;
}

void TimerListener::InitCountdown(float time, Action<> endTimeAction) {
    SetCountdown(time);
    endActions.Clear();
    AddListenerToEndTime(std::move(endTimeAction));
}

void TimerListener::InitTicker(float time, Action<> endTimeAction) {
    SetTicker(time);
    AddListenerToEndTime(std::move(endTimeAction));
}

// Set the type before adding end callbacks: a new timer is direct, and these are then dropped with
// a warning.
bool TimerListener::HasEnd() const {
    if (type == TimerType::direct) Log::Warning("Timer action couldn't  execute");
    return type != TimerType::direct;
}

void TimerListener::AddListenerToEndTime(Action<> endTimeAction) {
    // Wrapped, since the same callback may be added twice and is then called twice.
    if (HasEnd() && endTimeAction) endActions.Add([endTimeAction] { endTimeAction(); });
}

void TimerListener::ResetListener() {
    endActions.Clear();
    updateActions.Clear();
}

bool TimerListener::Advance(float seconds) {
    switch (type) {
    case TimerType::ticker:
        currentTime += seconds;
        // With a tick length of 1, going from 0.75 by 0.5 gives 1.25: it ticks, and the 0.25 too
        // much is dropped.
        if (currentTime < tickTime) return false;
        break;
    case TimerType::countdown:
        currentTime -= seconds;
        if (currentTime > 0) return false;
        break;
    case TimerType::direct:
        currentTime += seconds;
        return false;
    case TimerType::infinity:
        return false;
    }
    currentTime = 0;
    return true;
}
