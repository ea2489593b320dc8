/*
 * Links won rooms to the dice race: the race is looked up once in OnInit, and its tickets are
 * reckoned from the parts of a room.
 */
#pragma once
#include "events/pond/dice_event.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"

// Each won room brings so many tickets, the stamp's multiplier more.
class DiceTicketHOTaskLogic : public EventPartHOTaskLogic {
public:
    static void Describe(ClassInfo<DiceTicketHOTaskLogic>& c);
    Ref<::TournamentEventItemDice> TournamentEventItemDice;
    int TicketsOfNextRoom() const { return fixetEarnTickesCount * Harvest::PartsOfNext(); }
    // Empty when the event is of another kind; OnWon then grants nothing.
    void OnInit() override { TournamentEventItemDice = EventItem.As<::TournamentEventItemDice>(); }
    void OnWon(const Harvest& won) override;
    int PointsToLose() const override;

private:
    int fixetEarnTickesCount = 1;
};
