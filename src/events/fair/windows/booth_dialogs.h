#pragma once
#include "events/fair/windows/leagues.h"

class HalfFigure;
class TMPLocalize;

// A booth invites: its keeper, what counts there and what it brings. Opened with the event, nothing, whether it came by
// itself, and whether another window's icon asked for it: then it only tells.
class TournamentStartDialog : public BaseDialogEventDialog {
public:
    static void Describe(ClassInfo<TournamentStartDialog>& c);
    void OnOpen(const Params& param) override;
    void OnPlayButtonClick() override;
    void OnInfoButtonClick();
    void TrackSimpleWindowOpen() override;

protected:
    virtual void OpenNextDialog();

    Ref<TournamentEventItem> tournamentEventItem;
    Ref<TournamentPart> tournamentPart;
    bool openedFromDialogIcon = false;
};

// Its rules.
class TournamentInfoDialog : public LeagueInfoDialog {
public:
    static void Describe(ClassInfo<TournamentInfoDialog>& c);
    void OnOpen(const Params& param) override;
    void OnPlayButtonClick() override;
    void TrackSimpleWindowOpen() override;

private:
    Ref<engine::Text> upText, downText; // who rises, who falls; teams do neither
};

// Its keeper looks into the room for a moment and says what counts there. Opened with the points so far, and false
// where it is the time that counts. The next tap sends him away.
class TournamentHOHintTooltipDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<TournamentHOHintTooltipDialog>& c);
    void OnOpen(const Params& param) override;
    void OnFrame() override;

private:
    int secondsToAutoClose = 5;
    Ref<engine::Text> tooltipText;
    std::string localizationSheet = "Tournaments", bonusTimeLocalizationKey = "TimeBonus.StartHint",
                topScoreLocalizationKey = "TopScore.StartHint";
    Ref<HalfFigure> characterSpine;
    int64_t openedInFrame = 0;
    double closesAt = 0;
};

class TournamentFUEDialog : public BaseDialog {};
class UITournamentInfoPopUp : public BaseDialog {};

// ---- Of teams

// Says what is missing to take part: a team, or some more people in it.
class TeamTournamentStartDialog : public TournamentStartDialog {
public:
    static void Describe(ClassInfo<TeamTournamentStartDialog>& c);
    void OnOpen(const Params& param) override;
    void OnPlayButtonClick() override;
    void TrackSimpleWindowOpen() override;

protected:
    void OpenNextDialog() override;

private:
    Ref<engine::Text> descriptionText;
    Ref<TMPLocalize> playButtonLocalize;
    std::string needToJoinTeam = "Team.NeedToJoin", notEnoughPlayersInTeam = "Team.NotEnough",
                readyToJoin = "Team.Ready";
    std::string okLocalization = "Team.Find", playLocalization = "Booth.Join", okButtonKey = "Rating.Confirm";
};

class TeamTournamentInfoDialog : public TournamentInfoDialog {};
