/*
 * Builds the testers' panel from the tables of CheatPages: a tab for each page, and controls
 * cloned from templates for the rows of the page shown. Choosing a tab, or enabling the panel
 * again, runs ShowPage, which destroys the old rows and makes new ones with current values. The
 * controls call the functions named in the table. Controls that work together, the quest list, its
 * switch and its field, are found by object name once the rows exist.
 */
#include "devtools/cheats/game_speed_control.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/text/number.h"
#include "engine/ui/canvas.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/input_field.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/toggle.h"
#include "story/quests/quest_system.h"

void GameSpeedControl::Describe(ClassInfo<GameSpeedControl>& c) {
    c.Base<Component>();
    FIELDS(c, tab, button, field, choice, toggle, page);
}

bool GameSpeedControl::IsCheatsEnable() { return ResourceManager::GetGeneralSettings()->CheatMode; }

void GameSpeedControl::OnStarted() {
    if (!IsCheatsEnable()) return Object().SetActive(false);
    const std::span<const CheatPage> pages = CheatPages();
    for (size_t i = 0; i < pages.size(); ++i) {
        const Ref<engine::Toggle> one = Clone(*tab, tab->Object().Parent());
        one->Object().SetName(pages[i].name);
        one->Object().SetActive(true);
        one->GetInChildren<engine::Text>(true)->SetText(pages[i].name);
        // Set quietly and before the listener is added, so that marking the first tab builds no
        // page; ShowPage below does it once.
        one->SetOnQuietly(i == shown);
        one->onChange.Add(this, [this, i](bool on) {
            // The tab that is left reports a change too, with false, and must not bring its page
            // back.
            if (on) ShowPage(i);
        });
    }
    ShowPage(shown);
}

void GameSpeedControl::OnEnabled() {
    if (const auto canvas = Object().Parent()->GetInParents<engine::Canvas>()) canvas->SetSortingLayer("Default");
    // Filled anew, with the values that hold now.
    if (page->Content() && page->Content()->Object().ChildCount()) ShowPage(shown);
}

void GameSpeedControl::OnDisabled() {
    if (const auto canvas = Object().Parent()->GetInParents<engine::Canvas>()) canvas->SetSortingLayer("MainUI");
}

// ---- Pages. Each is made anew when it is shown, so that it tells what is true now.

void GameSpeedControl::ShowPage(size_t index) {
    shown = index;
    const std::span<SceneObject* const> before = page->Content()->Object().Children();
    // Works on a copy, since destroying a row changes the list of children. They must go at once:
    // a row still there under the same name could be found by Control instead of its successor.
    for (SceneObject* row : std::vector(before.begin(), before.end())) row->DestroyNow();
    const CheatPage& chosen = CheatPages()[index];
    for (const CheatRow& row : chosen.rows) AddControl(row);
    // The list of jumps is a temporary that ends with this loop, so the handler takes its own copy
    // of go.
    if (chosen.jumps)
        for (const CheatJump& jump : chosen.jumps())
            AddRow(*button, jump.caption, jump.caption)
                .Get<engine::Button>()
                ->onClick.Add(Action<>(this, [this, go = jump.go] {
                    GetInParents<CheatsDialog>()->CloseImmediately();
                    go();
                }));
    // Comes after all rows are made, as it looks them up by name.
    LinkQuests();
    page->SetVerticalPosition(1);
}

// Each row template needs a child "caption" with a text. The name given here is what Control
// searches for.
SceneObject& GameSpeedControl::AddRow(const SceneObject& likeThis, const std::string& name,
                                      const std::string& caption) {
    SceneObject& row = *Clone(likeThis, &page->Content()->Object());
    row.SetName(name);
    row.SetActive(true);
    row.FindBelow("caption")->Get<engine::Text>()->SetText(caption);
    return row;
}

