#pragma once
#include "core/game/game_controller.h"
#include "events/pond/dice_event.h"
#include "events/pond/left_tickets.h"
#include "events/roofs/roofs_event.h"
#include "events/special_events/special_events_controller.h"

// Finds the events on boards, for whoever grants something that belongs to them.

// The event of this class, or none.
template <class T> Shared<T> LoadedEvent() { return Game()->SpecialEvents()->template GetSpecialItemById<T>(T::ID); }
// In winter the ducks race on the ice; never on both.
template <> inline Shared<TournamentEventItemDice> LoadedEvent<TournamentEventItemDice>() {
    const SpecialEventsController& events = *Game()->SpecialEvents();
    const auto onIce = events.GetSpecialItemById<TournamentEventItemDice>(GameConstants::ID_EVENT_DICE_CHRISTMAS);
    if (onIce && onIce->IsAvailable()) return onIce;
    return events.GetSpecialItemById<TournamentEventItemDice>(TournamentEventItemDice::ID);
}
template <class T> Shared<T> AvailableEvent() {
    const Shared<T> event = LoadedEvent<T>();
    return event && event->IsAvailable() ? event : Shared<T>();
}

// Tickets, hay and fireflies. What comes too late for its event, as payments may, is worth what is paid for leftovers.
inline void GiveTickets(const Shared<TournamentEventItemDice>& race, int count) {
    if (race && race->GoesOn())
        race->AddTickets(count);
    else
        LeftTickets::PayLate(count);
}
inline void GiveTickets(const Shared<VorudUruzadeEventItem>& roofs, int count) {
    if (roofs && roofs->GoesOn())
        roofs->AddPoints(count);
    else
        LeftTickets::PayLate(count);
}
