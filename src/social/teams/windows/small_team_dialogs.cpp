/*
 * These small windows tell the player about changes in team life: that teams are locked or have
 * room, that he now leads, that he was removed, what a closed team answered. Two more ask about
 * changing teams and search for one. The windows fill their texts and badges from the controller
 * or from the team handed to them. News that could come at a bad moment goes into the garden's
 * event queue as a function that fills and opens the window later.
 */
#include "social/teams/windows/small_team_dialogs.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "engine/text/format.h"
#include "engine/text/typed.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "persistence/teams/team_data.h"
#include "social/teams/lists/team_lists.h"
#include "social/teams/teams_controller.h"
#include "ui/popups/small_dialogs.h"
#include "ui/ui_constants.h"

namespace Teams {

void TeamLockedDialog::Describe(ClassInfo<TeamLockedDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, titleText, descriptionText, joinButton, waitButton, lockedPicture, joinPicture, lockedTitleTextKey,
           lockedDescrtiptionTextKey, noTeamTitleTextKey, noTeamTextKey);
    METHODS(c, OnJoinButtonClick);
}

// One window with two faces, picked by a single flag, so title, text, button and picture always
// agree.
void TeamLockedDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const bool canJoin = TheTeams().IsAvailable();
    titleText->SetText(TeamText(canJoin ? noTeamTitleTextKey : lockedTitleTextKey));
    // A first day of 0 puts an empty string into the text instead of "0"; a first day of 5 puts in
    // "5".
    descriptionText->SetText(engine::Format(TeamText(canJoin ? noTeamTextKey : lockedDescrtiptionTextKey),
                                            TheTeams().FirstDay() ? std::to_string(TheTeams().FirstDay()) : ""));
    joinButton->Object().SetActive(canJoin);
    waitButton->Object().SetActive(!canJoin);
    joinPicture->SetActive(canJoin);
    lockedPicture->SetActive(!canJoin);
}

void TeamLockedDialog::OnJoinButtonClick() {
    buttonPressReaction.OnButtonClick();
    Close();
}

void TeamNewLeaderDialog::Describe(ClassInfo<TeamNewLeaderDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, badgeIcon, badgeBack, teamNageText);
}

void TeamNewLeaderDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Cleared as soon as the window opens, so the same news isn't asked for again.
    TheTeams().NeedShowNewLeaderPopup = false;
    // Comes before the check for a team, so the save learns of the new role even when there is no
    // team to show.
    Save()->SavesData()->teamData->isCreator = true;
    const auto& team = TheTeams().CurrentTeam();
    if (!team) return;
    teamNageText->SetText(engine::Format(TeamText("Teams.NewLeader.Text"), engine::AsTyped(team->name)));
    TheTeams().ShowBadge(team->badge, badgeBack, badgeIcon);
}

void TeamRemovedDialog::Describe(ClassInfo<TeamRemovedDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, badgeIcon, badgeBack, teamNameText);
    METHODS(c, OnFindButtonClick);
}

void TeamRemovedDialog::Tell(const TeamItem& team) {
    // The team is captured by value, because the queue calls this later, when the caller's
    // reference may be gone. Text and badge are set before Open, so the window never appears with
    // the last team's.
    const auto show = [team](const Ref<TeamRemovedDialog>& window) {
        window->teamNameText->SetText(engine::Format(TeamText("Teams.Removed.Text"), engine::AsTyped(team.name)));
        TheTeams().ShowBadge(team.badge, window->badgeBack, window->badgeIcon);
        window->Open();
    };
    Game()->GardenSceneGameEventsQueue()->Enqueue(
        MakeShared<ShowPopupGameEvent<TeamRemovedDialog>>("TeamRemovedDialog", show, GameEventsPriority::Lower, ""));
}

// The notice board may be open already.
void TeamRemovedDialog::OnFindButtonClick() {
    Close();
    if (const auto board = Windows()->GetWindow(UIConstants::DIALOG_TEAMS_TAB); !board->IsOpened()) board->Open();
}

void TellAnswer(const TeamItem& team, bool isIn) {
    const std::string words =
        engine::Format(TeamText(isIn ? "Teams.Answer.Yes" : "Teams.Answer.No"), engine::AsTyped(team.name));
    const auto show = [words](const Ref<HintDialog>& hint) { hint->OpenPopup({}, words); };
    // With the notice board open the hint appears at once; otherwise it waits in the garden's
    // queue. The lambda carries the finished words, so it needs nothing of the team by then.
    if (Windows()->IsOpened(UIConstants::DIALOG_TEAMS_TAB)) return show(Windows()->GetWindow<HintDialog>("HintDialog"));
    Game()->GardenSceneGameEventsQueue()->Enqueue(
        MakeShared<ShowPopupGameEvent<HintDialog>>("HintDialog", show, GameEventsPriority::Lower, team.name));
}

void TeamServiceDialog::Describe(ClassInfo<TeamServiceDialog>& c) {
    c.Base<ServiceDialog>();
    FIELDS(c, currentTeamBack, currentTeamIcon, newTeamBack, newTeamIcon);
}

void TeamServiceDialog::OpenServiceDialog(PopupCallback onClose, const std::string& titleText,
                                          const std::string& acceptedText, const std::string& deniedText,
                                          const std::string& mainText, const std::vector<TeamItem>& teamInfo) {
    ServiceDialog::OpenServiceDialog(std::move(onClose), titleText, acceptedText, deniedText, mainText);
    // The list must hold at least one team. With {A} both badges show A; with {A, B} the current
    // one is A and the new one B.
    TheTeams().ShowBadge(teamInfo.front().badge, currentTeamBack, currentTeamIcon);
    TheTeams().ShowBadge(teamInfo.back().badge, newTeamBack, newTeamIcon);
}

void TeamSearchDialog::Describe(ClassInfo<TeamSearchDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, searchBoard);
}

// Whoever has found a team needs no more search.
void TeamSearchDialog::OnCreateDialog() {
    // Compares ids, since the event may also come for a team that hasn't changed: opened with team
    // 0, the window closes once the id is 57, but stays if it is still 0.
    TheTeams().OnMyTeamReady.Add(this, [this](const auto&) {
        if (IsOpened() && TheTeams().TeamId() != teamBefore) Close();
    });
}

void TeamSearchDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    teamBefore = TheTeams().TeamId();
    searchBoard->OpenTab();
}

void TeamSearchDialog::Close() {
    // Has to be added before the base closes. The results stay visible until the window is
    // completely gone; CloseWithoutParent leaves this step out and so keeps them.
    OnDialogCompletelyClose.Add(searchBoard.Get(), &UISearchTab::CloseTab);
    BaseDialog::Close();
}

} // namespace Teams
