#pragma once
#include "hidden_object/rules/level_timer.h"

class TimeRestrictionController;

// In seconds.
struct TimeRestrictionData {
    explicit TimeRestrictionData(float time = 0) : TotalTime(time), CurrentTime(time), TimeObtained(time) {}
    float TotalTime;    // at the start
    float CurrentTime;  // left
    float TimeObtained; // at the start, and all that was added
};

// Tells a clock when to stand still.
class ITimeRestrictionSubscriber {
public:
    virtual ~ITimeRestrictionSubscriber() = default;
    virtual void Subscribe(TimeRestrictionController& clock) = 0;
    virtual void Dispose() = 0;
};

// The clock of a level. It begins paused; once it has run out, only added time lets it go on.
class TimeRestrictionController : public Watched {
public:
    // Before anybody else listens, so that the clock stands when they hear of its end.
    void SetSubscriber(Shared<ITimeRestrictionSubscriber> subscriber);
    void Initialize(TimeRestrictionData startData);
    void Dispose();

    Event<const TimeRestrictionData&> OnUpdateEvent, OnEndEvent;
    Event<bool> OnEnable;
    bool IsInfinity = false; // it never ends, and nothing adds to it or takes from it

    void Enable(bool enabled);
    virtual void AddTime(float seconds);
    virtual bool NeedsTime() const { return !IsInfinity; } // whether it is worth paying for
    void RemoveTime(float seconds);
    // For somebody who has just begun to listen.
    void ForceUpdateTime() { OnUpdateTime(data.CurrentTime); }

    float TotalTime() const { return data.TotalTime; }
    float TotalTimeWithBoosters() const { return data.TimeObtained; }
    float ActiveTime() const { return timer.Time(); }
    int LeftTime() const { return int(std::nearbyint(data.CurrentTime)); }
    int TimeObtained() const; // what was used, in percent of the starting time
    int TimeSpended() const { return SecondsBelow(data.TimeObtained); }
    int TimeSpendedWithBooster() const { return SecondsBelow(data.TotalTime); }
    bool IsEnd() const { return data.CurrentTime <= 0 && !IsInfinity; }

protected:
    void SetTime(float left, float obtained);

private:
    void OnUpdateTime(float left);
    int SecondsBelow(float time) const { return IsInfinity ? 0 : int(std::ceil(time - data.CurrentTime)); }

    TimeRestrictionData data;
    LevelTimer timer;
    Shared<ITimeRestrictionSubscriber> timeRestrictionSubscriber;
};

// Whatever is added fills it up.
class ThreeItemsTimeRestrictionController : public TimeRestrictionController {
public:
    void AddTime(float) override { SetTime(TotalTime() + 0.1f, TotalTime() + 0.1f); }
    bool NeedsTime() const override { return !IsInfinity && ActiveTime() < TotalTime() - 5; }
};