void GameSpeedControl::AddControl(const CheatRow& row) {
    if (const auto* run = std::get_if<void (*)()>(&row.does)) {
        AddRow(*button, row.name, row.caption).Get<engine::Button>()->onClick.Add(Action<>(this, *run));
    } else if (const auto* lever = std::get_if<CheatRow::Switch>(&row.does)) {
        const Ref<engine::Toggle> made = AddRow(*toggle, row.name, row.caption).GetInChildren<engine::Toggle>();
        // Shows the present state without calling set, which would apply the cheat merely by
        // opening the page.
        made->SetOnQuietly(lever->isOn());
        made->onChange.Add(this, [set = lever->set](bool on) { set(on); });
    } else if (const auto* choices = std::get_if<CheatRow::Choice>(&row.does)) {
        SceneObject& object = AddRow(*choice, row.name, row.caption);
        const Ref<SceneObject> apply = object.FindBelow("apply");
        // A list with no choose hides its apply button and is left unfilled here; its options
        // function is not called and may be null.
        apply->SetActive(choices->choose);
        if (!choices->choose) return;
        const Ref<engine::Dropdown> list = object.GetInChildren<engine::Dropdown>();
        list->SetOptions(choices->options());
        // The value is read at the click, so choose gets the index selected then.
        apply->Get<engine::Button>()->onClick.Add(
            Action<>(this, [list, choose = choices->choose] { choose(list->Value()); }));
    } else {
        SceneObject& object = AddRow(*field, row.name, row.caption);
        const Ref<engine::InputField> typed = object.GetInChildren<engine::InputField>();
        if (row.shown) typed->SetTextQuietly(row.shown());
        // Keeps a reference to row, so the tables behind CheatPages must live as long as the
        // controls.
        object.FindBelow("apply")->Get<engine::Button>()->onClick.Add(Action<>(this, [typed, &row] {
            const std::string text = typed->GetText();
            int number = 0;
            // A text action gets the input as typed, an int action gets it parsed: "777" arrives
            // as 777, while "abc" ends here and the action is not called.
            if (const auto* take = std::get_if<void (*)(const std::string&)>(&row.does))
                (*take)(text);
            else if (engine::ParseNumber(text, number))
                std::get<void (*)(int)>(row.does)(number);
            else
                return; // the field keeps what is no number
            if (row.manners != CheatRow::KeepsText) typed->SetText("");
        }));
    }
}

// ---- The list of quests, and the field that it fills

template <class T> Ref<T> GameSpeedControl::Control(const char* row) const {
    // Gives null when the shown page has no such row, which is how LinkQuests recognises pages
    // without quests.
    const Ref<SceneObject> object = page->Content()->Object().Find(row);
    return object ? object->GetInChildren<T>() : nullptr;
}

void GameSpeedControl::LinkQuests() {
    const auto quests = Control<engine::Dropdown>("questsDropdown");
    if (!quests) return;
    quests->onChange.Add(this, &GameSpeedControl::SelectQuest);
    // A page with questsDropdown must also have includeEventsQuests and goToQuest, as these two
    // are used unchecked.
    Control<engine::Toggle>("includeEventsQuests")->onChange.Add(this, &GameSpeedControl::SetQuestsToDropBox);
    SetQuestsToDropBox(false);
    // What is typed takes the place of the chosen one.
    const auto part = Control<engine::InputField>("goToQuest");
    part->validate = [part, quests](const std::string& text, int, char32_t typed) {
        // Clears the field when its text is exactly a listed id, as SelectQuest leaves it; a
        // half-typed part matches none and stays. The typed character is accepted either way.
        if (std::ranges::count(quests->Options(), text)) part->SetTextQuietly("");
        return typed;
    };
}

void GameSpeedControl::SetQuestsToDropBox(bool includeEventsQuests) {
    std::vector<std::string> ids;
    std::optional<int> available;
    if (includeEventsQuests) {
        // Packs with fewer than two quests are skipped, and so are completed quests.
        for (const auto& [id, pack] : QuestSystem::Instance()->eventPacks)
            if (pack->quests.size() >= 2)
                for (const Shared<Quest>& quest : pack->quests)
                    if (!quest->IsComplete()) ids.push_back(quest->id);
    } else {
        for (const auto& [id, quest] : QuestSystem::Instance()->allQuests) {
            if (quest->eventsQuest) continue;
            // Taken before the id is added, so the size is the index it will get: with three ids
            // listed, the first available quest is 3. Event quests are skipped earlier and do not
            // shift it.
            if (!available && quest->status == QuestState::Available) available = int(ids.size());
            ids.push_back(id);
        }
    }
    // Asked before the move below empties ids. An empty list selects nothing, since index 0 would
    // not exist, and the field keeps its text.
    const bool any = !ids.empty();
    Control<engine::Dropdown>("questsDropdown")->SetOptions(std::move(ids));
    if (any) SelectQuest(available.value_or(0));
}

void GameSpeedControl::SelectQuest(int questPos) {
    const auto quests = Control<engine::Dropdown>("questsDropdown");
    Control<engine::InputField>("goToQuest")->SetText(quests->Options().at(size_t(questPos)));
    // Quietly, because this method is itself the listener of the list's changes and would be
    // called again.
    quests->SetValueQuietly(questPos);
}
