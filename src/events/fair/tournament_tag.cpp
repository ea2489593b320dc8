/*
 * Shows a tournament's points beside a level's windows. The Preview showing stores the total and
 * the player's own points, and later showings compare the event's present numbers with them. The
 * hamper's dialog reuses this but counts the additional chest's progress instead of points.
 */
#include "events/fair/tournament_tag.h"

#include "engine/text/amount.h"
#include "events/fair/booth_invitation.h"
#include "events/fair/team_tournaments.h"
#include "ui/progress/progress_bars.h"

TournamentEventItem& TournamentTag::Booth() const { return *m_SpecialEvent.As<TournamentEventItem>(); }

// The numbers are stored before the base class updates, so a Count(true) asked from there already
// finds this level's start.
void TournamentTag::UpdateElements() {
    if (Type() == ShowType::Preview) {
        scoresBefore = Booth().Scores();
        ownBefore = Own();
    }
    ProgressCountDialog::UpdateElements();
}

bool TournamentTag::HasToShow(ShowType type) const {
    return ProgressCountDialog::HasToShow(type) && BoothInvitation::RoomsCount(Booth());
}

std::string TournamentTag::Count(bool beforeLevel) const {
    return engine::AmountText(beforeLevel ? scoresBefore : Booth().Scores());
}
int TournamentTag::Own() const { return Booth().MainTournamentPart()->ScoresForHOTooltip(); }
// With 120 own points at the preview and 150 now, this gives 30.
int TournamentTag::Gained() const { return Own() - ownBefore; }

// The invitation opens for a player who has not joined, unless the event names none; then the
// usual window does.
std::string TournamentTag::EventWindow() const {
    return Booth().IsJoined() || Booth().notJoinedPopupName.empty() ? Booth().popupName : Booth().notJoinedPopupName;
}

// The booth only tells here: the player is on the way into a room.
Params TournamentTag::WindowParams() const { return {m_SpecialEvent, {}, false, true}; }

// ---- The hamper

void TeamStarsTournamentProgressDialog::Describe(ClassInfo<TeamStarsTournamentProgressDialog>& c) {
    c.Base<TournamentTag>();
    FIELDS(c, progressBar);
}

void TeamStarsTournamentProgressDialog::OnInit(const Ref<SpecialEventItem>& specialEvent) {
    TournamentTag::OnInit(specialEvent);
    additionalChestPart = specialEvent->GetPart<AdditionalChestTournamentEventPart>();
}

// This goes past TournamentTag's own check, so rooms are not counted. Before a level a full hamper
// is left out; afterwards it still shows, also to someone not joined who has points.
bool TeamStarsTournamentProgressDialog::HasToShow(ShowType type) const {
    return ProgressCountDialog::HasToShow(type) && additionalChestPart && !additionalChestPart->IsEnd() &&
           !additionalChestPart->IsRewarded() && !additionalChestPart->IsTeamChestAlreadyFinished() &&
           (type == ShowType::Preview ? Booth().IsJoined() && !additionalChestPart->IsMaxPointsReached()
                                      : Booth().IsJoined() || Booth().Scores() > 0);
}

void TeamStarsTournamentProgressDialog::UpdateElements() {
    TournamentTag::UpdateElements();
    const int most = additionalChestPart->MaxProgress();
    // At least 1, so that a chest without a maximum does not give the bar an empty range.
    progressBar->SetData(float(std::max(most, 1)), float(additionalChestPart->CurrentProgressClamped()), 0, false);
}

std::string TeamStarsTournamentProgressDialog::Count(bool) const {
    return engine::AmountText(additionalChestPart->CurrentProgressClamped()) + "/" +
           engine::AmountText(additionalChestPart->MaxProgress());
}

std::string TeamStarsTournamentProgressDialog::EventWindow() const { return Booth().notJoinedPopupName; }
