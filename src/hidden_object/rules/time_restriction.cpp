/*
 * Keeps the level's time data in step with a countdown timer. Ticks and manual changes both end in
 * OnUpdateTime, which stores the time left and tells the listeners.
 */
#include "hidden_object/rules/time_restriction.h"

#include "core/logs/debug_log.h"
#include "engine/text/format.h"

void TimeRestrictionController::SetSubscriber(Shared<ITimeRestrictionSubscriber> subscriber) {
    timeRestrictionSubscriber = std::move(subscriber);
    timeRestrictionSubscriber->Subscribe(*this);
}

void TimeRestrictionController::Initialize(TimeRestrictionData startData) {
    data = startData;
    timer.CountDown(data.TotalTime, {}, {this, &TimeRestrictionController::OnUpdateTime});
    OnUpdateEvent.Raise(data);
}

void TimeRestrictionController::Dispose() {
    if (timeRestrictionSubscriber) timeRestrictionSubscriber->Dispose();
    timer.Cancel();
}

void TimeRestrictionController::Enable(bool enabled) {
    // A clock that has run out can still be stopped, but not started.
    if (!timer.IsSet() || (enabled && IsEnd())) return;
    DebugLog(engine::Format("Resriction controller enable: {0}", enabled));
    timer.Run(enabled);
    OnEnable.Raise(enabled);
}

void TimeRestrictionController::AddTime(float seconds) {
    // With 40 seconds left of 100, adding 15 gives 55 and 115.
    SetTime(data.CurrentTime + seconds, data.TimeObtained + seconds);
}

void TimeRestrictionController::RemoveTime(float seconds) {
    if (!IsEnd()) SetTime(std::max(data.CurrentTime - seconds, 0.f), data.TimeObtained);
}

void TimeRestrictionController::SetTime(float left, float obtained) {
    if (IsInfinity) return;
    data.TimeObtained = obtained;
    timer.Set(left);
    // Called by hand, so listeners hear of the change even while the clock stands.
    OnUpdateTime(left);
}

void TimeRestrictionController::OnUpdateTime(float left) {
    data.CurrentTime = left;
    OnUpdateEvent.Raise(data);
    // Raised by each update that finds no time left, not just the first.
    if (IsEnd()) OnEndEvent.Raise(data);
}

int TimeRestrictionController::TimeObtained() const {
    // With 100 at the start, 130 obtained and 55 left, 75 percent were used.
    return data.TotalTime > 0 ? int(std::nearbyint((data.TimeObtained - data.CurrentTime) * 100 / data.TotalTime)) : 0;
}
