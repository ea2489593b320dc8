/*
 * Shows a tournament's leaderboard, either live or as the final table; which of the two depends
 * only on whether a table was handed over on opening. OnOpen lays out the window for that mode and
 * then feeds RecieveCallbackAndUpdateLeaderboard with the given table or with one requested
 * through ReloadLeaderBoard. The ladder then starts from the place seen last, and its OnSettled
 * and OnPassed events store the new place and redraw the podium. Filling a table goes through
 * Ladder, Elements and NoGroup, not the fields, so that a subclass with several tables can
 * redirect it.
 */
#include "events/fair/windows/rating_dialog.h"

#include "analytics/analytics_controller.h"
#include "analytics/builders/tournaments.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "engine/text/format.h"
#include "persistence/storage_controller.h"
#include "persistence/tournaments/tournament_block.h"
#include "shop/offers/show_offer_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void TournamentRatingDialog::Describe(ClassInfo<TournamentRatingDialog>& c) {
    c.Base<SpecialEventDialog>();
    FIELDS(c, ladder, elements, noGroup, loadingCircle, podium, keeper, myElement, timerObj, endEventButton,
           resultTextGO, infoButtonsObj, parcel, viewRewardsButtonText, resumeButtonText, greenButtonText, caption,
           leagueViewBlock, first, second, third);
    METHODS(c, OnInfoButtonClick, OnEditNameClicked);
}

// ---- Opening

void TournamentRatingDialog::OnOpen(const Params& param) {
    // Raised before anything else, so that a table requested during an earlier opening no longer
    // matches in OnceLoaded.
    ++opening;
    SpecialEventDialog::OnOpen(param);
    customLeaderboard = param.SharedObject<M3TournamentLeaderboard>(1);
    tournamentEventItem = m_SpecialEvent.As<TournamentEventItem>();
    tournamentPart = param.Object<TournamentPart>(2);
    // Takes the part from the event if none was passed. It must run before the check below, since
    // the layout code after it reads the part without asking.
    SetTournamentPart();
    if (!tournamentPart) return Log::Error(nameId + " has no tournament to show");
    // Nothing of a table shows until one has arrived. A layout may lack some of these parts, hence
    // the check for each.
    for (const Ref<SceneObject>& part : {elements, noGroup, podium, keeper})
        if (part) part->SetActive(false);
    loadingCircle->SetActive(true);
    ladder->OnSettled.Add(this, &TournamentRatingDialog::SaveOldRank);
    ladder->OnPassed.Add(this, &TournamentRatingDialog::ShowPodium);
    ChangeViewBlock();
    SetDefaultToogleOnOpen();
    SetLeagueView();
    SetCompletedStatus(IsEventEnd());
    // The final table is already here, so nothing is requested, and the start flow below is for a
    // running tournament only.
    if (IsEventEnd()) return RecieveCallbackAndUpdateLeaderboard(customLeaderboard);
    tournamentEventItem->CompleteStartFlow();
    ReloadLeaderBoard();
}

void TournamentRatingDialog::SetTournamentPart() {
    if (!tournamentPart && tournamentEventItem) tournamentPart = tournamentEventItem->MainTournamentPart();
}

