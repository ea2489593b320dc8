/*
 * Edits what a team says of itself, and sends it to found a team or to change one. The form holds
 * the text fields and the chosen type, day and badge; each change runs through UpdateView, which
 * redraws it and raises OnChange with whether the input will do. The windows switch their buttons
 * by that event, while the pages ask WhyNot when tapped. Founding from the window goes through a
 * connection check, the form's check and the price before the controller is asked; editing needs
 * only the form's check.
 */
#include "social/teams/windows/team_form.h"

#include "core/game/game_controller.h"
#include "data/connection/internet_reachability_check.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/flights/flight_space.h"
#include "engine/text/pieces.h"
#include "engine/text/unicode.h"
#include "engine/ui/control.h"
#include "engine/ui/input_field.h"
#include "sdk/overlays/support/text_manager.h"
#include "shop/bank/bank_parameters.h"
#include "social/censor/censor.h"
#include "social/settings/service_dialogs.h"
#include "social/teams/teams_controller.h"
#include "social/teams/windows/badge_dialogs.h"
#include "social/teams/windows/join_reactions.h"
#include "story/quests/quest_system.h"
#include "ui/popups/tooltips.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace Teams {

// ---- What it says

void TeamForm::Describe(ClassInfo<TeamForm>& c) {
    c.Base<Component>();
    FIELDS(c, teamNameInput, descriptionInput, teamNameText, teamTypeText, necessaryDayText, badgeIcon, badgeBack);
    METHODS(c, OnChooseBadgeButtonClick, OnNextTypeButtonClick, OnPrevTypeButtonClick, OnNextNecessaryDayClick,
            OnPrevNecessaryDayClick);
}

void TeamForm::OnStarted() {
    teamNameInput->characterLimit = MAX_TEAM_NAME_SYMBOLS;
    teamNameInput->validate = &UserInputDialog::OnlyLetters;
    descriptionInput->Get<QuillonSDK::InputFieldManager>()->SetData(TheTeams().Emoji());
    // Typing in either field redraws the form and judges it anew.
    for (const Ref<engine::InputField>& field : {teamNameInput, descriptionInput})
        field->onChange.Add(this, [this](const std::string&) { UpdateView(); });
}

// The type chosen last survives the clearing, and the day goes back to the lowest allowed one.
// What isn't named here takes the default of the struct.
void TeamForm::Clear() { Fill({.teamType = TeamType, .minMatch3Level = TheTeams().minDayLimit}); }

void TeamForm::Fill(const TeamItem& team) {
    // The values go by position: name, badge, description, type, day. Data() keeps the same order.
    Fill({team.name, team.badge, team.description, int(team.type), team.minGameDay});
}

void TeamForm::Fill(const Network::CreateTeamData& team) {
    // Set quietly, so that onChange doesn't judge a half-filled form; the one UpdateView at the
    // end does it when all values are in.
    teamNameInput->SetTextQuietly(team.teamName);
    descriptionInput->SetTextQuietly(team.description);
    TeamType = team.teamType;
    NecessaryDay = team.minMatch3Level;
    SelectedBadge = team.avatarId;
    UpdateView();
}

Network::CreateTeamData TeamForm::Data() const {
    return {std::string(engine::Trim(teamNameInput->GetText())), SelectedBadge,
            std::string(engine::Trim(descriptionInput->GetText())), TeamType, NecessaryDay};
}

// Gives the first reason found: bad words in the name, then in the description, then a name too
// short. The length is counted in characters after trimming, as Data() sends it, so " ab " counts
// as 2 and is refused while "abc" passes.
const char* TeamForm::WhyNot() const {
    if (BadWordController::HasBadWord(teamNameInput->GetText())) return "Club.CantCreateBadWordsTitle";
    if (BadWordController::HasBadWord(descriptionInput->GetText())) return "Club.CantCreateBadWordsDescription";
    const size_t letters = engine::CountCharacters(engine::Trim(teamNameInput->GetText()));
    return letters < MIN_TEAM_NAME_SYMBOLS ? "Club.CantCreateNotEnough" : nullptr;
}

