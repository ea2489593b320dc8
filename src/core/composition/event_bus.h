#pragma once
#include "prelude.h"

// On which the speed league's commands talk to each other: only those hear an event who subscribed to exactly its
// class, and it comes to them in the order in which they did. Nothing else uses it (see "Telling others" in
// docs/architecture.md).
//     struct StartHOEvent : EventBus::Event { int level = 0; };
//     EventBus::Subscribe<StartHOEvent>({this, &League::OnStart});
//     EventBus::Raise(StartHOEvent{.level = 4});
class EventBus {
public:
    struct Event {
        static void Describe(ClassInfo<Event>& c) {}
        virtual ~Event() = default;
    };
    using EventDelegate = Action<const Event&>;

    // One that subscribes twice is called twice.
    template <class T> static void Subscribe(EventDelegate callback) {
        std::vector<EventDelegate>& list = SubscribersOf<T>();
        std::erase_if(list, [](const EventDelegate& each) { return !each; }); // their objects are gone
        list.push_back(std::move(callback));
    }
    template <class T> static void Unsubscribe(const EventDelegate& callback) {
        std::vector<EventDelegate>& list = SubscribersOf<T>();
        if (const auto found = std::ranges::find(list, callback); found != list.end()) list.erase(found);
    }
    template <class T> static bool IsSubscribed(const EventDelegate& callback) {
        return std::ranges::count(SubscribersOf<T>(), callback) > 0;
    }
    // What one of them throws reaches the caller, and the later ones hear nothing.
    template <class T> static void Raise(const T& event) {
        const std::vector<EventDelegate> snapshot = SubscribersOf<T>();
        for (const EventDelegate& callback : snapshot) callback(event);
    }
    // The event as its handler knows it; null, with an error, when it is another one.
    template <class T> static const T* CastEvent(const Event& event) {
        const T* const own = dynamic_cast<const T*>(&event);
        if (!own) Log::Error("Cannot cast event to type : " + engine::ClassOf<T>().Name() + " !");
        return own;
    }

private:
    template <class T> static std::vector<EventDelegate>& SubscribersOf() {
        static_assert(std::derived_from<T, Event>);
        static auto* const list =
            new std::vector<EventDelegate>; // outlives whoever leaves it at the end of the process
        return *list;
    }
};