void TournamentRatingDialog::ChangeViewBlock() {
    // hasReward can be true only when the tournament is over. While it runs, endEventButton and
    // resumeButtonText are therefore active, just as they are after one without a prize.
    const bool isOver = IsEventEnd(), hasReward = isOver && tournamentPart->HasReward();
    timerObj->SetActive(!isOver);
    infoButtonsObj->SetActive(!isOver);
    resultTextGO->SetActive(isOver);
    parcel->SetActive(hasReward);
    viewRewardsButtonText->Object().SetActive(hasReward);
    endEventButton->SetActive(!hasReward);
    resumeButtonText->Object().SetActive(!hasReward);
    const char* const button = !isOver ? "Rating.Play" : hasReward ? "Rating.Claim" : "Rating.Confirm";
    greenButtonText->SetText(Language::Get(button, "Tournaments"));
    if (isOver) {
        // The table may be that of the team's members, and its place is one among teams.
        const char* const words = tournamentPart->IsTeamTournament() ? "Rating.TeamPrize" : "Rating.Prize";
        // customLeaderboard is read without a check because isOver means that it is set. Place 4
        // in a table of 50 rows puts 4 and 50 into the text.
        viewRewardsButtonText->SetText(engine::Format(
            Language::Get(words, "Tournaments"), tournamentPart->PositionForReward(), customLeaderboard->list.size()));
        resumeButtonText->SetText(Language::Get("Rating.NoPrize", "Tournaments"));
    } else {
        // The end is turned into local time before the weekday is taken, as near midnight the two
        // can fall on different days. A weekday number of 3 reads the text "Day.3".
        const DateTime end = DateTimeUtils::UnixTimeToLocalDateTime(tournamentEventItem->EndDate());
        const std::string day = Language::Get("Day." + std::to_string(int(end.DayOfWeek())), "Tournaments");
        caption->SetText(engine::Format(Language::Get("Rating.End", "Tournaments"), day));
    }
}

void TournamentRatingDialog::SetLeagueView() {
    const std::vector<LeagueViewData>& leagues = tournamentPart->GetLeagueViewData();
    // A layout may have no league block, and a part without leagues leaves the block untouched.
    if (!leagueViewBlock || leagues.empty()) return;
    leagueViewBlock->InitTab();
    // The last argument is also true when there is no event item to ask whether the player has
    // joined.
    leagueViewBlock->SetLeagueUIElementView(leagues, tournamentPart->League,
                                            !tournamentEventItem || tournamentEventItem->IsJoined());
    leagueViewBlock->AlignToPosition(tournamentPart->League, false, 1);
}

// ---- The table

Action<TournamentPart::Leaderboard> TournamentRatingDialog::OnceLoaded() {
    // The callback keeps a copy of the opening number. A table asked for in opening 2 that arrives
    // in opening 3, or after the window has closed, is dropped and can't replace what is shown by
    // then.
    return {this, [this, asked = opening](TournamentPart::Leaderboard leaderboard) {
                if (asked == opening && IsOpened()) RecieveCallbackAndUpdateLeaderboard(leaderboard);
            }};
}

void TournamentRatingDialog::ReloadLeaderBoard() { tournamentPart->UpdateLeaderboard(OnceLoaded()); }

// Null and a table without rows are treated alike: the window shows NoGroup and clears the ladder.
// Both the live answer and the final table come through here, so this is also where the loading
// circle goes off.
void TournamentRatingDialog::RecieveCallbackAndUpdateLeaderboard(const TournamentPart::Leaderboard& leaderboard) {
    loadingCircle->SetActive(false);
    const bool isThere = leaderboard && !leaderboard->list.empty();
    Elements()->SetActive(isThere);
    NoGroup()->SetActive(!isThere);
    // With no place remembered the ladder starts from the bottom: in a table of 30 rows the old
    // place becomes 30. A remembered place of 12 is passed as it is.
    if (isThere)
        Ladder()->Show(leaderboard, tournamentPart, GetOldRank() > 0 ? GetOldRank() : int(leaderboard->list.size()));
    else
        ShowEmptyLeaderboard();
    // Drawn from the rows the ladder has on top now; OnPassed calls it again as they change.
    ShowPodium();
}

void TournamentRatingDialog::ShowEmptyLeaderboard() {
    Ladder()->Clear();
    if (myElement) myElement->ClearUIItemData(tournamentPart->Scores);
}

// Those whom the ladder has on its first places: the player may still be on the way there.
void TournamentRatingDialog::ShowPodium() {
    if (!podium) return;
    const Ref<UITournamentShortRatingElement> winners[] = {first, second, third};
    const auto best = Ladder()->First(int(std::size(winners)));
    // It is three winners or no podium. If the ladder gives only two rows, the podium stays hidden
    // and the keeper is shown instead.
    const bool isThere = best.size() == std::size(winners);
    if (isThere)
        for (size_t i = 0; i < best.size(); ++i) winners[i]->Show(*best[i]);
    podium->SetActive(isThere);
    keeper->SetActive(!isThere);
}

// ---- The place that was seen last

