#pragma once
#include "prelude.h"

class TournamentPart;
struct DiceTournamentBlock;

// A race's tickets are worth nothing after it. What is left of them is bought back from whoever has thrown often
// enough.
namespace LeftTickets {
constexpr int COINS_PER_TICKET = 5, TICKET_MIN_LIMIT = 20; // so many or fewer bring the least
int CoinsFor(int tickets);
bool CanExchange(const DiceTournamentBlock& board);
// A race's result may be shown while the next one runs on its board. That one has settled all that was left there: then
// this is an empty one.
Shared<DiceTournamentBlock> BoardOf(const TournamentPart& over);
// Pays, and forgets the tickets in the same save. Answers the coins; 0 when there was nothing to exchange.
int Exchange(const TournamentPart& over);
void PayLate(int tickets); // that came when their event was over
} // namespace LeftTickets
