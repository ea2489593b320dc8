/*
 * Shows one team with its members and offers what fits the player's standing there. Show puts the
 * team into the shared window and opens it; SetTeam fills the texts and asks for the members, who
 * arrive later by event. SetupButtons decides from the team's type, the request state and the
 * player's role which buttons are seen, and runs again whenever one of these may have changed. A
 * join started here is remembered in isJoining, so the window closes itself once the player's team
 * turns out to be this one.
 */
#include "social/teams/windows/team_info_dialog.h"

#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/text/typed.h"
#include "persistence/storage_controller.h"
#include "persistence/teams/team_data.h"
#include "sdk/overlays/support/text_manager.h"
#include "social/teams/teams_controller.h"
#include "social/teams/windows/badge_dialogs.h"
#include "ui/windows/ui_main_controller.h"

namespace Teams {

void TeamItemInfoDialog::Describe(ClassInfo<TeamItemInfoDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, nameText, descriptionText, minDayText, ratingText, membersCountText, typeText, badgeIcon, badgeBack,
           joinBtn, requestBtn, requestLockedBtn, creatorBlock, userBlock, notPartOfThisBlock, selectBadgeButton,
           openLock, closedLock, helpedTitle, uiTeamMembers);
    METHODS(c, OnJoinButtonClick, OnRequestButtonClick, OnRequestLockedButtonClick, OnLeaveTeamButtonClick,
            OnTeamEditButtonClick, OnChooseBadgeButtonClick);
}

void TeamItemInfoDialog::Show(const TeamItem& team, PopupCallback onClose) {
    const Ref<TeamItemInfoDialog> window = Windows()->GetWindow<TeamItemInfoDialog>(TheTeams().teamItemInfoPopupId);
    // Filled before it opens, so the player doesn't see the team shown last.
    window->SetTeam(team);
    window->Open(std::move(onClose));
}

void TeamItemInfoDialog::OnCreateDialog() {
    // Subscribed once, when the window is created, so these handlers also run while it is closed
    // or shows another team; each has to cope with that.
    TheTeams().OnTeamMembersReady.Add(this, &TeamItemInfoDialog::OnTeamMembersReady);
    TheTeams().OnMyTeamReady.Add(this, [this](const auto&) { OnMyTeamReady(); });
    TheTeams().OnGotTeamInboxData.Add(this, [this](const auto&) { SetupButtons(); });
    TheTeams().OnUpdateTeam.Add(this, [this] {
        if (IsOpened() && IsOwn()) SetTeam(*TheTeams().CurrentTeam());
    });
}

// An equal id alone isn't enough: there must be a current team too, which is what lets
// OnUpdateTeam dereference it.
bool TeamItemInfoDialog::IsOwn() const { return TheTeams().CurrentTeam() && TheTeams().TeamId() == team.id; }

// ---- What it shows

void TeamItemInfoDialog::SetTeam(const TeamItem& value) {
    // std::exchange stores the new team and returns the old one, so the ids of both can be
    // compared. For another team the rows are emptied, lest the former members stand there until
    // the answer comes; for the same team they stay.
    if (std::exchange(team, value).id != value.id) uiTeamMembers->Show({});
    OnTeamSet();
}

void TeamItemInfoDialog::OnTeamSet() {
    nameText->SetText(engine::AsTyped(team.name));
    descriptionText->Get<QuillonSDK::TextManager>()->SetText(TheTeams().Emoji(), engine::AsTyped(team.description));
    // A team may ask for less than the game allows at all: with a day of 0 and a limit of 5 it
    // shows 5.
    minDayText->SetText(std::to_string(std::max(team.minGameDay, TheTeams().minDayLimit)));
    ratingText->SetText(engine::AmountText(team.rating));
    membersCountText->SetText(engine::Format("{0}/{1}", team.MembersCount, TheTeams().MaxTeamMembers));
    const bool isOpen = team.type == TeamType::Opened;
    typeText->SetText(TeamText(isOpen ? "Teams.TeamType.Opened" : "Teams.TeamType.Closed"));
    openLock->SetActive(isOpen);
    closedLock->SetActive(!isOpen);
    TheTeams().ShowBadge(team.badge, badgeBack, badgeIcon);
    // Brought up to date before SetupButtons asks whether this team can still be requested.
    Save()->SavesData()->teamData->UpdateRequestData();
    SetupButtons();
    // No callback is given; the answer is taken from OnTeamMembersReady.
    TheTeams().GetTeamMembers(team.id, {});
}

