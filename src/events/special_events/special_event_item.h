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
    int EndDate() const { return 0; } // Unix seconds
    bool IsAvailable() const { return false; }
    void TryShowPopup() {}

    std::vector<Shared<EventPart>> parts;
    // The first part that is a T.
    template <class T> Ref<T> GetPart() const {
        for (const Shared<EventPart>& part : parts)
            if (T* found = dynamic_cast<T*>(part.get())) return found;
        return {};
    }
};

class TournamentEventItem : public SpecialEventItem {};
