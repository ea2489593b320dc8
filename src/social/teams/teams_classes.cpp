/*
 * Registers the teams' classes by name and gives journeys and testers their ways in.
 * AddTeamsClasses is the entry: it adds the classes, then the testers' list, then the questions
 * about the team and its notes and the step that taps a row by its words. Questions about notes
 * read the data behind the board's list, while the step looks at what the active windows show, so
 * the two can differ for the same note.
 */
#include "social/teams/teams_classes.h"

#include "core/game/game_controller.h"
#include "devtools/cheats/asleep.h"
#include "engine/app/journey.h"
#include "social/teams/founding.h"
#include "social/teams/lists/team_lists.h"
#include "social/teams/team_button.h"
#include "social/teams/teams_controller.h"
#include "social/teams/test_teams_requests.h"
#include "social/teams/wall/chat_tab.h"
#include "social/teams/wall/energy_notes.h"
#include "social/teams/windows/badge_dialogs.h"
#include "social/teams/windows/small_team_dialogs.h"
#include "social/teams/windows/team_form.h"
#include "social/teams/windows/team_info_dialog.h"
#include "social/teams/windows/teams_tab_dialog.h"
#include "ui/windows/ui_main_controller.h"

#include <ranges>

using namespace Teams;
using engine::Journey;

// The names are plain strings, so renaming a class leaves its entry as it was. Here they go
// without a namespace; the two in AddTeamsClasses that begin with "Teams." have it as part of the
// name.
static void AddWindowsAndRows() {
    Classes::Add<UIChatJoinRejectMessageItem>("UIChatJoinRejectMessageItem");
    Classes::Add<UIChatJoinRequestItem>("UIChatJoinRequestItem");
    Classes::Add<UIChatJsonTextMessageItem>("UIChatJsonTextMessageItem");
    Classes::Add<UIChatLivesGetMessageItem>("UIChatLivesGetMessageItem");
    Classes::Add<UIChatLivesHelpMessageItem>("UIChatLivesHelpMessageItem");
    Classes::Add<UIChatMessages>("UIChatMessages");
    Classes::Add<UIChatTab>("UIChatTab");
    Classes::Add<UIChatTextMessageItem>("UIChatTextMessageItem");

    Classes::Add<TeamList>("TeamList");
    Classes::Add<UIJoinRequestItem>("UIJoinRequestItem");
    Classes::Add<UILeadersTab>("UILeadersTab");
    Classes::Add<UISearchTab>("UISearchTab");
    Classes::Add<UITeamItem>("UITeamItem");
    Classes::Add<UITeamMemberItem>("UITeamMemberItem");
    Classes::Add<UITeamMembersScroll>("UITeamMembersScroll");
    Classes::Add<UITeamTopPlayerItem>("UITeamTopPlayerItem");
    Classes::Add<UITeamsTab>("UITeamsTab");

    Classes::Add<TeamBadgeBackSelectionDialog>("TeamBadgeBackSelectionDialog");
    Classes::Add<TeamBadgeSelectionDialog>("TeamBadgeSelectionDialog");
    Classes::Add<TeamCreateDialog>("TeamCreateDialog");
    Classes::Add<TeamEditDialog>("TeamEditDialog");
    Classes::Add<TeamForm>("TeamForm");
    Classes::Add<TeamItemInfoDialog>("TeamItemInfoDialog");
    Classes::Add<TeamLockedDialog>("TeamLockedDialog");
    Classes::Add<TeamNewLeaderDialog>("TeamNewLeaderDialog");
    Classes::Add<TeamRemovedDialog>("TeamRemovedDialog");
    Classes::Add<TeamSearchDialog>("TeamSearchDialog");
    Classes::Add<TeamServiceDialog>("TeamServiceDialog");
    Classes::Add<TeamsTabDialog>("TeamsTabDialog");
    Classes::Add<UICreateTeamTab>("UICreateTeamTab");
    Classes::Add<UIMainTeamsTab>("UIMainTeamsTab");
    Classes::Add<UIMyTeamEditTab>("UIMyTeamEditTab");
    Classes::Add<UIMyTeamTab>("UIMyTeamTab");
    Classes::Add<UIMyTeamViewTab>("UIMyTeamViewTab");
    Classes::Add<UITeamBadgeItem>("UITeamBadgeItem");
    Classes::Add<UITeamHUDButton>("UITeamHUDButton");
}

// ---- Journeys

static bool IsInTeam(const std::string& name) {
    // The word "none" is taken for having no team; any other has to be the team's whole name,
    // letter for letter.
    const auto& team = TheTeams().CurrentTeam();
    return name == "none" ? !team : team && team->name == name;
}

// "TeamTabDialog" is the window's name, which differs by a letter from the class TeamsTabDialog.
// The list is looked up anew on each call, so no reference outlives a window.
static Ref<UIChatMessages> Wall() { return Windows()->GetWindow("TeamTabDialog")->GetInChildren<UIChatMessages>(); }

