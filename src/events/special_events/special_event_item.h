#pragma once
#include "events/collection/buddy_event_custom_data.h"
#include "events/tournaments/tournament_type.h"
#include "prelude.h"

class EventPartHOTaskLogic;
class IFlyEffectPresenter;
class IHOSaveData;

// One ability of an event: a countdown, a currency, a window.
class EventPart : public Watched {};

// What the player gets step by step; so far it never ends.
class RewardPart : public EventPart {
public:
    virtual bool IsCompleted() const { return false; }
    int GetLastEventLevel() const { return 0; }
    int lastLevelGift = 0;
    virtual std::string GetUIText() const { return {}; } // the name of its event
};

// Does what the event is about when the player taps "play" in one of its windows.
struct IPopupActionHanlder {
    virtual ~IPopupActionHanlder() = default;
    virtual void OnPopupAction() = 0;
};

// An event that runs for some days, made of parts. So far none is ever available.
class SpecialEventItem : public Watched {
public:
    std::string id;
    bool IsTimedEvent() const { return false; }
    int GetSecondsLeft() const { return 0; }
    int StartDate() const { return 0; } // Unix seconds
    int EndDate() const { return 0; }
    virtual bool IsAvailable() const { return false; }
    bool Started() const { return false; }
    bool IsStartFlowCompleted() const { return false; }
    bool PassConditions() const { return false; }
    void TryShowPopup() {}
    int Order() const { return 0; } // among those of its kind
    // What it does in a hidden-object level.
    virtual std::vector<Shared<EventPartHOTaskLogic>> GetAdditionalHOTaskLogics() const { return {}; }
    std::string GetDialogName() const { return {}; }

    std::vector<Shared<EventPart>> parts;
    // The first part that is a T.
    template <class T> Ref<T> GetPart() const {
        for (const Shared<EventPart>& part : parts)
            if (T* found = dynamic_cast<T*>(part.get())) return found;
        return {};
    }
};

// What an event keeps of its hidden-object levels.
class HOEventSavePart : public EventPart {
public:
    int Streak = 0, TrueStreak = 0;
    Shared<IHOSaveData> saveData;
};

// The contest of a tournament. Each kind lets its points fly in its own way; this one not at all.
class TournamentPart : public EventPart {
public:
    virtual Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectHO(Vector3 place, int from, int to) { return {}; }
    virtual Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) { return {}; }
    M3TournamentType type = M3TournamentType::Day;
    int Scores = 0;
};

class TournamentEventItem : public SpecialEventItem {
public:
    Ref<TournamentPart> MainTournamentPart() const { return GetPart<TournamentPart>(); }
    bool IsJoined() const { return false; }
    int Scores() const { return MainTournamentPart() ? MainTournamentPart()->Scores : 0; }
};
class TeamsTournamentEventItem : public TournamentEventItem {};
class BonusTimeTournamentEventItem : public TournamentEventItem {};

// An event with a row of rewards.
class LineEventItem : public SpecialEventItem {
public:
    bool IsMaxLevel() const { return false; }
    bool IsRewardLevel() const { return false; }
    bool CanShowProgressDialog = false;
};

class RoyalRushTournamentEventItem : public TournamentEventItem {
public:
    void ProcessLeaveSessionFromHO() {} // what was won in a row is lost
};
class BuddyEventItem : public SpecialEventItem {
public:
    int LastStreakValue = 0, StreakValue = 0;
    BuddyEventCustomData::Preset CurrentPreset;
    void ProcessLeaveSessionFromHO() {}
};
