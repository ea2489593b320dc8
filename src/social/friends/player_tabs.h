#pragma once
#include "social/teams/lists/team_rows.h"
#include "ui/lists/long_list.h"
#include "ui/tabs/tab_group.h"

// The pages that say who is best, in the teams' window.

class UITopPlayers : public LongList<Teams::UITeamTopPlayerItem, Teams::Network::TopPlayerData> {
public:
    static void Describe(ClassInfo<UITopPlayers>& c) {
        c.Base<LongList<Teams::UITeamTopPlayerItem, Teams::Network::TopPlayerData>>();
    }
};

// Those who have found most.
class UIPlayersTab : public Component, public ITab {
public:
    static void Describe(ClassInfo<UIPlayersTab>& c);
    bool IsAvailable() const override;
    void InitTab() override;
    void OpenTab() override;
    void CloseTab() override { Object().SetActive(false); }

protected:
    virtual void Ask();
    void SpawnTopPlayerItems(std::vector<Teams::Network::TopPlayerData> players);
    Ref<UITopPlayers> players;
    Ref<SceneObject> waitBlock;
};

// The player's friends, and whoever he knows from the social network. From here he invites others.
class UIFriendsTab : public UIPlayersTab {
public:
    static void Describe(ClassInfo<UIFriendsTab>& c);
    void InitTab() override;
    void OpenTab() override;
    void OnFBConnectButtonClick();
    void OnInviteButtonClick();

protected:
    void Ask() override;

private:
    void FbLoginCallBack(bool success);
    void SetupPartsByFB(bool isLoggedIn);
    static Teams::Network::TopPlayerData Me();
    Ref<SceneObject> connectBlock, friendsBlock, comingSoonBlock;
    bool comingSoon = false;
};

// Holds those pages.
class UIMainTopTab : public Component, public ITab {
public:
    static void Describe(ClassInfo<UIMainTopTab>& c);
    bool IsAvailable() const override;
    void InitTab() override { topTabGroup->Init(); }
    void OpenTab() override;
    void CloseTab() override { Object().SetActive(false); }

private:
    Ref<TabGroup> topTabGroup;
};
