/*
 * Keeps the answer to an invitation as one signed number per tournament type: its size is the run,
 * its sign the answer.
 */
#include "events/fair/booth_invitation.h"

#include "persistence/player/strings_block.h"
#include "persistence/storage_controller.h"

// Among the save's numbers: the run's own, below 0 where he declined.
static std::string KeyOf(M3TournamentType type) { return "BoothInvitation" + NameOf(type); }

BoothInvitation::Answer BoothInvitation::To(M3TournamentType type, int run) {
    // With -12 saved, run 12 gives Declined and run 13 None, so an answer lapses by itself with
    // the next run. 0 counts as no answer.
    const int saved = Save()->SavesData()->sb->GetValueByKey(KeyOf(type));
    return saved == 0 || std::abs(saved) != run ? Answer::None : saved > 0 ? Answer::Joins : Answer::Declined;
}

bool BoothInvitation::RoomsCount(const TournamentEventItem& booth) {
    // A team tournament ignores a refusal; elsewhere None counts like Joins.
    return booth.CanUploadPoints() && (booth.MainTournamentPart()->IsTeamTournament() || To(booth) != Answer::Declined);
}

void BoothInvitation::Say(const TournamentEventItem& booth, Answer answer) {
    const int run = booth.Order();
    Save()->SavesData()->sb->SetKeyValuePair(KeyOf(booth.MainTournamentPart()->type),
                                             answer == Answer::Declined ? -run : run);
    Save()->SaveAll(false);
}