void TeamForm::UpdateView() {
    // Not every layout has a separate text for the name.
    if (teamNameText) teamNameText->SetText(teamNameInput->GetText());
    teamTypeText->SetText(TeamText(TeamType == 0 ? "Teams.TeamType.Opened" : "Teams.TeamType.Closed"));
    necessaryDayText->SetText(std::to_string(NecessaryDay));
    TheTeams().ShowBadge(SelectedBadge, badgeBack, badgeIcon);
    // Raised even when the verdict is the same as before, so a listener may set its buttons each
    // time without remembering their state.
    OnChange.Raise(!WhyNot());
}

void TeamForm::TurnType() {
    // Swaps 0 and 1, which is why the next and previous buttons can both call it.
    TeamType = 1 - TeamType;
    UpdateView();
}

void TeamForm::TurnDay(int by) {
    const int last = Assets::Scripts::Quests::QuestSystem::Instance()->GetTotalDaysCount();
    // std::clamp needs an upper bound not below the lower one, hence the max. With a limit of 5
    // and only 3 days in the story both bounds are 5, and the day stays 5. With 40 days, one step
    // up from 40 stays at 40.
    NecessaryDay = std::clamp(NecessaryDay + by, TheTeams().minDayLimit, std::max(last, TheTeams().minDayLimit));
    UpdateView();
}

void TeamForm::OnChooseBadgeButtonClick() {
    TeamBadgeBackSelectionDialog::Choose({this, [this](int badge) {
                                              SelectedBadge = badge;
                                              UpdateView();
                                          }});
}

// ---- A new team

// Whoever has too few coins comes to the bank.
static bool CanPayForTeam() {
    // Only compares and takes nothing; having exactly the price is enough.
    const Price& price = TheTeams().createTeamPrice;
    if (Game()->CurrencyGetter()->GetCurrency(CrossCurrency::Coins) >= price.value) return true;
    if (price.currencyType == SoftCurrencyType::Coins)
        Windows()
            ->GetWindow(UIConstants::DIALOG_BANK)
            ->OpenAsLast({}, {SourceParameters{"default", "TeamCreateDialog"}, true});
    return false;
}

static void TellWhetherFounded(bool isFounded) {
    if (isFounded) FlightSpace::Sound("ui_task_get");
    if (!isFounded) Hint("Teams.NameTaken");
}

void TeamCreateDialog::Describe(ClassInfo<TeamCreateDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, form, createTooltipPlacement, createTeamButton, createTeamInnactive, createButton);
    METHODS(c, OnCreateTeamButtonClick, OnCreateLockedButton);
}

void TeamCreateDialog::OnCreateDialog() {
    // Either price may be absent from the layout. The edit window overrides this method with an
    // empty one, as it shows no price.
    for (const Ref<UIPrice>& price : {createTeamButton, createTeamInnactive})
        if (price) price->Refresh(TheTeams().createTeamPrice);
}

void TeamCreateDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Listens before Clear, because the UpdateView inside Clear raises OnChange and thereby puts
    // the buttons in their first state.
    form->OnChange.Add(this, &TeamCreateDialog::OnFormChanged);
    form->Clear();
    // An earlier tap may have left the button switched off while its check was running.
    if (createButton) createButton->SetInteractable(true);
}

void TeamCreateDialog::SwitchCreateButtons(bool lock) {
    createTeamButton->Object().SetActive(!lock);
    createTeamInnactive->Object().SetActive(lock);
}

void TeamCreateDialog::OnCreateLockedButton() {
    // If the form has become fine meanwhile, there is no reason to give and no tooltip appears.
    if (const char* why = form->WhyNot()) TextTooltipDialog::Explain(*createTooltipPlacement, why, "Journal");
}

void TeamCreateDialog::OnCreateTeamButtonClick() {
    // Off until the check answers, so that a second tap doesn't start another check.
    createButton->SetInteractable(false);
    InternetReachabilityCheck(0.25f, 2.5f, {this, &TeamCreateDialog::CreateTeamAfterConnectionCheck})
        .CheckReachability(true);
}

