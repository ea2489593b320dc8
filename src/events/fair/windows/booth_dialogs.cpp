/*
 * Windows that invite to a tournament, tell its rules and give a hint inside a room. "Play" on an
 * invitation goes through the name dialog, whose callback accepts the event and opens what comes
 * next. "Play" on the rules hands over to an invitation if one is active, so both ways join
 * through the same code. The team invitation adds the state of the player's team, which chooses
 * its text, its button and the next window. OnOpen has to run first, since it fills the event and
 * the tournament part that the other methods use.
 */
#include "events/fair/windows/booth_dialogs.h"

#include "analytics/builders/tournaments.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "data/language/tmp_localize.h"
#include "engine/input/input.h"
#include "engine/text/format.h"
#include "events/fair/booth_invitation.h"
#include "events/fair/team_tournaments.h"
#include "events/fair/tournament_server.h"
#include "social/settings/service_dialogs.h"
#include "story/dialogues/half_figure.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

static std::string Words(const std::string& key) { return Language::Get(key, "Tournaments"); }

// ---- The booth

void TournamentStartDialog::Describe(ClassInfo<TournamentStartDialog>& c) {
    c.Base<BaseDialogEventDialog>();
    METHODS(c, OnInfoButtonClick);
}

void TournamentStartDialog::OnOpen(const Params& param) {
    BaseDialogEventDialog::OnOpen(param);
    tournamentEventItem = specialEvent.As<TournamentEventItem>();
    if (!tournamentEventItem) return;
    // Without a fourth parameter the window counts as a real invitation, and "Play" may join.
    openedFromDialogIcon = param.Or(3, false);
    tournamentPart = tournamentEventItem->MainTournamentPart();
    // The analytics part is optional, and it can report only with a tournament part at hand.
    if (const auto analytics = tournamentEventItem->GetPart<TournamentAnalyticsPart>(); analytics && tournamentPart)
        analytics->TrackShowUp(*tournamentPart, param.Or(2, true), true);
    tournamentEventItem->SetDefaultRank();
}

void TournamentStartDialog::OnPlayButtonClick() {
    // Opened from an icon, or after the event has ended, the button merely closes and nothing is
    // accepted.
    if (openedFromDialogIcon || tournamentEventItem->IsEventEnd()) return Close();
    // Nothing is accepted before the callback runs. There the answer goes first, then this window
    // closes, and the room's window is asked for last.
    UserInputDialog::WithName({this, [this] {
                                   BoothInvitation::Say(*tournamentEventItem, BoothInvitation::Answer::Joins);
                                   Close();
                                   OpenNextDialog();
                               }});
}

void TournamentStartDialog::OpenNextDialog() { Game()->ShowHOEnterWindow(); }
void TournamentStartDialog::OnInfoButtonClick() { tournamentEventItem->ShowInfoPopup(); }

void TournamentStartDialog::TrackSimpleWindowOpen() {
    AnalyticsUtils::TrackTournamentWindow(tournamentPart.Get(),
                                          {.topScore = "TopScoreStartDialog",
                                           .topStarScore = "TopStarScoreStartDialog",
                                           .topKeyKeeper = "TopKeyKeeperStartDialog",
                                           .bonusTime = "BonusTimeStartDialog",
                                           .dice = "DiceTournamentStartDialog"},
                                          nameId);
}

// ---- Its rules

void TournamentInfoDialog::Describe(ClassInfo<TournamentInfoDialog>& c) {
    c.Base<LeagueInfoDialog>();
    FIELDS(c, upText, downText);
}

void TournamentInfoDialog::OnOpen(const Params& param) {
    LeagueInfoDialog::OnOpen(param);
    // Team tournaments leave here, so both texts keep what they had.
    if (tournamentPart->IsTeamTournament()) return;
    const Shared<M3SettingsTournamentData>& rules = tournamentPart->M3SettingsData();
    upText->SetText(engine::Format(Words("Info.Up"), rules ? rules->conditionLevelUp : 10));
    // The rules hold the last place that stays, while the text wants how many fall: with maxCount
    // 50 and conditionLevelDown 40 it says 10. Without rules both texts fall back to 10.
    const int toFall = rules ? rules->maxCount - rules->conditionLevelDown : 10;
    downText->SetText(engine::Format(Words("Info.Down"), toFall));
}

// Over the booth's invitation "Play" says yes to it.
void TournamentInfoDialog::OnPlayButtonClick() {
    const auto invitation = Windows()->GetWindowFromActive<TournamentStartDialog>();
    if (!invitation) return LeagueInfoDialog::OnPlayButtonClick();
    // The rules close first. The call after that is virtual, so a team's invitation runs its own
    // version, and one opened from an icon just closes.
    Close();
    invitation->OnPlayButtonClick();
}

