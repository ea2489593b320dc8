#pragma once
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "events/special_events/special_events_controller.h"
#include "events/tournaments/tournament_event_item.h"

struct DiceEventSaveItem;

// The two games on boards. So far they only keep what the player is given for them, in their records of the save.

class TournamentEventItemDice : public TournamentEventItem {
public:
    static constexpr std::string_view ID = GameConstants::ID_EVENT_DICE;
    int Tickets();
    void AddTickets(int count);
    Event<bool> OnCanRollNotyfy; // whether a roll can be paid has changed

protected:
    virtual DiceEventSaveItem& Record();
};

class TournamentEventItemDiceAlpacas : public TournamentEventItemDice {
public:
    static constexpr std::string_view ID = GameConstants::ID_EVENT_DICE_ALPACAS;
    void CollectItem(int toyId);
    bool IsCollected(int toyId);

private:
    DiceEventSaveItem& Record() override;
};

// The candy board.
class VorudUruzadeEventItem : public SpecialEventItem {
public:
    static constexpr std::string_view ID = GameConstants::ID_EVENT_CANDY_KINGDOM;
    int Points() const;
    void AddPoints(int count);
    void AddDie(); // up to the most that the board allows
    int maxDiceCount = 3;
};

// The event of this class, or none.
template <class T> Shared<T> LoadedEvent() { return Game()->SpecialEvents()->template GetSpecialItemById<T>(T::ID); }
template <class T> Shared<T> AvailableEvent() {
    const Shared<T> event = LoadedEvent<T>();
    return event && event->IsAvailable() ? event : Shared<T>();
}
