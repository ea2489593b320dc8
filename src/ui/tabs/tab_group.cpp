/*
 * Keeps a list of tabs, opens one while closing the rest, and tells listeners through events.
 * Callers name a tab by index or id; both end in GetTab, where an unknown one becomes null and
 * nothing happens. ToggleTabGroup pairs a tab with the toggle at the same index, so the two lists
 * have to stay in step. A toggle switched on calls OpenTab, which in turn sets the toggles. Init
 * comes first, as it collects the tabs and wires their toggles.
 */
#include "ui/tabs/tab_group.h"

#include "engine/ui/text.h"
#include "engine/ui/toggle.h"

void TabGroup::Describe(ClassInfo<TabGroup>& c) {
    c.Base<Component>();
    FIELDS(c, tabsRoot);
}

void TabGroup::Init() {
    for (const SceneObject* child : tabsRoot->Children())
        if (const Ref<ITab> tab = child->Get<ITab>()) tabs.push_back(tab);
    // A second pass, so that the group is whole before the first InitTab runs. InitTab must not
    // add or remove tabs, as this loop walks the list itself.
    for (const Ref<ITab>& tab : tabs) {
        tab->parentGroup = this;
        tab->InitTab();
    }
}

void TabGroup::AddTab(const Ref<ITab>& tab) {
    if (IndexOf(tab) >= 0) return;
    tabs.push_back(tab);
    OnTabAdded.Raise(tab);
}

void TabGroup::RemoveTab(const Ref<ITab>& tab) {
    if (std::erase(tabs, tab)) OnTabRemoved.Raise(tab);
}

void TabGroup::UpdateTabs() {
    for (const Ref<ITab>& tab : tabs) tab->UpdateTab();
}

void TabGroup::OpenTab(int index) {
    const Ref<ITab> tab = GetTab(index);
    if (!tab) return;
    for (int other = 0; other < int(tabs.size()); ++other)
        if (other != index) CloseTab(other);
    tab->OpenTab();
    // Set after the tab's own OpenTab, which still sees false; listeners of OnTabOpened see true.
    tab->isOpened = true;
    OnTabOpened.Raise(tab);
}

void TabGroup::CloseTab(int index) {
    const Ref<ITab> tab = GetTab(index);
    if (!tab) return;
    tab->CloseTab();
    tab->isOpened = false;
    // Raised for tabs that were not open too: with three tabs, OpenTab(1) raises it for 0 and 2.
    OnTabClosed.Raise(tab);
}

void TabGroup::CloseAll() {
    for (int index = 0; index < int(tabs.size()); ++index) CloseTab(index);
}

int TabGroup::GetCurrentOpenedTab() const {
    for (int index = 0; index < int(tabs.size()); ++index)
        if (tabs[index]->isOpened) return index;
    return -1;
}

int TabGroup::IndexOf(const std::string& id) const {
    const auto found = std::find_if(tabs.begin(), tabs.end(), [&](const Ref<ITab>& tab) { return tab->id == id; });
    return found == tabs.end() ? -1 : int(found - tabs.begin());
}

int TabGroup::IndexOf(const Ref<ITab>& tab) const {
    const auto found = std::find(tabs.begin(), tabs.end(), tab);
    return found == tabs.end() ? -1 : int(found - tabs.begin());
}

// ---- With toggles

void AdvancedToggle::Describe(ClassInfo<AdvancedToggle>& c) {
    c.Base<Component>();
    FIELDS(c, toggle, backgroundText, checkmarkText);
}

void ToggleTabGroup::Describe(ClassInfo<ToggleTabGroup>& c) {
    c.Base<TabGroup>();
    FIELDS(c, toggleRoot, toggleTemplate, toggles);
}

void ToggleTabGroup::Init() {
    TabGroup::Init();
    for (size_t index = 0; index < tabs.size(); ++index) WireToggle(index);
}

// A toggle knows its tab, not its place: tabs before it may go.
void ToggleTabGroup::WireToggle(size_t index) {
    if (index >= toggles.size()) toggles.push_back(Clone(*toggleTemplate, toggleRoot.Get()));
    toggles[index]->Object().SetActive(true);
    toggles[index]->toggle->SetInteractable(tabs[index]->IsAvailable());
    toggles[index]->toggle->onChange.Add(this, [this, tab = tabs[index]](bool on) {
        if (on) OpenTab(IndexOf(tab));
    });
}

void ToggleTabGroup::AddTab(const Ref<ITab>& tab) {
    // The base skips a duplicate by itself, but WireToggle would then wire the last toggle a
    // second time.
    if (IndexOf(tab) >= 0) return;
    TabGroup::AddTab(tab);
    WireToggle(tabs.size() - 1);
}

void ToggleTabGroup::RemoveTab(const Ref<ITab>& tab) {
    // Looked up first, because the toggle is found by the tab's index, which is gone once the base
    // has removed the tab.
    if (const Ref<AdvancedToggle> toggle = GetToggleByTab(tab)) {
        std::erase(toggles, toggle);
        toggle->Object().Destroy();
    }
    TabGroup::RemoveTab(tab);
}

void ToggleTabGroup::UpdateTabs() {
    TabGroup::UpdateTabs();
    UpdateToggles();
}

void ToggleTabGroup::OpenTab(int index) {
    // Without this, an unknown index would match no toggle and switch them all off.
    if (!GetTab(index)) return;
    TabGroup::OpenTab(index);
    for (size_t i = 0; i < tabs.size(); ++i) toggles[i]->toggle->SetOnQuietly(int(i) == index);
    UpdateToggles();
}

void ToggleTabGroup::UpdateToggles() {
    for (size_t i = 0; i < tabs.size(); ++i) toggles[i]->toggle->SetInteractable(tabs[i]->IsAvailable());
}

void ToggleTabGroup::OpenActiveTab() {
    // The first match wins: with toggles 1 and 2 on, OpenTab(1) switches 2 off before the loop
    // gets there.
    for (size_t i = 0; i < tabs.size(); ++i)
        if (tabs[i]->IsAvailable() && toggles[i]->toggle->IsOn()) OpenTab(int(i));
}

Ref<AdvancedToggle> ToggleTabGroup::GetToggleByTab(const Ref<ITab>& tab) const {
    // An unknown tab has index -1, which as size_t is past the end, so the result is null.
    return size_t(IndexOf(tab)) < toggles.size() ? toggles[IndexOf(tab)] : nullptr;
}
