#pragma once
#include "story/conditions/condition_node.h"

class BaseDialog;
class EventPartHOTaskLogic;
class EventRecord;
class EventUIPoints;
class SpecialEventItem;
class SpecialEventPointsUISettings;
struct GameEventArgs;
struct SpecialEventDTO;
struct SpecialEventSaveItem;
struct SpecialEventsBlock;
enum class InvitationKind;

// One ability of an event: its icon, a currency, what a won room counts. Content writes the parts inside their event,
// in the order in which they are told of everything. A kind overrides only what it needs; relatives share a file.
class EventPart : public Node {
public:
    static void Describe(ClassInfo<EventPart>& c) { c.Base<Node>(); }
    Ref<SpecialEventItem> EventItem; // that it belongs to; EventItem.As<ToyShopEventItem>() for one of a kind
    void Init(const Ref<SpecialEventItem>& item) {
        EventItem = item;
        OnInit();
    }

    virtual void OnInit() {}        // it knows its event now
    virtual void StartEvent() {}    // a run of the event begins for the player
    virtual void ContinueEvent() {} // it goes on after it stood still
    virtual void UpdateEvent() {}   // the player is in the garden again, and all that the event fetches is there
    virtual void EndEvent() {}
    virtual void ResetEvent() {}
    virtual void OnGameEvent(const GameEventArgs& args) {}
    virtual void Keep(EventRecord& record) {}            // its state: written to the save, and read from it
    virtual bool IsFueCompleted() const { return true; } // it has introduced itself
    virtual bool IsCompleted() const { return true; }    // nothing more will come of it
};

// Does what the event is about when the player taps "play" in one of its windows.
struct IPopupActionHanlder {
    virtual ~IPopupActionHanlder() = default;
    virtual void OnPopupAction() = 0;
};

// Where an event stands with the player. Whoever asks "does it run?" means one of these.
enum class EventPhase {
    Away,    // not named, not begun, or its conditions or its content lack; or the player has had all of this run
    Counts,  // what the player does counts, and so does a room that was begun in time
    Settles, // nothing new counts, but something is still his: a full row, last fireflies, Pim's map
    Leaves   // over: what is left gets paid, it says goodbye once, and its record and all its parts begin from nothing
};

// Something that runs for some days beside the story, made of parts. Content describes it; each session plays with a
// copy, which the SpecialEventsController owns and leads through its life:
//     Init, LoadData        with the session
//     SetServerSettings     the list of events names it
//     StartEvent            it counts, and the player meets it for the first time in this run
//     Prepare, UpdatedPrepared    at each return to the garden
//     EndEvent              it leaves. In the garden it hears of that once more, and may say goodbye
//     ResetEvent            as if it had never been
// Most events need no class of their own. One that does overrides these, and calls the base's.
class SpecialEventItem : public Node {
public:
    static void Describe(ClassInfo<SpecialEventItem>& c);

    // ---- As content describes it
    std::string id;                    // by which lists, saves and code know it
    std::string popupName;             // its window, which the icon opens; empty: none
    int priority = 0;                  // a list may change it
    std::string eventBundleId;         // without which it isn't available; empty: none
    bool checkConditionAlways = false; // else what has started goes on, whatever becomes of its conditions
    InvitationKind invitation{};       // how urgently it calls the player over
    Ref<SpecialEventPointsUISettings> pointsUISettings; // how levels show what it counts; none: not at all
    std::vector<Shared<EventPart>> parts;
    std::vector<Shared<ConditionNode>> conditions;

    // ---- Its run, by the server's clock. Times are Unix seconds; 0 for one that has no start or no end.
    int64_t StartDate() const { return startDate; }
    int64_t EndDate() const { return endDate; }
    void SetStartDate(int64_t value) { startDate = value; }
    void SetEndDate(int64_t value) { endDate = value; }
    int Order() const { return order; } // which run it is
    bool IsTimedEvent() const { return endDate > 0 && !alwaysRuns; }
    virtual int GetSecondsLeft() const; // may be negative
    bool IsEventEndByTime() const { return IsTimedEvent() && GetSecondsLeft() < 0; }
    bool IsEventEnd() const { return IsEventEndByTime() && !IsOwing(); }
    // From the list of what runs. Those that need its `customData` read it here.
    virtual void SetServerSettings(const SpecialEventDTO& dto);
    void SetTimeFromServer(const SpecialEventDTO& dto);
    bool ServerSettingsLoaded = false; // the last list named it