void TeamItemInfoDialog::SetupButtons() const {
    // Exactly one of the three buttons shows: join for an open team, request for a closed one that
    // can be asked, the locked one otherwise.
    const bool isOpen = team.type == TeamType::Opened, canAsk = TheTeams().IsTeamAvailableForRequest(team.id);
    joinBtn->SetActive(isOpen);
    requestBtn->SetActive(!isOpen && canAsk);
    requestLockedBtn->SetActive(!isOpen && !canAsk);
    requestLockedButtonReaction.ShowAnswer(*requestLockedBtn, team);
    // Likewise one of three blocks shows: outsider, plain member or leader. Only a leader sees the
    // badge button.
    const bool leads = IsOwn() && TheTeams().IsCreator();
    notPartOfThisBlock->SetActive(!IsOwn());
    helpedTitle->SetActive(IsOwn()); // the valley doesn't tell who helped in other teams
    creatorBlock->SetActive(leads);
    userBlock->SetActive(IsOwn() && !leads);
    selectBadgeButton->SetActive(leads);
}

void TeamItemInfoDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Forgets a join from an earlier opening, which would otherwise close this one.
    isJoining = false;
    SetupButtons();
}

void TeamItemInfoDialog::OnTeamMembersReady(int teamId, const std::vector<TeamMemberItem>& members) {
    // Members of a team looked at before may arrive late, and other windows ask for members too.
    if (teamId != team.id) return;
    std::vector<TeamMemberItem> sorted = members;
    // Furthest day first, and equal days keep the order they came in: 12, 30, 12 becomes 30, 12,
    // 12. The count is then taken from the real list, replacing the one the team item carried.
    std::ranges::stable_sort(sorted, std::greater(), &TeamMemberItem::day);
    membersCountText->SetText(engine::Format("{0}/{1}", sorted.size(), TheTeams().MaxTeamMembers));
    uiTeamMembers->Show(std::move(sorted));
}

// ---- Coming and going

void TeamItemInfoDialog::OnJoinButtonClick() {
    if (!joinButtonReaction.CanProcessJoin(*joinBtn, team)) return;
    // Set only after the check has passed and before the request goes out, so the answer finds it
    // whenever it comes.
    isJoining = true;
    joinButtonReaction.JoinButtonClick(team);
}

void TeamItemInfoDialog::OnRequestButtonClick() {
    if (!requestButtonReaction.CanProcessJoin(*requestBtn, team)) return;
    isJoining = true;
    // Once the request is sent the buttons are chosen anew, as the team may no longer be open to
    // another one.
    requestButtonReaction.RequestButtonClick(team, {this, [this] { SetupButtons(); }});
}

void TeamItemInfoDialog::OnRequestLockedButtonClick() {
    requestLockedButtonReaction.RequestLockedButtonClick(*requestLockedBtn, team);
}

// Joined, or let in.
void TeamItemInfoDialog::OnMyTeamReady() {
    // Without isJoining, any news of the player's own team would close the window while he is
    // merely looking at it. The caller of Show learns of the success by the Accepted result.
    if (IsOpened() && isJoining && IsOwn()) CloseWindow({PopupCallbackType::Accepted, {}});
}

void TeamItemInfoDialog::OnLeaveTeamButtonClick() { AskToLeaveTeam({this, &TeamItemInfoDialog::Close}); }

// ---- Leading it

void TeamItemInfoDialog::OnTeamEditButtonClick() {
    if (!TheTeams().TeamsUIService.IsStopped()) Windows()->GetWindow(TheTeams().teamItemEditPopupId)->Open();
}

void TeamItemInfoDialog::OnChooseBadgeButtonClick() {
    TeamBadgeBackSelectionDialog::Choose(
        {this, [this](int badge) {
             // An update carries the whole team, so the other values are sent along as they are.
             // They are read when the badge is chosen, not when the selection opens.
             TheTeams().UpdateTeam({team.name, badge, team.description, int(team.type), team.minGameDay});
         }});
}

} // namespace Teams
