/*
 * Gives a ProgressCountDialog the score of a tournament. The preview stores the score, and the
 * gain is counted from there: 120 then and 150 now make 30.
 */
#include "events/tournaments/tournament_tag.h"

#include "events/tournaments/tournament_event_item.h"

TournamentEventItem& TournamentTag::Booth() const { return *m_SpecialEvent.As<TournamentEventItem>(); }

void TournamentTag::UpdateElements() {
    // Stored before the base updates, so that a count it asks for is already the new one.
    if (Type() == ShowType::Preview) scoresBefore = Booth().Scores();
    ProgressCountDialog::UpdateElements();
}

bool TournamentTag::HasToShow(ShowType type) const {
    return ProgressCountDialog::HasToShow(type) && Booth().CanUploadPoints();
}

std::string TournamentTag::Count(bool beforeLevel) const {
    return std::to_string(beforeLevel ? scoresBefore : Booth().Scores());
}
int TournamentTag::Gained() const { return Booth().Scores() - scoresBefore; }

// The window for those who haven't joined is used only if it has a name.
std::string TournamentTag::EventWindow() const {
    return Booth().IsJoined() || Booth().notJoinedPopupName.empty() ? Booth().popupName : Booth().notJoinedPopupName;
}
