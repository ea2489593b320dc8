/*
 * Lets one piece of code report an event without knowing who receives it. Callers add parameters
 * through the interface and then call Send, which closes the event. The forwarding base folds the
 * three AddParam overloads into one Put of the derived class, chosen at compile time. Derived
 * senders pass the event to the SDK, to child senders, to nobody or to a callback.
 */
#pragma once
#include "prelude.h"
#include "sdk/events/custom_params.h"

// Takes an event of any form, parameter by parameter, until it is sent under its name.
struct IAnalyticsCustomEventsSender {
    virtual ~IAnalyticsCustomEventsSender() = default;
    virtual void AddParam(const std::string& key, const std::string& value) = 0;
    // A float argument lands here by promotion and a bool in the int overload; a long fits neither
    // better and does not compile.
    virtual void AddParam(const std::string& key, double value) = 0;
    virtual void AddParam(const std::string& key, int value) = 0;
    virtual void Send(const std::string& eventName) = 0;
};

// Hands each operation on as one call of `all`; for senders that treat every kind of value alike.
template <class Self> struct ForwardingEventSender : IAnalyticsCustomEventsSender {
    void AddParam(const std::string& key, const std::string& value) override { Add(key, value); }
    void AddParam(const std::string& key, double value) override { Add(key, value); }
    void AddParam(const std::string& key, int value) override { Add(key, value); }

private:
    // Self must be the deriving class itself, with a Put that is reachable from here for string,
    // double and int. V keeps the exact type, so an int does not turn into a double on the way.
    template <class V> void Add(const std::string& key, const V& value) { static_cast<Self*>(this)->Put(key, value); }
};

// To the maker's back office.
class BoEventSender : public ForwardingEventSender<BoEventSender> {
public:
    explicit BoEventSender(bool enableLogs) : enableLogs(enableLogs) {}
    void Put(const std::string& key, const std::string& value);
    void Put(const std::string& key, double value);
    void Put(const std::string& key, int value);
    void Send(const std::string& eventName) override;

private:
    void Note(const std::string& key, const std::string& value);
    // Fixed for the sender's life; while false, `log` stays empty.
    const bool enableLogs;
    QuillonSDK::CustomParams boParams;
    std::string log;
};

// To several others.
class CompositeEventSender : public ForwardingEventSender<CompositeEventSender> {
public:
    explicit CompositeEventSender(std::vector<Shared<IAnalyticsCustomEventsSender>> children)
        : children(std::move(children)) {}
    template <class V> void Put(const std::string& key, const V& value) {
        // Back through the virtual call, so children of different classes can mix, composites
        // among them.
        for (const auto& child : children) child->AddParam(key, value);
    }
    void Send(const std::string& eventName) override {
        for (const auto& child : children) child->Send(eventName);
    }

private:
    std::vector<Shared<IAnalyticsCustomEventsSender>> children;
};

// To nobody.
struct IdleEventSender : ForwardingEventSender<IdleEventSender> {
    template <class V> void Put(const std::string&, const V&) {}
    void Send(const std::string&) override {}
};

// To somebody who keeps it for later.
struct AnalyticsDelayedEvent {
    // A repeated key stays as a second pair. Order holds within one kind only: int a, text b, int
    // c become DictInts a, c and DictStrings b.
    template <class V> using Pairs = std::vector<std::pair<std::string, V>>; // in the order in which they came
    std::string EventName;
    Pairs<std::string> DictStrings;
    Pairs<int> DictInts;
    Pairs<double> DictFloats;
};
class AnalyticsDelayedEventSender : public ForwardingEventSender<AnalyticsDelayedEventSender> {
public:
    explicit AnalyticsDelayedEventSender(Action<AnalyticsDelayedEvent> add) : addMethod(std::move(add)) {}
    void Put(const std::string& key, const std::string& value) { event.DictStrings.push_back({key, value}); }
    void Put(const std::string& key, double value) { event.DictFloats.push_back({key, value}); }
    void Put(const std::string& key, int value) { event.DictInts.push_back({key, value}); }
    void Send(const std::string& eventName) override {
        event.EventName = eventName;
        // Hands over the gathered event and leaves an empty one, so the sender can start the next.
        addMethod(std::exchange(event, {}));
    }

private:
    Action<AnalyticsDelayedEvent> addMethod;
    AnalyticsDelayedEvent event;
};
