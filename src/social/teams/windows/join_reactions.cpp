/*
 * Handles the buttons with which a player joins a team, asks to be let in, or leaves.
 * CanProcessJoin tells whether a tap may go on and explains a refusal by a tooltip; after that a
 * dialog asks for confirmation, and the team controller is called if it is accepted. For somebody
 * already in a team the dialog speaks of a change and shows both teams. The locked button shows
 * how a request stands and explains it when tapped.
 */
#include "social/teams/windows/join_reactions.h"

#include "data/language/tmp_localize.h"
#include "engine/text/format.h"
#include "engine/text/typed.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "social/teams/teams_controller.h"
#include "social/teams/windows/small_team_dialogs.h"
#include "ui/popups/tooltips.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace Teams {

// Turns a plain action into a dialog's callback; any other way of closing does nothing.
static PopupCallback IfAccepted(Action<> then) {
    return [then](const PopupCallbackParameters& result) {
        if (result.CallbackType == PopupCallbackType::Accepted) then();
    };
}

// "Join “Moonowls”?"
static std::string Asking(const char* key, const std::string& name) {
    return engine::Format(TeamText(key), engine::AsTyped(name));
}

// Returns false silently while the service is stopped; otherwise a refusal comes with its reason.
bool JoinTeamBaseButtonReaction::CanProcessJoin(const SceneObject& button, const TeamItem& team) const {
    if (TheTeams().TeamsUIService.IsStopped()) return false;
    const bool isFull = team.MembersCount >= TheTeams().MaxTeamMembers;
    if (!isFull && team.minGameDay <= Save()->QuestBlock()->currentGlobalDay) return true;
    // Being full goes first: a full team that also wants a higher day is explained as full.
    TextTooltipDialog::Explain(button, isFull ? "Teams.MaxMembers" : "Teams.NeedHigherDay", "Journal");
    return false;
}

// Who is in a team sees both, and goes from the one to the other, or is in none until somebody has answered.
static void Confirm(const TeamItem& team, bool isIn, PopupCallback then) {
    // With isIn the player gets in directly, otherwise he has to ask first; it changes the wording
    // and the window, while the action itself comes in through then.
    const std::string title = Asking(isIn ? "Teams.AskJoinTeam" : "Teams.AskRequestTeam", team.name),
                      accept = TeamText(isIn ? "Teams.AskJoinTeamAccept" : "Teams.AskRequestTeamAccept"),
                      deny = TeamText("Teams.AskJoinTeamDeny");
    if (const auto& own = TheTeams().CurrentTeam()) {
        std::string words = engine::Format(TeamText(isIn ? "Team.ChangeText" : "Team.ChangeAskText"),
                                           engine::AsTyped(own->name), engine::AsTyped(team.name));
        // The last member is also warned about his old team, on a line of its own below the
        // question.
        if (TheTeams().IsLastPlayer()) words += "\n" + Asking("Teams.AskLeaveTeamLast", own->name);
        return Windows()
            ->GetWindow<TeamServiceDialog>(TheTeams().serviceTeamPopupIdAdvanced)
            ->OpenServiceDialog(std::move(then), isIn ? TeamText("Team.ChangeButton") : title,
                                isIn ? TeamText("Team.ChangeAccept") : accept, deny, words, {*own, team});
    }
    Windows()
        ->GetWindow<TeamServiceDialog>(isIn ? UIConstants::DIALOG_TEAM_SERVICE_JOIN : TheTeams().serviceTeamPopupId)
        ->OpenServiceDialog(std::move(then), title, accept, deny,
                            TeamText(isIn ? "Teams.AskJoinTeamText" : "Teams.AskRequestTeamText"), {team});
}

void JoinTeamButtonReaction::JoinButtonClick(const TeamItem& team) const {
    // The id is copied, because the team is a reference and the answer comes after this method has
    // returned.
    Confirm(team, true, IfAccepted([id = team.id] { TheTeams().JoinTeam(id); }));
}

void RequestButtonClickReaction::RequestButtonClick(const TeamItem& team, Action<> onRequestSended) const {
    // Somebody invited reads the words for joining, though the call underneath is still
    // RequestTeam.
    Confirm(team, TheTeams().IsInvited(team.id), IfAccepted([id = team.id, onRequestSended] {
                // Only who has to wait leaves the old team himself: whoever was let in has left it by that.
                TheTeams().RequestTeam(id, [onRequestSended](bool isWaiting) {
                    // Runs a second time here, once the controller has answered; the caller's
                    // action has to bear that.
                    onRequestSended();
                    if (isWaiting && TheTeams().CurrentTeam()) TheTeams().LeaveTeam();
                });
                // Runs right after sending as well, so the caller can react before the answer is
                // there.
                onRequestSended();
            }));
}

void RequestLockedButtonClickReaction::ShowAnswer(const SceneObject& button, const TeamItem& team) const {
    const bool isNo = TheTeams().IsTeamRejected(team.id);
    for (const char* sign : {"check", "cross"})
        if (const Ref<SceneObject> one = button.Find(sign)) one->SetActive((sign == std::string_view("cross")) == isNo);
    // The button needs a TMPLocalize somewhere below it; the signs above are optional.
    const Ref<TMPLocalize> words = button.GetInChildren<TMPLocalize>(true);
    words->textKey = isNo ? "Teams.Refused" : "Teams.Asked";
    // Called after the key is changed, to bring the label in line with it.
    words->OnLanguageSwitch();
}

void RequestLockedButtonClickReaction::RequestLockedButtonClick(const SceneObject& button, const TeamItem& team) const {
    // The first reason that applies wins: full, then rejected, and otherwise still under
    // consideration.
    const char* why = team.MembersCount >= TheTeams().MaxTeamMembers ? "Teams.MaxMembers"
                      : TheTeams().IsTeamRejected(team.id)           ? "Team.Request.Rejected"
                                                                     : "Teams.UnderConsideration";
    TextTooltipDialog::Explain(button, why, "Journal");
}

// Does nothing without a team or while the service is stopped. On acceptance whenAccepted runs
// directly after LeaveTeam is called, without waiting for a result.
void AskToLeaveTeam(Action<> whenAccepted) {
    const auto& team = TheTeams().CurrentTeam();
    if (!team || TheTeams().TeamsUIService.IsStopped()) return;
    // The last member gets a text of his own instead of the usual one.
    const char* const words = TheTeams().IsLastPlayer() ? "Teams.AskLeaveTeamLast" : "Teams.AskLeaveTeamText";
    Windows()
        ->GetWindow<TeamServiceDialog>(UIConstants::DIALOG_TEAM_SERVICE_LEAVE)
        ->OpenServiceDialog(IfAccepted([whenAccepted] {
                                TheTeams().LeaveTeam();
                                whenAccepted();
                            }),
                            Asking("Teams.AskLeaveTeam", team->name), TeamText("Teams.AskLeaveTeamAccept"),
                            TeamText("Teams.AskLeaveTeamDeny"), Asking(words, team->name), {*team});
}

} // namespace Teams