void TournamentInfoDialog::TrackSimpleWindowOpen() {
    AnalyticsUtils::TrackTournamentWindow(tournamentPart.Get(),
                                          {.topScore = "TopScoreInfoDialog",
                                           .topStarScore = "TopStarScoreInfoDialog",
                                           .topKeyKeeper = "TopKeyKeeperInfoDialog",
                                           .bonusTime = "BonusTimeInfoDialog",
                                           .team = "TopTeamInfoDialog",
                                           .teamStars = "TeamStarsTournamentInfoDialog",
                                           .dice = "DiceInfoDialog "},
                                          nameId);
}

// ---- A word in a room

void TournamentHOHintTooltipDialog::Describe(ClassInfo<TournamentHOHintTooltipDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, secondsToAutoClose, tooltipText, localizationSheet, bonusTimeLocalizationKey, topScoreLocalizationKey,
           characterSpine);
}

void TournamentHOHintTooltipDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // A missing second parameter means that points count, and a missing first one shows 0.
    const std::string& key = param.Or(1, true) ? topScoreLocalizationKey : bonusTimeLocalizationKey;
    tooltipText->SetText(engine::Format(Language::Get(key, localizationSheet), param.Or(0, 0)));
    characterSpine->Bounce();
    characterSpine->Talk(1.6f);
    // The tap that opened the hint may still count as pressed in this frame. OnFrame compares
    // against this number, so that such a tap does not close it at once.
    openedInFrame = Clock::Frame();
    closesAt = Clock::Now() + secondsToAutoClose;
}

// A tap from the next frame on removes the hint immediately, while running out of time uses the
// ordinary Close. Opened at second 12 with the default of 5, it closes in the first frame after
// second 17.
void TournamentHOHintTooltipDialog::OnFrame() {
    if (!IsOpened()) return;
    if (engine::Input::Pressed() && Clock::Frame() > openedInFrame) return CloseImmediately();
    if (Clock::Now() > closesAt) Close();
}

// ---- Of teams

void TeamTournamentStartDialog::Describe(ClassInfo<TeamTournamentStartDialog>& c) {
    c.Base<TournamentStartDialog>();
    FIELDS(c, descriptionText, playButtonLocalize, needToJoinTeam, notEnoughPlayersInTeam, readyToJoin, okLocalization,
           playLocalization, okButtonKey);
}

void TeamTournamentStartDialog::OnOpen(const Params& param) {
    TournamentStartDialog::OnOpen(param);
    const Ref<TeamsTournamentEventItem> event = tournamentEventItem.As<TeamsTournamentEventItem>();
    const bool isReady = event->HasNecessaryUsersInTeam();
    // Three cases: the team is ready, the player has a team with too few people, or he has no
    // team.
    descriptionText->SetText(Words(isReady               ? readyToJoin
                                   : event->UserInTeam() ? notEnoughPlayersInTeam
                                                         : needToJoinTeam));
    // In a team that is too small there is nothing to press for, so the button gets the same
    // confirming text as when opened from an icon. Otherwise it offers to join or, without a team,
    // to find one.
    const bool isOnlyTold = openedFromDialogIcon || (!isReady && event->UserInTeam());
    playButtonLocalize->textKey = isOnlyTold ? okButtonKey : isReady ? playLocalization : okLocalization;
    playButtonLocalize->OnLanguageSwitch();
}

void TeamTournamentStartDialog::OnPlayButtonClick() {
    if (openedFromDialogIcon || tournamentEventItem->IsEventEnd())
        Close();
    else
        UserInputDialog::WithName({this, [this] {
                                       // Unlike the base class, this opens the next window before
                                       // closing itself.
                                       BoothInvitation::Say(*tournamentEventItem, BoothInvitation::Answer::Joins);
                                       OpenNextDialog();
                                       Close();
                                   }});
}

// A ready team leads to the room's window, and a player without a team gets the teams window put
// in the queue. In a team that is too small nothing opens.
void TeamTournamentStartDialog::OpenNextDialog() {
    const Ref<TeamsTournamentEventItem> event = tournamentEventItem.As<TeamsTournamentEventItem>();
    if (event->HasNecessaryUsersInTeam())
        Game()->ShowHOEnterWindow();
    else if (!event->UserInTeam())
        Windows()->GetWindow(UIConstants::DIALOG_TEAMS_TAB)->OpenInQueue();
}

void TeamTournamentStartDialog::TrackSimpleWindowOpen() {
    AnalyticsUtils::TrackTournamentWindow(
        tournamentPart.Get(), {.team = "TopTeamStartDialog", .teamStars = "TeamStarsTournamentStartDialog"}, nameId);
}
