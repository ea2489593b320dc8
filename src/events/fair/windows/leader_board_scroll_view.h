#pragma once
#include "events/fair/windows/leaderboard_ladder.h"

// The table beside a dice board. It remembers which place it has shown last, in the save.
class LeaderBoardScrollView : public Component {
public:
    static void Describe(ClassInfo<LeaderBoardScrollView>& c);
    void SetData(const TournamentPart::Leaderboard& tournamentData, const Ref<TournamentPart>& tournamentPart);
    void UpdateView(); // once more
    void SetNoLeaderboardView(bool hasInternet);
    // Points that have just flown to the player's row.
    void ForceAddMyItemScoreText(int scoresToAdd) { ladder->MyItem()->ForceSetScoresUI(scoresToAdd); }
    void ForceStopScroll() { ladder->Hurry(); }
    void Clear() { ladder->Clear(); }
    bool IsScrolling() const { return ladder->IsTravelling(); }
    const TournamentPart::Leaderboard& LeaderboardData() const { return leaderboard; }
    const Ref<UILeaderboardItem>& SnapItem() const { return ladder->MyItem(); } // where points fly to
    bool IsLeaderboardReady = false;
    Event<> OnLeaderboardReady;

    virtual int GetMaxCountInTournament() const { return 50; }
    int GetCurrentRank() const { return ladder->MyPlace() > 0 ? ladder->MyPlace() : GetMaxCountInTournament(); }
    int GetOldRank() const;
    void SaveOldRank() { SavedRank() = GetCurrentRank(); }
    void ClearRank() { SavedRank() = GetMaxCountInTournament(); }

protected:
    virtual int& SavedRank() const;

private:
    void OnSettled();
    Ref<LeaderboardLadder> ladder;
    Ref<SceneObject> noInternetBlock, noJoinedBlock;
    TournamentPart::Leaderboard leaderboard;
    Ref<TournamentPart> part;
};

class LeaderBoardScrollViewAlpacas : public LeaderBoardScrollView {
protected:
    int& SavedRank() const override;
};
