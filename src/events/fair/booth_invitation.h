#pragma once
#include "events/fair/tournament_event_item.h"

// What the player said to a booth's invitation, which the save keeps for the last run of each kind. As long as he has
// said nothing his rooms count by themselves, and of the end he only hears if it brings him something.
namespace BoothInvitation {
enum class Answer { None, Joins, Declined };
Answer To(M3TournamentType type, int run);
inline Answer To(const TournamentEventItem& booth) { return To(booth.MainTournamentPart()->type, booth.Order()); }
void Say(const TournamentEventItem& booth, Answer answer);
bool RoomsCount(const TournamentEventItem& booth); // a team counts on all of its members
} // namespace BoothInvitation
