#pragma once
#include "social/teams/lists/team_rows.h"
#include "ui/tabs/tab_group.h"

class BaseDialog;
namespace engine {
class InputField;
}

// Lists of teams: those that have room, the strongest, and what a search has found.
namespace Teams {

class TeamList : public LongList<UITeamItem, TeamItem> {
public:
    static void Describe(ClassInfo<TeamList>& c) { c.Base<LongList<UITeamItem, TeamItem>>(); }
    // After those in which the player has friends.
    void ShowStrongestFirst(std::vector<TeamItem> teams);
};

class UITeamsTab : public Component, public ITab {
public:
    static void Describe(ClassInfo<UITeamsTab>& c);
    void OpenTab() override;
    void CloseTab() override { Object().SetActive(false); }
    void OnSearchButtonClick();
    void OnCreateTeamButtonClick();
    void OnCloseCreateWindow() { createButton->SetActive(true); }

private:
    virtual void OnTeamsReady(const std::vector<TeamItem>& teams);
    Ref<TeamList> uiTeams;
    std::string teamTypeSearchKey; // what the server is asked for
    Ref<SceneObject> createButton;
};

class UILeadersTab : public Component, public ITab {
public:
    static void Describe(ClassInfo<UILeadersTab>& c);
    void InitTab() override { ShowWaitBlock(true); }
    void OpenTab() override;
    void CloseTab() override { Object().SetActive(false); }
    void OnOpenSearchButtonClick();

protected:
    virtual void OnTeamsReady(const std::vector<TeamItem>& teams);
    virtual void ShowWaitBlock(bool state);
    Ref<TeamList> uiTeams;

private:
    std::string teamTypeSearchKey;
    Ref<SceneObject> waitBlock;
};

// By name, in the server's order. Before anybody has searched, it shows teams with room.
class UISearchTab : public UILeadersTab {
public:
    static void Describe(ClassInfo<UISearchTab>& c);
    void InitTab() override {}
    void OnStarted() override;
    void CloseTab() override;
    void OnSearchButtonClick();

protected:
    void OnTeamsReady(const std::vector<TeamItem>& teams) override;

private:
    void ClearTab();
    Ref<engine::InputField> searchInput;
    Ref<SceneObject> noTeamsText;
};

} // namespace Teams
