/*
 * Buys back the tickets that are left after a race. Exchange finds the board of the finished race
 * through BoardOf, asks CanExchange, and then clears the tickets on the board and in the race
 * before it gives the coins. PayLate is the shorter way, without a board or a minimum.
 */
#include "events/pond/left_tickets.h"

#include "core/game/game_controller.h"
#include "economy/amounts.h"
#include "economy/gifts.h"
#include "events/pond/dice_event.h"
#include "events/special_events/special_events_controller.h"
#include "persistence/storage_controller.h"
#include "persistence/tournaments/tournament_block.h"

int LeftTickets::CoinsFor(int tickets) {
    if (tickets < 1) return 0;
    // 7 tickets are paid as 20 and bring 100 coins, while 30 bring 150.
    return SaturatedProduct(std::max(tickets, TICKET_MIN_LIMIT), COINS_PER_TICKET);
}

bool LeftTickets::CanExchange(const DiceTournamentBlock& board) {
    // The check for at least one throw matters when rollCountToRecalculate is 0: without it,
    // someone who never threw would be paid.
    return board.tickets > 0 && board.rollCount > 0 && board.rollCount >= board.rollCountToRecalculate;
}

void LeftTickets::PayLate(int tickets) {
    // Paid exactly, without the minimum of CoinsFor: 7 tickets bring 35 coins.
    if (tickets > 0) Products::Of(RewardType::Coins, SaturatedProduct(tickets, COINS_PER_TICKET)).Use();
}

int LeftTickets::Exchange(const TournamentPart& over) {
    const Shared<DiceTournamentBlock> board = BoardOf(over);
    // The tickets are set to 0 in the same step that reads them, so a second call finds nothing to
    // pay. If the exchange isn't allowed, they stay as they are.
    const int coins = CanExchange(*board) ? CoinsFor(std::exchange(board->tickets, 0)) : 0;
    if (coins == 0) return 0;
    // The race that holds them would bring them back with its next save.
    for (const auto& race : Game()->SpecialEvents()->GetSpecialItems<TournamentEventItemDice>())
        if (const auto part = race->MainTournamentPart(); part && part->type == over.type)
            race->SubstractTickets(race->Tickets());
    const Products::Product pay = Products::Of(RewardType::Coins, coins);
    Gifts::Give({pay}, over.type == M3TournamentType::_diceAlpacas ? "HayExchange" : "DiceTicketsExchange");
    return coins;
}

Shared<DiceTournamentBlock> LeftTickets::BoardOf(const TournamentPart& over) {
    const TournamentBlock& boards = *Save()->SavesData()->tb;
    const Shared<DiceTournamentBlock> board = boards.GetDiceTournamentBlock(over.type);
    // Blocks are compared, not types, so a race of another type that shares the block counts too.
    // A race with the same order is the finished one itself and keeps its board.
    for (const auto& race : Game()->SpecialEvents()->GetSpecialItems<TournamentEventItemDice>())
        if (const auto part = race->MainTournamentPart(); part && race->Started() && race->Order() != over.Order &&
                                                          boards.GetDiceTournamentBlock(part->type) == board)
            return MakeShared<DiceTournamentBlockAlpacas>();
    return board;
}
