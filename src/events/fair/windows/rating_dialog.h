#pragma once
#include "events/fair/windows/leaderboard_ladder.h"
#include "events/fair/windows/leagues.h"

// The slate of a tournament: where everybody stands, while it runs and once more when it is over. It opens at the place
// where the player saw himself last. Opened with the event; or with the reward event, the last table and the part that
// is over.
class TournamentRatingDialog : public SpecialEventDialog {
public:
    static void Describe(ClassInfo<TournamentRatingDialog>& c);
    bool IsEventEnd() const { return bool(customLeaderboard); }
    void OnInfoButtonClick();
    void OnEditNameClicked();

    void OnOpen(const Params& param) override;
    void Close() override;
    void OnPlayButtonClick() override;
    void UpdateTimerText() override;
    void TrackSimpleWindowOpen() override;

protected:
    virtual const char* AnalyticsWindowNameId() const { return "TopScoreRatingDialog"; }
    virtual void SetTournamentPart();
    virtual void SetLeagueView();
    virtual void SetDefaultToogleOnOpen() {} // the first tab
    virtual void ReloadLeaderBoard();
    virtual void RecieveCallbackAndUpdateLeaderboard(const TournamentPart::Leaderboard& leaderboard);
    virtual void ShowEmptyLeaderboard();
    virtual void SetCompletedStatus(bool isEnd) {}
    virtual void SaveOldRank();
    virtual int GetOldRank() const; // a new save has none
    void ChangeViewBlock();
    void ShowPodium();
    // A window may have several tables; these are of the one that is seen.
    virtual const Ref<LeaderboardLadder>& Ladder() const { return ladder; }
    virtual const Ref<SceneObject>& Elements() const { return elements; }
    virtual const Ref<SceneObject>& NoGroup() const { return noGroup; }
    // For an answer that comes while the window shows the same as when it was asked.
    Action<TournamentPart::Leaderboard> OnceLoaded();

    Ref<TournamentEventItem> tournamentEventItem;
    Ref<TournamentPart> tournamentPart;
    TournamentPart::Leaderboard customLeaderboard; // of one that is over
    Ref<LeaderboardLadder> ladder;
    Ref<SceneObject> elements, noGroup, loadingCircle, podium, keeper;
    Ref<UILeaderboardItem> myElement; // without a table

private:
    int* SavedRank() const; // null for a kind that remembers none

    Ref<SceneObject> timerObj, endEventButton, resultTextGO, infoButtonsObj, parcel;
    Ref<engine::Text> viewRewardsButtonText, resumeButtonText, greenButtonText, caption;
    Ref<UILeagueBlock> leagueViewBlock;
    Ref<UITournamentShortRatingElement> first, second, third;
    int opening = 0;
};

class RoyalRushTournamentRatingDialog : public TournamentRatingDialog {
public:
    void TrackSimpleWindowOpen() override;
};
