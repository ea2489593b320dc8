#pragma once
#include "prelude.h"

class TabGroup;
namespace engine {
class Text;
class Toggle;
} // namespace engine

// One page of a group; it may hold a group of its own.
struct ITab {
    virtual ~ITab() = default;
    std::string id;
    bool isOpened = false;
    Ref<TabGroup> parentGroup;

    virtual bool IsAvailable() const { return true; }
    virtual void InitTab() {}
    virtual void UpdateTab() {}
    virtual void OpenTab() = 0;
    virtual void CloseTab() = 0;
};

// Tabs of which one at most is open. An id or index that it doesn't have changes nothing.
class TabGroup : public Component {
public:
    static void Describe(ClassInfo<TabGroup>& c);
    Event<Ref<ITab>> OnTabAdded, OnTabRemoved, OnTabOpened, OnTabClosed;

    // Takes the tabs that lie right below `tabsRoot`; once.
    virtual void Init();
    virtual void AddTab(const Ref<ITab>& tab);
    virtual void RemoveTab(const Ref<ITab>& tab);
    virtual void UpdateTabs();

    // All others are closed first, open or not.
    virtual void OpenTab(int index);
    void OpenTab(const std::string& id) { OpenTab(IndexOf(id)); }
    virtual void OpenActiveTab() {}
    void CloseTab(int index);
    void CloseTab(const std::string& id) { CloseTab(IndexOf(id)); }
    void CloseAll();

    Ref<ITab> GetTab(int index) const { return size_t(index) < tabs.size() ? tabs[index] : nullptr; }
    Ref<ITab> GetTab(const std::string& id) const { return GetTab(IndexOf(id)); }
    int GetCurrentOpenedTab() const; // -1 for none
    bool IsTabOpened(int index) const { return GetTab(index) && tabs[index]->isOpened; }
    bool IsTabOpened(const std::string& id) const { return IsTabOpened(IndexOf(id)); }

protected:
    int IndexOf(const std::string& id) const;
    int IndexOf(const Ref<ITab>& tab) const;
    std::vector<Ref<ITab>> tabs;

private:
    Ref<SceneObject> tabsRoot;
};

// A toggle with a label for each of its two looks.
class AdvancedToggle : public Component {
public:
    static void Describe(ClassInfo<AdvancedToggle>& c);
    Ref<engine::Toggle> toggle;
    Ref<engine::Text> backgroundText, checkmarkText;
};

// With a toggle for each tab, in the same order; those that the layout doesn't have are copies of a template.
class ToggleTabGroup : public TabGroup {
public:
    static void Describe(ClassInfo<ToggleTabGroup>& c);
    void Init() override;
    void AddTab(const Ref<ITab>& tab) override;
    void RemoveTab(const Ref<ITab>& tab) override;
    void UpdateTabs() override;
    void OpenTab(int index) override;
    using TabGroup::OpenTab;
    void OpenActiveTab() override;
    Ref<AdvancedToggle> GetToggleByTab(const Ref<ITab>& tab) const;

private:
    void WireToggle(size_t index);
    void UpdateToggles();

    Ref<SceneObject> toggleRoot;
    Ref<AdvancedToggle> toggleTemplate;
    std::vector<Ref<AdvancedToggle>> toggles;
};
