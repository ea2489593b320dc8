/*
 * Takes a tap through to the teams window: at once if the team needs no refresh, otherwise after a
 * check of the connection, a login where there is no session, and a refresh. Two flags carry the
 * state between the callbacks: needShowWaitPopup says whether the delayed wait window may still
 * appear, dataRefreshed whether the answer was good. The HUD button follows the controller's
 * events to switch between its default icon and the team's badge. Its Init has to run before a
 * tap, as it makes the reaction that handles one.
 */
#include "social/teams/team_button.h"

#include "core/timing/invoke_helper.h"
#include "data/connection/internet_reachability_check.h"
#include "network/server/game_server.h"
#include "social/teams/teams_controller.h"
#include "story/quests/quest_system.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

namespace Teams {

// ---- The tap

void TeamButtonReaction::OnButtonClick() {
    if (!TheTeams().IsAvailable()) return Windows()->GetWindow(UIConstants::DIALOG_TEAMS_LOCKED)->Open();
    // After a lost connection the check below runs even if no refresh is due.
    if (!TheTeams().CanRefreshTeam() && !TheTeams().TeamsUIService.ConnectionLost()) return OpenTeamsPopup();
    dataRefreshed = false;
    needShowWaitPopup = InternetReachabilityCheck::HasBaseReachability();
    // The wait window comes after 0.25 s, so that an answer quicker than that doesn't make it
    // flash up.
    if (needShowWaitPopup) InvokeHelper::Invoke({this, &TeamButtonReaction::TryShowWaitPopup}, showWaitPopupTime);
    InternetReachabilityCheck(checkConnectionMinTime, checkConnectionMaxTime,
                              {this, &TeamButtonReaction::ConnectionChecked})
        .CheckReachability(true);
}

// The timer isn't cancelled, so the flag is asked again when it fires. Closing the window runs
// TryOpenTeamsPopup, which reports a lost connection if dataRefreshed is still false.
void TeamButtonReaction::TryShowWaitPopup() {
    if (needShowWaitPopup)
        Windows()
            ->GetWindow(UIConstants::DIALOG_WAIT_CONNECTION)
            ->OpenAsLast({this, [this](const PopupCallbackParameters&) { TryOpenTeamsPopup(); }}, {timeToWait});
}

void TeamButtonReaction::ConnectionChecked(bool isConnected) {
    if (!isConnected) {
        // Otherwise the timer could still put the wait window over the notice.
        needShowWaitPopup = false;
        return TheTeams().TeamsUIService.ProcessConnectionLost();
    }
    const Action<> refresh(this, [this] {
        TheTeams().RefreshMyTeamWithChat({this, &TeamButtonReaction::TryOpenTeamsPopupAfterRefresh});
    });
    // Without a session the refresh is handed to the login and isn't run here.
    if (!GameServer::Instance().IsSessionAuthrized()) return GameServer::Instance().TryLogin(refresh);
    GameServer::Instance().TryCheckServer(true);
    refresh();
}

void TeamButtonReaction::TryOpenTeamsPopupAfterRefresh() {
    needShowWaitPopup = false;
    // Set before the window is closed, because the callback it was opened with reads this flag.
    dataRefreshed = !TheTeams().CanRefreshTeam(); // whoever may ask again has heard nothing: the valley sleeps
    const std::string waiting = UIConstants::DIALOG_WAIT_CONNECTION;
    if (Windows()->IsOpened(waiting))
        Windows()->GetWindow(waiting)->Close(); // closing it leads on
    else
        TryOpenTeamsPopup();
}

void TeamButtonReaction::TryOpenTeamsPopup() {
    if (dataRefreshed)
        OpenTeamsPopup();
    else
        TheTeams().TeamsUIService.ProcessConnectionLost();
}

void TeamButtonReaction::OpenTeamsPopup() const {
    const Ref<BaseDialog> board = Windows()->GetWindow(UIConstants::DIALOG_TEAMS_TAB);
    if (!TheTeams().NeedShowNewLeaderPopup) return board->Open();
    // The new leader is announced first; the board waits in the queue behind that window.
    Windows()->GetWindow(UIConstants::DIALOG_TEAM_NEW_LEADER)->Open();
    board->OpenInQueue();
}

} // namespace Teams

// ---- The button

using Teams::TheTeams;

void UITeamHUDButton::Describe(ClassInfo<UITeamHUDButton>& c) {
    c.Base<Component>();
    FIELDS(c, IconDefault, IconBadgeBack, IconBadgeBody, news, newsCount);
    METHODS(c, OnTeamButtonClick);
}

void UITeamHUDButton::Init() {
    CanShowButton();
    TheTeams().OnMyTeamReady.Add(this, &UITeamHUDButton::OnMyTeamReady);
    TheTeams().OnUpdateTeam.Add(this, &UITeamHUDButton::OnUpdateTeam);
    TheTeams().OnLeaveTeam.Add(this, &UITeamHUDButton::OnLeaveTeam);
    TheTeams().OnNews.Add(this, &UITeamHUDButton::ShowNews);
    buttonPressReaction = MakeShared<Teams::TeamButtonReaction>();
    // Starts from the default look; the call after it puts the badge on if a team was known before
    // this button began to listen.
    SwitchButtonViewParts(false);
    OnUpdateTeam();
}

void UITeamHUDButton::CanShowButton() {
    const auto& quests = Assets::Scripts::Quests::QuestSystem::Instance();
    // If teams begin on day 5, the button is there from day 4: 4 + 1 >= 5. Without a quest system
    // only IsAvailable can show it.
    const bool isSoon = quests && quests->GetCurrentDayNumber() + 1 >= TheTeams().FirstDay();
    Object().SetActive(TheTeams().IsHUDButtonAvailable() && (isSoon || TheTeams().IsAvailable()));
}

void UITeamHUDButton::OnMyTeamReady(Shared<Teams::MyTeamItem> team) {
    SwitchButtonViewParts(true);
    TheTeams().ShowBadge(team->badge, IconBadgeBack, IconBadgeBody);
}

void UITeamHUDButton::ShowNews() {
    const int count = TheTeams().News();
    news->SetActive(count > 0);
    // 120 pieces of news still read 99, which keeps the number to two digits.
    newsCount->SetText(std::to_string(std::min(count, 99)));
}

void UITeamHUDButton::OnUpdateTeam() {
    if (const auto& team = TheTeams().CurrentTeam()) OnMyTeamReady(team);
}

void UITeamHUDButton::SwitchButtonViewParts(bool hasTeam) {
    IconDefault->Object().SetActive(!hasTeam);
    IconBadgeBody->Object().SetActive(hasTeam);
    IconBadgeBack->Object().SetActive(hasTeam);
    ShowNews();
}