    // ---- How it stands with the player
    EventPhase Phase() const;
    // Its icon is to be seen: it counts or settles.
    bool IsAvailable() const { return Phase() == EventPhase::Counts || Phase() == EventPhase::Settles; }
    // He takes part, and its time isn't over: what is granted for it finds it, also when nothing can be done with that
    // now.
    bool GoesOn() const { return started && !IsEventEndByTime(); }
    bool PassConditions() const; // whatever the time
    bool IsBundleReady() const;
    bool Started() const { return started; } // the player takes part in this run
    void SetStarted(bool value) { started = value; }
    virtual bool IsJoined() const { return true; }
    bool IsFueCompleted() const; // all of its parts have introduced themselves
    bool IsPartsCompleted() const;
    virtual bool IsFirstStart() const { return true; } // the player has never met its kind
    virtual bool IsStartFlowCompleted() const { return true; }
    virtual void CompleteStartFlow() {}
    virtual void ResetStartFlow() {}
    virtual void OnFueComplete() {} // its start window is about to open

    // ---- Its life
    virtual void Init();                       // binds the parts; once until it is reset
    virtual void Prepare() { IsReady = true; } // an event that fetches something first is ready when that is there
    virtual void ForcePrepare() { IsReady = true; }
    bool IsReady = false;
    bool KnowsSession = false; // it has been told that the player's progress is loaded
    virtual void StartEvent();
    virtual void ContinueEvent();
    virtual void UpdatedPrepared();
    virtual void EndEvent();
    virtual void ResetEvent();
    virtual void OnGameEvent(const GameEventArgs& args);
    virtual void ActiveSceneChanged(const std::string& lastSceneName, const std::string& currentSceneName) {}
    Event<> OnUpdateEvent, OnUITimerFinish,
        OnEndEvent; // its data are new; its countdown on the screen ran out; it ended

    void SaidGoodbye(); // after its end; it is Away now

    // ---- Its record in the save. A start reads what the list has just written: so the settings of a run survive it.
    virtual void Keep(EventRecord& record); // call the base's first
    bool CanProcessSave() const { return started || isLeaving || IsNamed(); }
    // Whether what the player did in it may be forgotten. It is asked only once a list has told what runs.
    bool CanResetEvent() const { return Phase() == EventPhase::Away && (!IsNamed() || IsEventEndByTime()); }
    void SaveDataAdvanced();
    void LoadDataAdvanced(SpecialEventsBlock& block);
    void CreateNewSaveData();

    // ---- On the screen
    const std::string& GetDialogName() const { return popupName; }
    virtual void TryShowPopup(); // as soon as no other window is open
    // Opens something that nobody asked for: the garden decides whether and when. Once a run; false if that has been.
    bool Invite(Action<> open);
    void SetInvited() { hasInvited = true; } // the player came by himself
    bool HasInvited() const { return hasInvited; }
    Ref<BaseDialog> GetSpecialEventPopup() const; // opened at once
    virtual void OnIconClick() { TryShowPopup(); }
    virtual bool IsIconVisible() const { return IsAvailable(); }
    virtual void UITimerFinished() { OnUITimerFinish.Raise(); }
    virtual void NotificationTimerEnd() {}   // the countdown under its icon ran out
    Ref<EventUIPoints> UIPointsData() const; // or none

    // ---- Its parts. T may be an interface; `fits` may be left out.
    template <class T> Ref<T> GetPart() const {
        for (const Shared<EventPart>& part : parts)
            if (T* found = dynamic_cast<T*>(part.get())) return found;
        return {};
    }
    template <class T, std::predicate<const T&> F> Ref<T> GetPart(F fits) const {
        for (const Shared<EventPart>& part : parts)
            if (T* found = dynamic_cast<T*>(part.get()); found && fits(*found)) return found;
        return {};
    }
    template <class T> bool HasPart() const { return bool(GetPart<T>()); }
    template <class T> std::vector<Ref<T>> GetParts() const {
        return GetParts<T>([](const T&) { return true; });
    }
    template <class T, std::predicate<const T&> F> std::vector<Ref<T>> GetParts(F fits) const {
        std::vector<Ref<T>> found;
        for (const Shared<EventPart>& part : parts)
            if (T* one = dynamic_cast<T*>(part.get()); one && fits(*one)) found.push_back(one);
        return found;
    }
    // What takes part in hidden-object levels for it.
    virtual std::vector<Shared<EventPartHOTaskLogic>> GetAdditionalHOTaskLogics() const;

protected:
    void KeepParts(EventRecord& record);

    // ---- What a kind answers for its phase
    virtual bool StillCounts() const { return true; } // not on the clinic's last day, nor for a cat that was bought
    // Something that only he can fetch. As long as it says so, not even the clock ends it: what the end pays by itself
    // is owed only while it Runs().
    virtual bool OwesPlayer() const { return false; }
    bool Runs() const;       // it is named, its time has come and isn't over, and conditions and content are there
    bool alwaysRuns = false; // whatever lists and clocks say

private:
    template <class F> void EachPart(F&& tell);
    void ForgetRun();
    bool IsNamed() const { return ServerSettingsLoaded || alwaysRuns; }
    bool IsOwing() const { return started && OwesPlayer(); }

    int64_t startDate = 0, endDate = 0;
    int order = 0;
    bool inited = false, started = false, hasInvited = false;
    bool isLeaving = false; // it has ended, and hasn't said goodbye
};