int* TournamentRatingDialog::SavedRank() const {
    // The pointer leads into the save data itself, so SaveOldRank writes straight through it.
    // _bonusTime and _topScore share one slot: the place stored by one is where the other starts.
    TournamentBlock& block = *Save()->SavesData()->tb;
    using enum M3TournamentType;
    switch (tournamentPart->type) {
    case _day3:
        return &block.topFinderRank;
    case _royal:
        return &block.royalRushRank;
    case _bonusTime:
    case _topScore:
        return &block.topScoreRank;
    case _topPorter:
        return &block.topPorterRank;
    default:
        return nullptr;
    }
}

// 0 stands both for a kind without a slot and for a place not yet saved; either way the ladder
// starts from the bottom.
int TournamentRatingDialog::GetOldRank() const { return SavedRank() ? *SavedRank() : 0; }

void TournamentRatingDialog::SaveOldRank() {
    // A final table leaves the remembered place alone. A place below 1 isn't stored either, so a
    // table without the player doesn't wipe out the last real one.
    if (IsEventEnd() || !SavedRank() || Ladder()->MyPlace() < 1) return;
    *SavedRank() = Ladder()->MyPlace();
}

// ---- Buttons

void TournamentRatingDialog::OnPlayButtonClick() {
    if (IsEventEnd())
        Close();
    else
        SpecialEventDialog::OnPlayButtonClick();
}

// Behind it the booth shuts, and a room won't count any more.
void TournamentRatingDialog::UpdateTimerText() {
    SpecialEventDialog::UpdateTimerText();
    // At exactly 0 seconds the window stays; it closes once the count is below zero. A final table
    // is exempt, so that elapsed time can't shut it while the player reads.
    if (!IsEventEnd() && GetSecondsLeft() < 0 && IsOpened()) Close();
}

void TournamentRatingDialog::OnInfoButtonClick() {
    if (tournamentEventItem) tournamentEventItem->ShowInfoPopup();
}

void TournamentRatingDialog::OnEditNameClicked() {
    // A running tournament asks for its table again after a new name was accepted. One that is
    // over keeps its table, so only the player's own row is relabelled in place.
    const auto rename = [this](PopupCallbackParameters result) {
        if (result.CallbackType != PopupCallbackType::Accepted) return;
        if (IsEventEnd())
            Ladder()->MyItem()->ForceSetName(LeaderboardFaces::NameOf({.mine = true}));
        else
            ReloadLeaderBoard();
    };
    Windows()->GetWindow(UIConstants::DIALOG_USER_INPUT)->Open({this, rename});
}

void TournamentRatingDialog::Close() {
    if (Windows()->IsOpened("DetailRewardDialog")) Windows()->GetWindow("DetailRewardDialog")->Close();
    Ladder()->Hurry();
    SpecialEventDialog::Close();
    Game()->ShowOfferController()->Update(); // some offers wait until this window is closed
}

// ---- Analytics

void TournamentRatingDialog::TrackSimpleWindowOpen() {
    // OnOpen can end without a part, hence the fall-back to position 0.
    AnalyticsUtils::TrackTournamentWindow(tournamentPart.Get(),
                                          {.topScore = AnalyticsWindowNameId(),
                                           .topStarScore = "TopStarScoreRatingDialog",
                                           .topKeyKeeper = "TopKeyKeeperRatingDialog",
                                           .bonusTime = "BonusTimeRatingDialog",
                                           .team = AnalyticsWindowNameId(),
                                           .teamStars = "TeamStarsTournamentRatingDialog"},
                                          nameId, tournamentPart ? tournamentPart->Position : 0);
}

void RoyalRushTournamentRatingDialog::TrackSimpleWindowOpen() {
    // One window serves both the running table and the final one; the name sent tells them apart.
    const char* const name = IsEventEnd() ? "RoyalRushTournamentResultDialog" : "RoyalRushRatingDialog";
    if (tournamentPart)
        AnalyticsController::Call(&IGeneralAnalyticsHandler::RoyalRushWindowOpen,
                                  AnalyticsUtils::GetRoyalRushWindowOpenDTO(name, *tournamentPart, true));
}
