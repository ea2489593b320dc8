/*
 * Fills the tabs that list teams. Each tab passes a search text to FindTeams, and the answer comes
 * back to its OnTeamsReady, which gives the rows to a TeamList. UISearchTab inherits the opening
 * request of UILeadersTab but handles the answer itself, telling the opening list from search
 * results by whether its input field is empty. When a request fails, the rows stay and the player
 * sees a hint.
 */
#include "social/teams/lists/team_lists.h"

#include "engine/text/pieces.h"
#include "engine/ui/input_field.h"
#include "social/censor/censor.h"
#include "social/settings/service_dialogs.h"
#include "social/teams/teams_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace Teams {

void TeamList::ShowStrongestFirst(std::vector<TeamItem> teams) {
    // Pairs compare by hasFriends first and by rating only between equals: a team with friends
    // rated 10 stands above one without friends rated 900. Being stable, the sort keeps the given
    // order for full ties.
    std::ranges::stable_sort(teams, std::greater(),
                             [](const TeamItem& team) { return std::pair(team.hasFriends, team.rating); });
    Show(std::move(teams));
}

// The lists stay as they were.
static void TellThatNobodyAnswers() { Hint("Teams.NoInternet"); }

// ---- Those with room

void UITeamsTab::Describe(ClassInfo<UITeamsTab>& c) {
    c.Base<Component>();
    FIELDS(c, uiTeams, teamTypeSearchKey, createButton);
    METHODS(c, OnSearchButtonClick, OnCreateTeamButtonClick);
}

void UITeamsTab::OpenTab() {
    // Asked before the tab is activated, so without a connection it doesn't open at all.
    if (TheTeams().TeamsUIService.IsStopped()) return;
    Object().SetActive(true);
    TheTeams().FindTeams(teamTypeSearchKey, {this, &UITeamsTab::OnTeamsReady}, &TellThatNobodyAnswers);
}

void UITeamsTab::OnTeamsReady(const std::vector<TeamItem>& teams) { uiTeams->ShowStrongestFirst(teams); }

void UITeamsTab::OnSearchButtonClick() {
    if (!TheTeams().TeamsUIService.IsStopped()) Windows()->GetWindow(UIConstants::DIALOG_TEAM_SEARCH)->Open();
}

void UITeamsTab::OnCreateTeamButtonClick() {
    if (TheTeams().TeamsUIService.IsStopped()) return;
    // The create button is hidden while the window is open, and OnCloseCreateWindow brings it back
    // whatever result the window closed with, since the result is ignored.
    UserInputDialog::WithName({this, [this] {
                                   const PopupCallback whenClosed(this, [this](const auto&) { OnCloseCreateWindow(); });
                                   Windows()->GetWindow(TheTeams().teamCreatePopupId)->Open(whenClosed);
                                   createButton->SetActive(false);
                               }});
}

// ---- The strongest

void UILeadersTab::Describe(ClassInfo<UILeadersTab>& c) {
    c.Base<Component>();
    FIELDS(c, uiTeams, teamTypeSearchKey, waitBlock);
    METHODS(c, OnOpenSearchButtonClick);
}

// Serves UISearchTab too, which doesn't override it; there teamTypeSearchKey yields the teams
// shown before a search.
void UILeadersTab::OpenTab() {
    Object().SetActive(true);
    TheTeams().FindTeams(teamTypeSearchKey, {this, &UILeadersTab::OnTeamsReady}, &TellThatNobodyAnswers);
}

void UILeadersTab::OnTeamsReady(const std::vector<TeamItem>& teams) {
    ShowWaitBlock(false);
    uiTeams->ShowStrongestFirst(teams);
}

void UILeadersTab::ShowWaitBlock(bool state) {
    // A layout may do without a wait block.
    if (waitBlock) waitBlock->SetActive(state);
}

void UILeadersTab::OnOpenSearchButtonClick() { Windows()->GetWindow(UIConstants::DIALOG_TEAM_SEARCH)->Open(); }

// ---- Those of a name

void UISearchTab::Describe(ClassInfo<UISearchTab>& c) {
    c.Base<UILeadersTab>();
    FIELDS(c, searchInput, noTeamsText);
    METHODS(c, OnSearchButtonClick);
}

void UISearchTab::OnStarted() {
    // The submitted text is ignored, because the handler reads the field itself, as it does for
    // the button.
    searchInput->onSubmit.Add(this, [this](const std::string&) { OnSearchButtonClick(); });
}

void UISearchTab::CloseTab() {
    Object().SetActive(false);
    // An emptied field also makes OnTeamsReady treat the next answer as the opening list.
    searchInput->SetText("");
    ClearTab();
    ShowWaitBlock(false);
}

void UISearchTab::ClearTab() {
    uiTeams->Show({});
    noTeamsText->SetActive(false);
}

void UISearchTab::OnSearchButtonClick() {
    // Trimmed, so a field of nothing but spaces counts as empty: it gets the first hint and no
    // request goes out.
    const std::string text(engine::Trim(searchInput->GetText()));
    const char* why = text.empty()                          ? "Club.CantCreateNotEnough"
                      : BadWordController::HasBadWord(text) ? "Teams.Chat.BadWord"
                                                            : nullptr;
    if (why) return Hint(why);
    ShowWaitBlock(true);
    // The wait block was switched on just above, so the failure path has to switch it off as well
    // as show the hint.
    TheTeams().FindTeams(text, {this, &UISearchTab::OnTeamsReady}, {this, [this] {
                                                                        ShowWaitBlock(false);
                                                                        TellThatNobodyAnswers();
                                                                    }});
}

void UISearchTab::OnTeamsReady(const std::vector<TeamItem>& teams) {
    // Only the opening list is sorted by friends and rating; found teams keep the server's order.
    if (searchInput->GetText().empty()) return UILeadersTab::OnTeamsReady(teams);
    ClearTab();
    ShowWaitBlock(false);
    uiTeams->Show(teams);
    noTeamsText->SetActive(teams.empty());
}

} // namespace Teams
