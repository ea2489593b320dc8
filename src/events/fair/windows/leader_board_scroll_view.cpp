/*
 * Feeds a leaderboard to the ladder and keeps the place last shown in the save, where the next
 * travel starts. UpdateView shows either the ladder or one of the empty views, and when the ladder
 * settles the new place is saved and listeners are told.
 */
#include "events/fair/windows/leader_board_scroll_view.h"

#include "network/server/game_server.h"
#include "persistence/storage_controller.h"
#include "persistence/tournaments/tournament_block.h"

void LeaderBoardScrollView::Describe(ClassInfo<LeaderBoardScrollView>& c) {
    c.Base<Component>();
    FIELDS(c, ladder, noInternetBlock, noJoinedBlock);
}

int& LeaderBoardScrollView::SavedRank() const { return Save()->SavesData()->tb->dicePlayerRank; }
int& LeaderBoardScrollViewAlpacas::SavedRank() const { return Save()->SavesData()->tb->alpacasDicePlayerRank; }

// With a maximum of 50, a saved 12 gives 12, while 0, 50 or 70 gives 50, the bottom.
int LeaderBoardScrollView::GetOldRank() const {
    const int saved = SavedRank();
    return saved > 0 && saved < GetMaxCountInTournament() ? saved : GetMaxCountInTournament();
}

void LeaderBoardScrollView::SetData(const TournamentPart::Leaderboard& tournamentData,
                                    const Ref<TournamentPart>& tournamentPart) {
    leaderboard = tournamentData;
    part = tournamentPart;
    UpdateView();
}

void LeaderBoardScrollView::UpdateView() {
    IsLeaderboardReady = false;
    if (!leaderboard || leaderboard->list.empty() || !part)
        return SetNoLeaderboardView(GameServer::Instance().ReachableAndOnline());
    noInternetBlock->SetActive(false);
    noJoinedBlock->SetActive(false);
    ladder->Object().SetActive(true);
    // Added before Show, which raises OnSettled at once when there is no way to travel.
    ladder->OnSettled.Add(this, &LeaderBoardScrollView::OnSettled);
    ladder->Show(leaderboard, part, GetOldRank());
}

void LeaderBoardScrollView::OnSettled() {
    SaveOldRank();
    IsLeaderboardReady = true;
    OnLeaderboardReady.Raise();
}

void LeaderBoardScrollView::SetNoLeaderboardView(bool hasInternet) {
    ladder->Clear();
    ladder->Object().SetActive(false);
    noInternetBlock->SetActive(!hasInternet);
    // A player who takes part but has an empty table sees neither block while online.
    noJoinedBlock->SetActive(hasInternet && !part);
}