// Searches the raw text of all notes, in sight or not. A request for energy therefore matches by
// its JSON, such as the name in it, and not by the words its row shows.
static bool HangsThere(const std::string& words) {
    return std::ranges::any_of(Wall()->Origins(),
                               [&](const ChatMessageItem& note) { return note.text.find(words) != note.text.npos; });
}

// What of an object and all below it is written on the screen.
static bool Says(const SceneObject& object, std::string_view words) {
    // What is switched off hides everything below it, so the search stops here and texts of hidden
    // children don't count.
    if (!object.IsActive()) return false;
    // Part of a text is enough, but capitals matter. An object whose own text doesn't match still
    // has its children searched.
    if (const auto text = object.Get<engine::Text>(); text && text->GetText().find(words) != std::string::npos)
        return true;
    return std::ranges::any_of(object.Children(), [&](const SceneObject* child) { return Says(*child, words); });
}

// Goes through the active windows from the end of their list, so if two show the same words, the
// later one wins. Only the direct children of a list count as rows, however deep the words sit in
// them.
static Ref<SceneObject> RowThatSays(std::string_view words) {
    for (const Ref<BaseDialog>& window : std::views::reverse(Windows()->GetActiveWindows()))
        for (const Ref<RowsInSight>& list : window->Object().GetAllInChildren<RowsInSight>())
            for (SceneObject* row : list->Object().Children())
                if (Says(*row, words)) return row;
    // Throwing names the missing words and spares TapRow a check for null.
    throw std::runtime_error("no row in sight says " + std::string(words));
}

// All rows have the same name, so this one gets its own for a moment.
static Routine TapRow(std::string text) {
    // "Anna / Join" splits at 4: the row is the one that says "Anna", and the step becomes "tap
    // the_row/Join", from position 4 + 3. Without a slash the whole text is searched for and the
    // row itself is tapped. The text comes by value because the coroutine may go on after the
    // caller's string is gone.
    const size_t slash = text.find(" / ");
    const Ref<SceneObject> row = RowThatSays(text.substr(0, slash));
    // A copy, since the next line changes the name.
    const std::string name = row->Name();
    row->SetName("the_row");
    const std::string step = slash == text.npos ? "tap the_row" : "tap the_row/" + text.substr(slash + 3);
    Routine tapping = Journey::Play(step);
    // The row has to keep its new name until the tap is over, because the step finds it by that.
    co_await tapping;
    // The tap may have closed the window or rebuilt the list, so the old name goes back only if
    // the row is still there.
    if (row) row->SetName(name);
}

// ---- For testers

static void AddSleepingWindows() {
    Asleep::Add("All signs of a badge", "TeamBadgeSelectionDialog");
    Asleep::Add("A team founded on the board itself", [] {
        Windows()->GetWindow("TeamTabDialog")->Open();
        // The tab switches the group it belongs to, and not the window, to the page with index 1.
        Windows()->GetWindow("TeamTabDialog")->GetInChildren<UICreateTeamTab>(true)->parentGroup->OpenTab(1);
    });
    // The log has the answers.
    Asleep::Add("Ask the teams' server: found one", [] { TestTeamsRequests().CreateTeam(); });
    // Like the others here, this makes its own TestTeamsRequests, which ends with the statement,
    // so nothing held in that object carries over from one entry to the next.
    Asleep::Add("Ask the teams' server: leave", [] { TestTeamsRequests().ExitFromTeam(); });
    Asleep::Add("Ask the teams' server: join one", [] { TestTeamsRequests().JoinTeam(); });
    Asleep::Add("Ask the teams' server: who is in one", [] { TestTeamsRequests().TeamMembers(); });
    Asleep::Add("Ask the teams' server: find one", [] { TestTeamsRequests().FindTeam(); });
    Asleep::Add("Ask the teams' server: send somebody away", [] { TestTeamsRequests().KickMember(); });
}

// Call it before a journey uses "team", "notes", "note" or "row", as these words are unknown until
// then.
void AddTeamsClasses() {
    Classes::Add<TeamFounding>("TeamFounding");
    Classes::Add<TeamsController>("Teams.TeamsController");
    Classes::Add<UIChatMessageContainer>("Teams.UIChatMessageContainer");
    AddWindowsAndRows();
    AddSleepingWindows();
    Journey::AddQuestion("team", IsInTeam);
    // True only for the exact number: "3" fails with 2 notes and with 4. Text that doesn't start
    // with a number makes std::stoi throw.
    Journey::AddQuestion("notes",
                         [](const std::string& count) { return Wall()->Origins().size() == size_t(std::stoi(count)); });
    Journey::AddQuestion("note", HangsThere);
    // A long step, as TapRow is a routine that waits for another step to finish, while the
    // questions above answer at once.
    Journey::AddLongStep("row", TapRow);
}
