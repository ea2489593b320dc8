#pragma once
#include "data/events/event_listener.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/rules/time_restriction.h"

class IHOPopupGetter;

// Lets the clock run only while the player can search: not before the level has begun, behind a window, during a
// tutorial or after the last find. It also takes the penalties of misses off it.
class TimeRestrictionSubscriber : public ITimeRestrictionSubscriber {
public:
    TimeRestrictionSubscriber(Shared<IHiddenObjectController> controller, Shared<IMissClickController> misses,
                              const IHOPopupGetter& windows)
        : controller(std::move(controller)), misses(std::move(misses)), windows(windows) {}
    void Subscribe(TimeRestrictionController& clock) override;
    void Dispose() override { listener.Stop(); }

protected:
    void Run(bool run);
    Shared<IHiddenObjectController> controller;
    Ref<TimeRestrictionController> clock;
    EventListener listener;

private:
    void OnAnyWindowChanged();
    Shared<IMissClickController> misses;
    const IHOPopupGetter& windows; // only until it has subscribed
    bool behindShop = false;
};

// A find fills the clock up, which then waits for the next three words.
class TimeRestrictionSubscriberThreeItems : public TimeRestrictionSubscriber {
public:
    using TimeRestrictionSubscriber::TimeRestrictionSubscriber;
    void Subscribe(TimeRestrictionController& clock) override;
};
