#pragma once
#include "prelude.h"

// One ability of an event: a countdown, a currency, a window.
class EventPart : public Watched {};

// What the player gets step by step; so far it never ends.
class RewardPart : public EventPart {
public:
    virtual bool IsCompleted() const { return false; }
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
    bool IsAvailable() const { return false; }
    bool Started() const { return false; }
    bool IsStartFlowCompleted() const { return false; }
    bool PassConditions() const { return false; }
    void TryShowPopup() {}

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
};

class TournamentEventItem : public SpecialEventItem {
public:
    bool IsJoined() const { return false; }
};
class TeamsTournamentEventItem : public TournamentEventItem {};
class BonusTimeTournamentEventItem : public TournamentEventItem {};

// An event with a row of rewards.
class LineEventItem : public SpecialEventItem {
public:
    bool IsMaxLevel() const { return false; }
};

class RoyalRushTournamentEventItem : public TournamentEventItem {
public:
    void ProcessLeaveSessionFromHO() {} // what was won in a row is lost
};
class BuddyEventItem : public SpecialEventItem {
public:
    int LastStreakValue = 0, StreakValue = 0;
    void ProcessLeaveSessionFromHO() {}
};
