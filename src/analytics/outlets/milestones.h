#pragma once
#include "persistence/analytics/tracker_data.h"
#include "story/conditions/condition_node.h"

// Something that a service outside is told when the player gets that far.
class Milestone : public Node {
public:
    static void Describe(ClassInfo<Milestone>& c) {
        c.Base<Node>();
        FIELDS(c, id, saveId, shouldBeSaved);
    }
    virtual bool IsReady(const TrackerData::STracker& player) const = 0;
    // Calls `send` with the event's name, unless it was told once and for all. Answers whether it did.
    bool Send(const Action<const std::string&>& send) const;

    std::string id;             // the event's name; empty: nobody is told
    std::string saveId;         // under which the save remembers it
    bool shouldBeSaved = false; // once for each player
};

// One that rests on a number of the player, in a field named as content calls it.
#define COUNTED_MILESTONE(Name, Parent, field, counter)                                                                \
    class Name : public Parent {                                                                                       \
    public:                                                                                                            \
        static void Describe(ClassInfo<Name>& c) {                                                                     \
            c.Base<Parent>();                                                                                          \
            FIELDS(c, field, comparer);                                                                                \
        }                                                                                                              \
        bool IsReady(const TrackerData::STracker& player) const override {                                             \
            return Compare(player.counter, comparer, field);                                                           \
        }                                                                                                              \
        int field = 0;                                                                                                 \
        ComparerType comparer = ComparerType::Equal;                                                                   \
    }

// ---- For the social network

class FacebookEvent : public Milestone {};
COUNTED_MILESTONE(FacebookPurchaseEvent, FacebookEvent, purchases, purchases);
COUNTED_MILESTONE(FacebookGameDayReachEvent, FacebookEvent, days, reachedDay);
COUNTED_MILESTONE(FacebookDayEvent, FacebookEvent, days, days); // since the first entry

class FacebookEventSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<FacebookEventSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, events);
    }
    std::vector<Shared<FacebookEvent>> events;
};

// ---- For whoever wants to know which advert brought the player

class AppsFlyerEvent : public Milestone {
public:
    static void Describe(ClassInfo<AppsFlyerEvent>& c) {
        c.Base<Milestone>();
        FIELDS(c, eventParameters);
    }
    void AddParameter(const std::string& key, const std::string& value) { eventParameters.insert({key, value}); }
    void ClearParameters() { eventParameters.clear(); }
    OrderedMap<std::string, std::string> eventParameters;
};
COUNTED_MILESTONE(AppsFlyerRetentionEvent, AppsFlyerEvent, days, days);
COUNTED_MILESTONE(AppsFlyerGameDayReachEvent, AppsFlyerEvent, days, reachedDay);
COUNTED_MILESTONE(AppsFlyerPurchaseEvent, AppsFlyerEvent, purchases, purchases);

// Only in the first hours, which are counted in whole days.
class AppsFlyerPurchaseWithinHoursEvent : public AppsFlyerPurchaseEvent {
public:
    static void Describe(ClassInfo<AppsFlyerPurchaseWithinHoursEvent>& c) {
        c.Base<AppsFlyerPurchaseEvent>();
        FIELDS(c, hours);
    }
    bool IsReady(const TrackerData::STracker& player) const override;
    int hours = 72;
};

// These come each time.
struct AppsFlyerPlainEvent : AppsFlyerEvent {
    bool IsReady(const TrackerData::STracker&) const override { return true; }
};
struct AppsFlyerSessionTimeEvent : AppsFlyerPlainEvent {};
struct AppsFlyerLevelPassEvent : AppsFlyerPlainEvent {};
struct AppsFlyerBankPressEvent : AppsFlyerPlainEvent {};

class AppsFlyerEventSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<AppsFlyerEventSettings>& c);
    bool LogEnable() const;
    bool SandBox() const;

    std::string appsFlyerKey; // shown and logged nowhere
    std::string appsAndroidFlyerAppId;
    bool sandBox = false, logEnable = false; // for developers only
    std::vector<Shared<AppsFlyerEvent>> events;
};

// Those of one kind that the player has reached, told one by one.
template <class Kind, class Event, class F>
void SendMilestones(const std::vector<Shared<Event>>& events, const TrackerData::STracker& player, F&& send) {
    for (const Shared<Event>& event : events)
        if (const auto one = event.template As<Kind>(); one && one->IsReady(player)) send(*one);
}
