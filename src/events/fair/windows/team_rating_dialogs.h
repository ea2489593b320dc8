/*
 * Switches a tournament rating window between two tables. A tab click passes its toggle state
 * through Open, and one flag then decides which ladder, elements and no-group object the
 * overridden getters give: the inherited set or the Team set held here. The two derived dialogs
 * keep that switching; one picks another tab to begin with, the other adds a chest.
 */
#pragma once
#include "engine/ui/toggle.h"
#include "events/fair/windows/rating_dialog.h"

class AdditionalChestTournamentEventPart;
class UIProgessChestElement;

// The long table: how the teams stand, and on a second tab who has brought how much to the player's own.
class TeamTournamentRatingDialog : public TournamentRatingDialog {
public:
    static void Describe(ClassInfo<TeamTournamentRatingDialog>& c);
    void OnClickOpenMyTeam(bool isOn) { Open(false, isOn); }
    void OnClickOpenGeneral(bool isOn) { Open(true, isOn); }
    void OnTeamEditButtonClick();

protected:
    const char* AnalyticsWindowNameId() const override { return "TopTeamRatingDialog"; }
    void SetTournamentPart() override;
    void SetDefaultToogleOnOpen() override { ShowTab(true); }
    void ReloadLeaderBoard() override;
    void RecieveCallbackAndUpdateLeaderboard(const TournamentPart::Leaderboard& leaderboard) override;
    void SaveOldRank() override;
    int GetOldRank() const override;
    // These three getters must switch on the same flag, so that code asking for them gets parts of
    // one table and not a mixture.
    const Ref<LeaderboardLadder>& Ladder() const override { return isTeamTabActive ? ladderTeam : ladder; }
    const Ref<SceneObject>& Elements() const override { return isTeamTabActive ? elementsTeam : elements; }
    const Ref<SceneObject>& NoGroup() const override { return isTeamTabActive ? noGroupTeam : noGroup; }
    void ShowTab(bool ofTeams);

private:
    void Open(bool ofTeams, bool isOn);
    // Const, yet it gives a writable reference: a caller can change the stored place through it.
    int& SavedPlace() const;
    Ref<LeaderboardLadder> ladderTeam;
    Ref<SceneObject> elementsTeam, noGroupTeam;
    Ref<engine::Toggle> teamsToggle, myTeamToggle;
    // True from the start, so the getters already give the Team set before a tab is shown.
    bool isTeamTabActive = true;
};

// Its last table.
class TeamTournamentEndRatingDialog : public TeamTournamentRatingDialog {
protected:
    const char* AnalyticsWindowNameId() const override { return "TeamTournamentResultDialog"; }
    // Whoever gets a share sees with whom.
    void SetDefaultToogleOnOpen() override { ShowTab(!tournamentPart->HasReward()); }
};

// With the hamper that the team fills.
class TeamStarsTournamentRatingDialog : public TeamTournamentRatingDialog {
public:
    static void Describe(ClassInfo<TeamStarsTournamentRatingDialog>& c);
    void OnOpen(const Params& param) override;

private:
    void ShowChest();
    Ref<UIProgessChestElement> uiProgessChestElement;
    Ref<AdditionalChestTournamentEventPart> additionalChestTournamentEventPart;
};
