/*
 * Runs the notice board of teams as nested groups of pages. The board opens its first page, which
 * picks the group for players with a team or the one for those without, and that group opens its
 * own first page. When the player's team changes, an open board goes through the same path again,
 * so the choice of group is made in one place. The page of the player's team follows the
 * controller's events and carries the chat along with it.
 */
#include "social/teams/windows/teams_tab_dialog.h"

#include "engine/text/format.h"
#include "engine/text/typed.h"
#include "social/teams/teams_controller.h"
#include "social/teams/wall/chat_tab.h"
#include "social/teams/windows/join_reactions.h"
#include "social/teams/windows/team_info_dialog.h"
#include "ui/windows/ui_main_controller.h"

namespace Teams {

// ---- The board

void TeamsTabDialog::Describe(ClassInfo<TeamsTabDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, mainTabGroup, mainTabToggleTextOn, mainTabToggleTextOff);
    METHODS(c, UpdateMainTabToggleText, CloseByButton);
}

void TeamsTabDialog::OnCreateDialog() {
    // The pages are initialised once here, before OnOpen first opens one of them.
    mainTabGroup->Init();
    TeamsController& teams = TheTeams();
    // These events carry no arguments and can share one handler; the two below pass something
    // along, so a lambda drops it.
    for (Event<>* change : {&teams.OnCreateTeam, &teams.OnJoinTeam, &teams.OnLeaveTeam, &teams.OnUpdateTeam})
        change->Add(this, &TeamsTabDialog::OnTeamChanged);
    teams.OnRequestTeam.Add(this, [this](int) { OnTeamChanged(); });
    teams.OnKickTeamMember.Add(this, [this](const auto&) { OnTeamChanged(); });
}

void TeamsTabDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    mainTabGroup->OpenTab(0);
    UpdateMainTabToggleText();
}

void TeamsTabDialog::UpdateMainTabToggleText() {
    // The toggle has one label for its chosen state and one for the other; both get the same
    // words, so the name doesn't change with a tap.
    for (const Ref<engine::Text>& text : {mainTabToggleTextOn, mainTabToggleTextOff})
        text->SetText(TeamText(TheTeams().CurrentTeam() ? "Teams.MyClub" : "Team.Clubs"));
}

void TeamsTabDialog::OnTeamChanged() {
    if (!IsOpened()) return; // its next opening looks anyway
    // Opening page 0 again makes UIMainTeamsTab choose its group anew: after leaving a team, the
    // player gets the pages for those without one.
    mainTabGroup->OpenTab(0);
    UpdateMainTabToggleText();
}

void TeamsTabDialog::CloseByButton() { Close(); }

// ---- Its first page

void UIMainTeamsTab::Describe(ClassInfo<UIMainTeamsTab>& c) {
    c.Base<Component>();
    FIELDS(c, noTeamGroup, inTeamGroup);
}

bool UIMainTeamsTab::IsAvailable() const { return TheTeams().IsAvailable(); }

void UIMainTeamsTab::InitTab() {
    noTeamGroup->Init();
    inTeamGroup->Init();
}

void UIMainTeamsTab::OpenTab() {
    // While the service is stopped the page isn't shown and its groups stay as they were.
    if (TheTeams().TeamsUIService.IsStopped()) return;
    Object().SetActive(true);
    const bool isInTeam = bool(TheTeams().CurrentTeam());
    // The groups exclude each other, and the right one is made active before its first page opens.
    inTeamGroup->Object().SetActive(isInTeam);
    noTeamGroup->Object().SetActive(!isInTeam);
    (isInTeam ? inTeamGroup : noTeamGroup)->OpenTab(0);
}

void UIMyTeamTab::Describe(ClassInfo<UIMyTeamTab>& c) {
    c.Base<Component>();
    FIELDS(c, childGroup);
    METHODS(c, OnLeaveTeamButtonClick, OnTeamEditButtonClick);
}

void UIMyTeamTab::OpenTab() {
    Object().SetActive(true);
    childGroup->OpenTab(0);
}

void UIMyTeamTab::OnLeaveTeamButtonClick() { AskToLeaveTeam(); }

void UIMyTeamTab::OnTeamEditButtonClick() {
    if (!TheTeams().TeamsUIService.IsStopped()) Windows()->GetWindow(TheTeams().teamItemEditPopupId)->Open();
}

// ---- The player's team

void UIMyTeamViewTab::Describe(ClassInfo<UIMyTeamViewTab>& c) {
    c.Base<Component>();
    FIELDS(c, teamBadgeIcon, teamBadgeBack, teamNameText, membersCountText, leaveButton, editButton, chatTab);
    METHODS(c, OnTeamInfoButtonClick);
}

void UIMyTeamViewTab::InitTab() {
    // The chat is driven by hand from here: this page passes on InitTab, OpenTab and CloseTab, so
    // a new step in one of them has to reach the chat too.
    chatTab->InitTab();
    TheTeams().OnMyTeamReady.Add(this, [this](const auto&) { ShowTeam(); });
    TheTeams().OnTeamMembersReady.Add(this, [this](int team, const std::vector<TeamMemberItem>& members) {
        // The event comes for whichever team was asked about, also one looked at in the info
        // window; only the player's own may change this count.
        if (team == TheTeams().TeamId()) ShowMembersCount(int(members.size()));
    });
}

void UIMyTeamViewTab::OpenTab() {
    if (TheTeams().TeamsUIService.IsStopped()) return;
    Object().SetActive(true);
    // Refreshed at each opening, before the chat is opened below it.
    ShowTeam();
    chatTab->OpenTab();
}

void UIMyTeamViewTab::CloseTab() {
    Object().SetActive(false);
    chatTab->CloseTab();
}

void UIMyTeamViewTab::ShowTeam() {
    const auto& team = TheTeams().CurrentTeam();
    // The news may also be that there is no team; the texts then stay as they are.
    if (!team) return;
    TheTeams().ShowBadge(team->badge, teamBadgeBack, teamBadgeIcon);
    teamNameText->SetText(engine::AsTyped(team->name));
    // The count from the team item stands in until a member list arrives and gives the real size.
    ShowMembersCount(team->MembersCount);
    // Exactly one of the two buttons shows: a leader edits, a member leaves.
    leaveButton->SetActive(!TheTeams().IsCreator());
    editButton->SetActive(TheTeams().IsCreator());
}

void UIMyTeamViewTab::ShowMembersCount(int count) {
    membersCountText->SetText(engine::Format("{0}/{1}", count, TheTeams().MaxTeamMembers));
}

void UIMyTeamViewTab::OnTeamInfoButtonClick() {
    if (!TheTeams().TeamsUIService.IsStopped()) TeamItemInfoDialog::Show(*TheTeams().CurrentTeam());
}

} // namespace Teams
