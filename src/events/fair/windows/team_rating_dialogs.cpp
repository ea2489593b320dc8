/*
 * Gives the rating window a second table, so that the player can switch between the teams and the
 * members of his own team. isTeamTabActive picks which table is requested and which saved place
 * belongs to it, so it has to be set before either is used; showing the rows is left to the base
 * class. The star tournament adds a chest, whose progress is the sum of the scores in a
 * leaderboard of its own.
 */
#include "events/fair/windows/team_rating_dialogs.h"

#include "events/fair/team_tournaments.h"
#include "events/fair/tournament_reward_event.h"
#include "persistence/storage_controller.h"
#include "persistence/tournaments/tournament_block.h"
#include "social/teams/progess_chest_element.h"
#include "ui/windows/ui_main_controller.h"

// ---- Two tables

void TeamTournamentRatingDialog::Describe(ClassInfo<TeamTournamentRatingDialog>& c) {
    c.Base<TournamentRatingDialog>();
    FIELDS(c, ladderTeam, elementsTeam, noGroupTeam, teamsToggle, myTeamToggle);
    METHODS(c, OnClickOpenMyTeam, OnClickOpenGeneral, OnTeamEditButtonClick);
}

void TeamTournamentRatingDialog::SetTournamentPart() {
    // The team part is tried first, since the base would settle for the event's main part; it only
    // steps in if none was found.
    if (!tournamentPart && tournamentEventItem) tournamentPart = tournamentEventItem->GetPart<TeamTournamentPart>();
    TournamentRatingDialog::SetTournamentPart();
    // The base's OnOpen hooks up only its own ladder. The second one is joined here, which OnOpen
    // reaches before any table is asked for or shown.
    ladderTeam->OnSettled.Add(this, &TeamTournamentRatingDialog::SaveOldRank);
    ladderTeam->OnPassed.Add(this, &TeamTournamentRatingDialog::ShowPodium);
}

void TeamTournamentRatingDialog::ShowTab(bool ofTeams) {
    // Set first: the request that follows and the saved place both depend on it.
    isTeamTabActive = ofTeams;
    teamsToggle->SetOnQuietly(ofTeams);
    myTeamToggle->SetOnQuietly(!ofTeams);
    // The parts of both tables are hidden, since the arriving answer only sets those of the table
    // in view and would leave the other's standing.
    for (const Ref<SceneObject>& part : {elements, noGroup, elementsTeam, noGroupTeam}) part->SetActive(false);
    loadingCircle->SetActive(true);
}

void TeamTournamentRatingDialog::Open(bool ofTeams, bool isOn) {
    // Two cases end here: a toggle that reports being switched off, and a choice of the tab that
    // is already open, which needs no new request.
    if (!isOn || ofTeams == isTeamTabActive) return;
    ShowTab(ofTeams);
    ReloadLeaderBoard();
}

void TeamTournamentRatingDialog::ReloadLeaderBoard() {
    const auto table = isTeamTabActive ? TeamLeaderboardTypes::general : TeamLeaderboardTypes::players;
    // The table handed over on opening covers just one tab. So, unlike in the base window, a table
    // is requested here even when the tournament is over, by a different call.
    if (IsEventEnd())
        tournamentPart->GetLeaderBoardByKey(OnceLoaded(), table);
    else
        tournamentPart->GetLeaderBoard(OnceLoaded(), table);
}

void TeamTournamentRatingDialog::RecieveCallbackAndUpdateLeaderboard(const TournamentPart::Leaderboard& leaderboard) {
    // The rows are ranked in place before the base hands them to the ladder. A null answer skips
    // this and ends up as an empty table.
    if (leaderboard) TeamTournamentPart::Rank(*leaderboard);
    TournamentRatingDialog::RecieveCallbackAndUpdateLeaderboard(leaderboard);
}

