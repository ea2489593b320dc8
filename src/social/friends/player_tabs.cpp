/*
 * Fills the lists of players and friends, best rating first, and opens the tabs that hold them.
 * Opening a tab asks the teams controller for data; the rows come back through its events, to
 * which InitTab subscribes, so InitTab has to run before an answer can be shown. Both lists end in
 * SpawnTopPlayerItems, which sorts and shows them. The friends' tab listens to an event of its own
 * and adds the player's row to what it gets.
 */
#include "social/friends/player_tabs.h"

#include "core/game/game_controller.h"
#include "network/server/game_server.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "social/friends/friends_platform.h"
#include "social/teams/teams_controller.h"
#include "story/quests/quest_system.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

static Teams::TeamsController& PlayersTeams() { return *Game()->TeamsController(); }

// ---- Players

void UIPlayersTab::Describe(ClassInfo<UIPlayersTab>& c) {
    c.Base<Component>();
    FIELDS(c, players, waitBlock);
}

bool UIPlayersTab::IsAvailable() const { return PlayersTeams().IsAvailable(); }

void UIPlayersTab::InitTab() {
    PlayersTeams().OnGotTopPlayers.Add(this, [this](const auto& list) { SpawnTopPlayerItems(list); });
}

void UIPlayersTab::OpenTab() {
    if (PlayersTeams().TeamsUIService.IsStopped()) return;
    Object().SetActive(true);
    // Rows from an earlier opening stay visible while new ones are fetched, so the wait block is
    // only for an empty list.
    waitBlock->SetActive(players->Origins().empty());
    Ask();
}

void UIPlayersTab::Ask() {
    PlayersTeams().GetTopPlayersData({this, [this] { waitBlock->SetActive(false); }});
}

void UIPlayersTab::SpawnTopPlayerItems(std::vector<Teams::Network::TopPlayerData> list) {
    // Stable, so equal ratings keep their order: friends with 30 and 50 and then the player with
    // 50 become 50, player, 30.
    std::ranges::stable_sort(list, std::greater(), &Teams::Network::TopPlayerData::rating);
    waitBlock->SetActive(false);
    players->Show(std::move(list));
}

// ---- Friends

void UIFriendsTab::Describe(ClassInfo<UIFriendsTab>& c) {
    c.Base<UIPlayersTab>();
    FIELDS(c, connectBlock, friendsBlock, comingSoonBlock, comingSoon);
    METHODS(c, OnFBConnectButtonClick, OnInviteButtonClick);
}

void UIFriendsTab::InitTab() {
    PlayersTeams().OnGotFriendsPlayers.Add(this, [this](const auto& friends) {
        // A copy, because the event's list is const and the player's own row has to go in.
        std::vector<Teams::Network::TopPlayerData> list = friends;
        list.push_back(Me());
        SpawnTopPlayerItems(std::move(list));
    });
}

void UIFriendsTab::OpenTab() {
    if (comingSoonBlock) comingSoonBlock->SetActive(comingSoon);
    if (!comingSoon) SetupPartsByFB(OverTheFence().IsLoggedIn());
    UIPlayersTab::OpenTab();
}

void UIFriendsTab::SetupPartsByFB(bool isLoggedIn) {
    connectBlock->SetActive(!isLoggedIn);
    friendsBlock->SetActive(isLoggedIn);
}

// Until others are known the player leads alone, by the name that he has now.
void UIFriendsTab::Ask() {
    const Teams::Network::TopPlayerData me = Me();
    std::vector<Teams::Network::TopPlayerData> list = players->Origins();
    // The player's old row goes first, or he would stand there twice after a second opening, once
    // with an outdated name and rating.
    std::erase_if(list, [&me](const auto& one) { return one.id == me.id; });
    list.push_back(me);
    SpawnTopPlayerItems(std::move(list));
    PlayersTeams().GetPlayersFbFriendsData();
}

Teams::Network::TopPlayerData UIFriendsTab::Me() {
    Teams::Network::TopPlayerData me;
    me.id = std::atoi(GameServer::Instance().GetActualId().c_str());
    me.name = Game()->GetUserInput("name");
    me.aid = Save()->Progress()->avatarId;
    me.fbid = OverTheFence().UserId();
    me.day = QuestSystem::Instance()->GetCurrentDayNumber();
    me.rating = Save()->Progress()->totalCollectedItemsCount;
    // Without a team, `tn` and `tid` keep their defaults.
    if (const auto& team = PlayersTeams().CurrentTeam()) {
        me.tn = team->name;
        me.tid = team->id;
    }
    return me;
}

void UIFriendsTab::OnFBConnectButtonClick() { OverTheFence().TryLoginToFB({this, &UIFriendsTab::FbLoginCallBack}); }

void UIFriendsTab::FbLoginCallBack(bool success) {
    // The answer may come after the tab was left, and must not open it again. If it is still
    // active, opening it anew swaps the blocks and asks for the friends.
    if (success && IsActive()) OpenTab();
}

void UIFriendsTab::OnInviteButtonClick() { Windows()->GetWindow(UIConstants::DIALOG_INVITATION_DIALOG)->Open(); }

// ---- Both

void UIMainTopTab::Describe(ClassInfo<UIMainTopTab>& c) {
    c.Base<Component>();
    FIELDS(c, topTabGroup);
}

bool UIMainTopTab::IsAvailable() const { return PlayersTeams().IsAvailable(); }

void UIMainTopTab::OpenTab() {
    if (PlayersTeams().TeamsUIService.IsStopped()) return;
    Object().SetActive(true);
    topTabGroup->OpenTab(0);
}
