#pragma once
#include "core/game/game_unit.h"
#include "core/startup/schedule.h"
#include "events/cache/cached_events.h"
#include "events/special_events/special_event_item.h"
#include "ui/windows/ui_events.h"

class SpecialEventSettings;
class SubscriptionSettings;
class TournamentPointsController;

// Owns the events of the session. It learns from the game server what runs and when, and lives on the last such list
// without one; leads each event through its life; and finds events by their ids and parts by their kinds.
class SpecialEventsController : public BaseGameUnit, public IUpdateableUnit, public ISchedule {
public:
    SpecialEventsController();

    // ---- Finding. An event is here whether it runs or not: ask for its Phase.
    std::vector<Shared<SpecialEventItem>> events;
    template <class T = SpecialEventItem> Shared<T> GetSpecialItemById(std::string_view id) const {
        for (const Shared<SpecialEventItem>& event : events)
            if (event->id == id) return event.As<T>();
        return {};
    }
    Shared<SpecialEventItem> GetSpecialItemFromAllById(std::string_view id) const { return GetSpecialItemById(id); }
    template <class T> std::vector<Shared<T>> GetSpecialItems() const {
        std::vector<Shared<T>> found;
        for (const Shared<SpecialEventItem>& event : events)
            if (const Shared<T> one = event.As<T>()) found.push_back(one);
        return found;
    }
    template <class T> bool IsSomeoneAvialable() const {
        return std::any_of(events.begin(), events.end(), [](const Shared<SpecialEventItem>& event) {
            return dynamic_cast<T*>(event.get()) && event->IsAvailable();
        });
    }
    bool IsEventAvailable(std::string_view id) const {
        const Shared<SpecialEventItem> event = GetSpecialItemById(id);
        return event && event->IsAvailable();
    }
    // The first of all.
    template <class T> Ref<T> GetPart() const {
        for (const Shared<SpecialEventItem>& event : events)
            if (const Ref<T> part = event->GetPart<T>()) return part;
        return {};
    }
    // The first of each event; with a selector all that fit.
    template <class T> std::vector<Ref<T>> GetParts() const {
        std::vector<Ref<T>> parts;
        for (const Shared<SpecialEventItem>& event : events)
            if (const Ref<T> part = event->GetPart<T>()) parts.push_back(part);
        return parts;
    }
    template <class T, std::predicate<const T&> F> std::vector<Ref<T>> GetParts(F fits) const {
        std::vector<Ref<T>> parts;
        for (const Shared<SpecialEventItem>& event : events)
            for (const Ref<T>& part : event->GetParts<T>(fits)) parts.push_back(part);
        return parts;
    }

    Shared<SubscriptionSettings> subscriptions; // what the shop sells of that kind; may be none
    const Shared<TournamentPointsController> TournamentPoints;

    // ---- Changing what runs
    void ReloadFromServer();
    void StartEventDirectly(std::string_view eventId);              // once more, from the last list
    void EndEventDirectly(std::string_view eventId, bool endForce); // unforced, only if its time is over
    void ResetEvents(bool resetAll);                                // all, or those that may be reset
    // A run that no list tells of, for testers: from now, for so many seconds. It is over at 0.
    void RunNow(std::string_view eventId, int seconds);
    void EndIn(std::string_view eventId, int seconds); // that run is over then, wherever the player is
    // An event that is over has its last scene, one at a time. False if none still has to.
    bool SayGoodbye();

    // ---- Driven by the session
    void OnGameEvent(const GameEventArgs& args) override;
    void Update() override;
    std::string_view Id() const override { return "SpecialEventsController"; }
    bool IsReady() const override;
    void Schedule() override;
    void Start() override;

private:
    using List = CachedEvents::List;
    template <class F> void Each(F&& tell); // one event that fails costs the others nothing
    template <class F> void EachSubscription(F&& tell);
    void ActiveSceneChanged(std::string lastSceneName, std::string currentSceneName);
    void LoadEvents();
    void InitializeCachedEvents();
    void PrepareEvents();
    void Tell(SpecialEventItem& event);
    void Merge(const std::vector<SpecialEventDTO>& list);
    void KeepOwnRun(SpecialEventDTO& run);
    void OnGotSpecialEvents(List list);
    void OnGotAllSpecialEvents(List list);
    void PrepareWaitFinish();
    void EndEvents();
    void End(SpecialEventItem& event);
    void ClearRecord(SpecialEventItem& event);

    static constexpr float WAIT_FOR_READY_TIME_LIMIT = 3.5f;
    Ref<SpecialEventSettings> settings;
    CachedEvents cachedEvents;
    List allEvents;                       // until the save has been read
    std::vector<SpecialEventDTO> ownRuns; // of testers
    double lastUpdateTime;
    int reloadWaitFinishInvokeId = -1;
    bool progressLoaded = false, listLoaded = false, canProcessOnGotCallback = true, isReady = false;
    const GameEventArgs specialEventsArgs{GameEventType::SpecialEventsUpdated};
    const UIEventsArgs uiSpecialEventsArgs{UIEventType::SpecialEventsUpdated};
};
