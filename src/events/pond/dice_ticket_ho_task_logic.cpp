/*
 * Turns a won room into tickets for the race and tells analytics of them. OnWon pays what was
 * really harvested, while PointsToLose reckons beforehand what the next room would bring.
 */
#include "events/pond/dice_ticket_ho_task_logic.h"

#include "analytics/analytics_controller.h"
#include "hidden_object/entry/ho_enter_controller.h"

void DiceTicketHOTaskLogic::Describe(ClassInfo<DiceTicketHOTaskLogic>& c) {
    c.Base<EventPartHOTaskLogic>();
    FIELDS(c, fixetEarnTickesCount);
}

void DiceTicketHOTaskLogic::OnWon(const Harvest& won) {
    if (!TournamentEventItemDice) return;
    // With 2 tickets a part, 3 parts and a multiplier of 2, this makes 12; the same number is
    // granted and reported.
    LastEarnedScores = fixetEarnTickesCount * won.parts * won.multiplier;
    TournamentEventItemDice->AddTickets(LastEarnedScores);
    const Ref<TournamentPart> part = TournamentEventItemDice->MainTournamentPart();
    auto record = AnalyticsUtils::Common<DTOTicketGet>();
    record.pcEventId = part ? part->Order : 0;
    record.source = "HOFinished";
    record.ticketsCount = LastEarnedScores;
    const bool isHay = part && part->type == M3TournamentType::_diceAlpacas;
    AnalyticsController::Call(
        isHay ? &IGeneralAnalyticsHandler::TicketGetAlpacas : &IGeneralAnalyticsHandler::TicketGet, record);
}

int DiceTicketHOTaskLogic::PointsToLose() const {
    // The multiplier counts only while a level is running; otherwise the plain amount is told.
    return TicketsOfNextRoom() * (HOEnter().IsLevelRunning() ? HOEnter().MultiplierValue : 1);
}
