#pragma once
#include "analytics/typed/typed_events.h"

#include <map>
#include <typeindex>

// A second way of telling what happens, beside the AnalyticsController: each event is an object of its own class, and
// reaches whoever has subscribed to exactly that class. Nobody in the game uses it.
//     service.Subscribe<GetQuestEvent>({this, &Diary::OnQuest});
//     service.Send(event);
namespace Quillon::Services::AnalyticsService {

using Events::BaseAnalyticsEvent;

class IEventSubscriber {
public:
    virtual ~IEventSubscriber() = default;
    template <class T> void Subscribe(const Action<const T&>& callback) {
        Event<const T&>& subscribers = SubscribersOf<T>();
        if (subscribers.Contains(callback)) return Log::Error("Subscription already contain token.");
        subscribers.Add(callback);
    }
    template <class T> void Unsubscribe(const Action<const T&>& callback) { SubscribersOf<T>().Remove(callback); }

protected:
    struct ISubscription {
        virtual ~ISubscription() = default;
        virtual void Invoke(const BaseAnalyticsEvent& event) = 0;
    };
    std::map<std::type_index, std::unique_ptr<ISubscription>> subscriptions;

private:
    template <class T> struct Subscription : ISubscription {
        void Invoke(const BaseAnalyticsEvent& event) override { subscribers.Raise(static_cast<const T&>(event)); }
        Event<const T&> subscribers;
    };
    template <class T> Event<const T&>& SubscribersOf() {
        auto& subscription = subscriptions[typeid(T)];
        if (!subscription) subscription = std::make_unique<Subscription<T>>();
        return static_cast<Subscription<T>&>(*subscription).subscribers;
    }
};

// Leads the events to one destination.
struct IAnalyticsAdapter {
    virtual ~IAnalyticsAdapter() = default;
    virtual void Initialize(IEventSubscriber& eventSubscriber) = 0;
    virtual void Dispose() {}
};

struct BackOfficeSettings {
    std::string AppId;
    bool Enable = false, EnableLogs = false;
    static BackOfficeSettings Convert(); // from the settings of this platform; without any it is off
};
struct DevToDevSettings {
    std::string Key, Secret; // never logged
    bool Enable = false, EnableLogs = false;
    static DevToDevSettings Convert();
};

class AnalyticsService : public IEventSubscriber {
public:
    AnalyticsService();
    void Initialize();
    void Send(const BaseAnalyticsEvent* event); // none, and one that nobody waits for, is passed over
    void Dispose();

private:
    std::vector<std::unique_ptr<IAnalyticsAdapter>> adapters;
};

} // namespace Quillon::Services::AnalyticsService