// There are four slots, for two kinds of tournament with two tabs each. For _teamStars with the
// members' tab open it is teamStarChestPlayerRank; any other kind uses the topTeam pair. The
// reference leads into the save data, so SaveOldRank can assign to it.
int& TeamTournamentRatingDialog::SavedPlace() const {
    TournamentBlock& block = *Save()->SavesData()->tb;
    if (tournamentPart->type == M3TournamentType::_teamStars)
        return isTeamTabActive ? block.teamStarChestTeamRank : block.teamStarChestPlayerRank;
    return isTeamTabActive ? block.topTeamTeamRank : block.topTeamPlayerRank;
}
int TeamTournamentRatingDialog::GetOldRank() const { return SavedPlace(); }
void TeamTournamentRatingDialog::SaveOldRank() {
    // Stored for the tab in view only, and not from a final table or one without the player's
    // place.
    if (!IsEventEnd() && Ladder()->MyPlace() > 0) SavedPlace() = Ladder()->MyPlace();
}

void TeamTournamentRatingDialog::OnTeamEditButtonClick() {
    // The class is looked up first, so the button does nothing where that window doesn't exist.
    if (Classes::Find("TeamEditDialog")) Windows()->GetWindow("TeamEditDialog")->Open();
}

// ---- The hamper

void TeamStarsTournamentRatingDialog::Describe(ClassInfo<TeamStarsTournamentRatingDialog>& c) {
    c.Base<TeamTournamentRatingDialog>();
    FIELDS(c, uiProgessChestElement);
}

void TeamStarsTournamentRatingDialog::OnOpen(const Params& param) {
    TeamTournamentRatingDialog::OnOpen(param);
    if (IsEventEnd()) {
        const Ref<TournamentRewardPart> over = tournamentPart.As<TournamentRewardPart>();
        // The order counts: a dependent part means a gift to show, even if the save already says
        // rewarded. Only without it does the save decide between already rewarded and no gift.
        if (over && over->DependentPart)
            uiProgessChestElement->SetEndTournamentViewWithGift();
        else if (over && Save()->SavesData()->tb->teamStarChestTournamentBlock->rewarded)
            uiProgessChestElement->SetEndTournamentViewAlreadyRewarded();
        else
            uiProgessChestElement->SetEndTournamentViewWithoutGift();
        return uiProgessChestElement->SetupEventEnd();
    }
    additionalChestTournamentEventPart = tournamentEventItem->GetPart<AdditionalChestTournamentEventPart>();
    // An event without a chest part hides the whole element, and nothing more is set up.
    uiProgessChestElement->Object().SetActive(bool(additionalChestTournamentEventPart));
    if (!additionalChestTournamentEventPart) return;
    uiProgessChestElement->SetupEventAvailable();
    // Drawn at once with the progress known so far, and again when the fresh scores arrive.
    ShowChest();
    const Ref<AdditionalChestTournamentEventPart>& chest = additionalChestTournamentEventPart;
    const Ref<TeamChestTournamentPart> part = chest->CompositeTournamentPartTeamChest();
    // Once the chest is rewarded or full, new scores would change nothing, so none are requested.
    if (!part || chest->IsRewarded() || chest->IsMaxPointsReached()) return;
    // The chest's progress is the sum of its members' rows: scores of 40, 25 and 10 make 75. A
    // null answer keeps the progress already shown.
    part->UpdateLeaderboard({this, [this](TournamentPart::Leaderboard leaderboard) {
                                 if (!leaderboard) return;
                                 int together = 0;
                                 for (const M3TournamentLeaderboardDTO& row : leaderboard->list) together += row.score;
                                 additionalChestTournamentEventPart->UpdateCurrentProgress(together);
                                 ShowChest();
                             }});
}

void TeamStarsTournamentRatingDialog::ShowChest() {
    const Ref<AdditionalChestTournamentEventPart>& chest = additionalChestTournamentEventPart;
    // The flag is true only for a chest that isn't finished and can still be earned or collected;
    // a finished one gives false whatever the other two say.
    uiProgessChestElement->UpdateChestView(chest, !chest->IsTeamChestAlreadyFinished() &&
                                                      (chest->IsChestAvailableEarn() || chest->IsChestAvailableGet()));
}
