#pragma once
#include "core/composition/event_bus.h"
#include "hidden_object/classic/league/speed_event_model.h"

// What the league's commands tell one another, and what others tell them (see speed_event_controller.cpp).
namespace SpeedEvents {

struct StartHOEvent : EventBus::Event {}; // a classic level has begun
struct SpeedEventTutorialDoneEvent : EventBus::Event {
    explicit SpeedEventTutorialDoneEvent(SpeedEventTutorialStep state, bool isForceClosed = false)
        : State(state), IsForceClosed(isForceClosed) {}
    SpeedEventTutorialStep State; // what the player has read or done
    bool IsForceClosed;
};
struct NickNameChangedEvent : EventBus::Event {
    explicit NickNameChangedEvent(std::string name) : Name(std::move(name)) {}
    std::string Name;
};
struct AccountChangedEvent : EventBus::Event {
    explicit AccountChangedEvent(bool isLoggedIn) : IsLoggedIn(isLoggedIn) {}
    bool IsLoggedIn;
};
struct AccountChangedUpdateLeague : EventBus::Event {};
struct UnlimitedPinkEnergyUsed : EventBus::Event {};
struct InitSpeedEventEvent : EventBus::Event {};
struct ShowSpeedEventEvent : EventBus::Event {};         // the results
struct SubmitEventRewardStateEvent : EventBus::Event {}; // the reward is collected
struct UpdateEventAvailabilityEvent : EventBus::Event {};
struct GetLeaguesEvent : EventBus::Event {};
struct UpdateRewardsAvailabilityEvent : EventBus::Event {};

} // namespace SpeedEvents