void TeamCreateDialog::CreateTeamAfterConnectionCheck(bool isConnected) {
    createButton->SetInteractable(true);
    if (!IsOpened()) return; // it was closed meanwhile, or has founded the team and takes a second tap on its way out
    if (!isConnected) return TextTooltipDialog::Explain(*createTooltipPlacement, "Teams.NoInternet", "Journal");
    // Judged again here, as the player could go on typing while the connection was checked. The
    // price comes last, so nobody is sent to the bank for a name that won't do.
    if (form->WhyNot()) return OnCreateLockedButton();
    if (!CanPayForTeam()) return;
    // The lambda keeps its own copy of the input, since Open clears the form through OnOpen. Fill
    // must therefore follow Open. The window comes back only if the notice board is still open;
    // the sound or the hint comes either way.
    TheTeams().CreateTeam(form->Data(), {this, [this, typed = form->Data()](bool isFounded) {
                                             if (!isFounded && Windows()->IsOpened(UIConstants::DIALOG_TEAMS_TAB)) {
                                                 Open();
                                                 form->Fill(typed); // only the name has to be another one
                                             }
                                             TellWhetherFounded(isFounded);
                                         }});
    // Closes without waiting for the server's answer, which the callback above deals with.
    Close();
}

// ---- The team anew

void TeamEditDialog::Describe(ClassInfo<TeamEditDialog>& c) {
    c.Base<TeamCreateDialog>();
    FIELDS(c, saveButton, saveButtonInnactive);
    METHODS(c, OnSaveTeamButtonClick, OnLeaveTeamButtonClick);
}

void TeamEditDialog::OnOpen(const Params& param) {
    TeamCreateDialog::OnOpen(param);
    // After the base has cleared the form, the team's own values go in; without a team it stays
    // cleared.
    if (const auto& team = TheTeams().CurrentTeam()) form->Fill(*team);
}

// Reached through the base's OnFormChanged, so the edit window switches its save buttons and
// leaves the create ones alone.
void TeamEditDialog::SwitchCreateButtons(bool lock) {
    saveButton->SetActive(!lock);
    saveButtonInnactive->SetActive(lock);
}

void TeamEditDialog::OnSaveTeamButtonClick() {
    if (form->WhyNot()) return OnCreateLockedButton();
    TheTeams().UpdateTeam(form->Data(), {this, [this] {
                                             // The answer may come after the player has closed the
                                             // window himself.
                                             if (IsOpened()) Close();
                                         }}); // else what he typed is still there
}

void TeamEditDialog::OnLeaveTeamButtonClick() { AskToLeaveTeam({this, &TeamEditDialog::Close}); }

// ---- As pages

void UICreateTeamTab::Describe(ClassInfo<UICreateTeamTab>& c) {
    c.Base<Component>();
    FIELDS(c, form);
    METHODS(c, OnCreateTeamButtonClick);
}

void UICreateTeamTab::OpenTab() {
    Object().SetActive(true);
    form->Clear();
}

void UICreateTeamTab::OnCreateTeamButtonClick() {
    // The order matters: a form that won't do stops here before CanPayForTeam could open the bank.
    if (!form->WhyNot() && CanPayForTeam()) TheTeams().CreateTeam(form->Data(), TellWhetherFounded);
}

void UIMyTeamEditTab::Describe(ClassInfo<UIMyTeamEditTab>& c) {
    c.Base<UICreateTeamTab>();
    METHODS(c, OnSaveTeamButtonClick);
}

void UIMyTeamEditTab::OpenTab() {
    UICreateTeamTab::OpenTab();
    // Must follow the base's OpenTab, whose Clear would wipe these values.
    if (const auto& team = TheTeams().CurrentTeam()) form->Fill(*team);
}

void UIMyTeamEditTab::OnSaveTeamButtonClick() {
    if (!form->WhyNot()) TheTeams().UpdateTeam(form->Data());
}

} // namespace Teams
