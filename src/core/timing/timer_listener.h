#pragma once
#include "prelude.h"

enum class TimerType {
    direct,    // counts up without end
    countdown, // counts down to 0 and ends
    ticker,    // counts up to the tick length and stops until it is played again
    infinity,  // stands still
};

inline void Describe(EnumNames<TimerType>& names) {
    names.Add("direct", TimerType::direct).Add("countdown", TimerType::countdown);
    names.Add("ticker", TimerType::ticker).Add("infinity", TimerType::infinity);
}

// One timer in real time: set it up, register it with TimerKinetor, play it. Its owner may use it again and again.
class TimerListener : public Watched {
public:
    void InitDirect(float time);
    // Forgets earlier end callbacks.
    void InitCountdown(float time, Action<> endTimeAction);
    // Keeps earlier end callbacks.
    void InitTicker(float time, Action<> endTimeAction);
    void AddListenerToEndTime(Action<> endTimeAction);
    // Called in each frame in which the timer counts, with its time.
    void AddListenerUpdateTime(Action<float> updateTimeAction) { updateActions.Add(std::move(updateTimeAction)); }

    virtual void OnTimeEnd() { endActions.Raise(); }
    virtual void ResetListener();
    void OnTimeUpdate() { updateActions.Raise(currentTime); }

    void Play() { isCounting = true; }
    void Stop() { isCounting = false; }
    bool IsCounting() const { return isCounting; }
    // A global timer isn't touched when all others are played or stopped.
    void SetGlobal() { isGlobal = true; }
    bool IsGlobalTimer() const { return isGlobal; }

    void Reset(float time) { currentTime = time; }
    void AddTime(float seconds) { currentTime += seconds; }
    float GetTime() const { return currentTime; }
    float GetTickTime() const { return tickTime; }
    TimerType Type() const { return type; }

protected:
    void SetCountdown(float time);
    void SetTicker(float time);
    bool HasEnd() const; // warns if it hasn't

private:
    friend class TimerKinetor;
    // Moves on; true when the timer ended or ticked.
    bool Advance(float seconds);

    TimerType type = TimerType::direct;
    float tickTime = 0, currentTime = 0;
    bool isCounting = false, isGlobal = false;
    Event<> endActions;
    Event<float> updateActions;
};

// A timer that hands something to its end callbacks.
template <class T> class TimerListenerWithData : public TimerListener {
public:
    explicit TimerListenerWithData(T data) : data(std::move(data)) {}
    void InitCountdown(float time, Action<T> endTimeAction) {
        timeEndActions.Clear();
        SetCountdown(time);
        AddListenerToEndTime(std::move(endTimeAction));
    }
    void InitTicker(float time, Action<T> endTimeAction) {
        SetTicker(time);
        AddListenerToEndTime(std::move(endTimeAction));
    }
    void AddListenerToEndTime(Action<T> endTimeAction) {
        if (HasEnd()) timeEndActions.Add(std::move(endTimeAction));
    }
    void OnTimeEnd() override { timeEndActions.Raise(data); }
    void ResetListener() override {
        TimerListener::ResetListener();
        timeEndActions.Clear();
    }

    T data;

private:
    Event<T> timeEndActions;
};
