#pragma once
#include "core/game/game_unit.h"
#include "economy/products/products_pack.h"
#include "location/customization/ui_price.h"
#include "sdk/support/emoji_service.h"
#include "social/teams/connection_guard.h"
#include "social/teams/team_model.h"
#include "social/teams/teams_game_server.h"
#include "story/conditions/condition_node.h"

class SpriteArraySO;
class TeamData;
namespace engine {
class Image;
}

namespace Teams {

class UIChatMessageContainer;

struct BadgeSprite {
    enum class Color { blue, green, violet, red };
    enum class Figure { pentagon, circle, shield, hexagon };
    static void Describe(ClassInfo<BadgeSprite>& c);
    Ref<engine::Sprite> sprite;
    Color color = Color::blue;
    Figure figure = Figure::pentagon;
};
void Describe(EnumNames<BadgeSprite::Color>& names);
void Describe(EnumNames<BadgeSprite::Figure>& names);

// The one place that knows the player's team, with its board. It asks the server, keeps a little in the save, and tells
// the windows; it lives as long as the process. While the HUD leads to no team (`onlyForQA`), it asks nothing.
class TeamsController : public engine::Asset, public IGameUnit {
public:
    static constexpr int TEAM_REQUEST_LIMIT_HOURS = 168, TEAM_ID_KICKED_FROM = -1, LEFT_TEAM_SELF = 0,
                         LEFT_TEAM_BY_KICK = 1;
    static void Describe(ClassInfo<TeamsController>& c);

    void Init();
    const std::string& ServerId() const; // the player's
    TeamsUIServiceHelper TeamsUIService;
    bool IsAvailable();                // it has been in a team, or the conditions hold
    int FirstDay() const;              // of the story on which they may hold; 0 if none is named
    bool IsHUDButtonAvailable() const; // whether the HUD leads to teams
    void OnGameStart() override;       // asks for the player's team
    void OnGameReset() override {}
    void OnGameEvent(const GameEventArgs& args) override;

    // ---- The player's team
    const Shared<MyTeamItem>& CurrentTeam() const { return currentTeam; }
    int TeamId() const { return currentTeam ? currentTeam->id : 0; }
    int MembersCount() const { return currentTeam ? currentTeam->MembersCount : 0; }
    bool IsCreator() const; // leads it
    // With its notes. At most once a minute; the callback comes only if it asks.
    void RefreshMyTeamWithChat(Action<> callback);
    bool CanRefreshTeam() const { return canRefreshTeam; }
    void CheckForMyTeam() { canRefreshTeam = true; }
    // Costs the price once the server has agreed; the callback hears whether it did.
    void CreateTeam(const Network::CreateTeamData& team, Action<bool> callback);
    void OnTeamCreated();
    void UpdateTeam(const Network::UpdateTeamData& team, Action<> whenDone = {});
    void JoinTeam(int teamId); // an open one; he leaves his own by that
    // A closed one. Whoever is invited is in it at once; `then` hears whether he has to wait for an answer instead.
    void RequestTeam(int teamId, Action<bool> then);
    void LeaveTeam();
    void KickTeamMember(const TeamMemberItem& member);
    // Answers a knock; the callback hears whether anybody heard the answer.
    void AddTeamMember(int messageId, const std::string& userId, bool isConfirm, Action<bool> callback);
    void InviteFriend(const std::string& userId, Action<bool> callback);
    void GetTeamMembers() { GetTeamMembers(TeamId(), {}); }
    void GetTeamMembers(int teamId, Action<const std::vector<TeamMemberItem>&> callback);
    bool IsLastPlayer() const; // without him his team is over, whatever villagers are in it
    bool NeedShowNewLeaderPopup = false;
    Shared<MyTeamItem> currentTeam; // or none
    bool IsTeamAvailableForRequest(int teamId) const;
    bool IsTeamRejected(int teamId) const;
    bool IsInvited(int teamId) const { return std::ranges::count(invitations, teamId) > 0; }
    bool IsMe(int player) const { return std::to_string(player) == ServerId(); }

    // ---- Others
    void FindTeams(const std::string& name, Action<const std::vector<TeamItem>&> callback, Action<> whenNot = {});
    void FindTeamById(int teamId, Action<const TeamItem&> callback);
    static std::string GetFormattedSearchNameById(int teamId) { return "id:" + std::to_string(teamId); }
    void GetTopPlayersData(Action<> whenNot);
    void GetPlayersFbFriendsData(); // of whoever is logged in to the social network
    void GetInboxData();

    // ---- The board (teams_controller_chat.cpp)
    const std::vector<ChatMessageItem>& ChatMessages() const { return chatMessages; } // the oldest first
    // `whenNot` hears why: the key of a text.
    void SendChatMessage(const std::string& subject, const std::string& text, int teamId = 0, Action<> whenSent = {},
                         Action<const char*> whenNot = {});
    void EditChatMessage(const ChatMessageItem& item, const std::string& messageType);
    void DeleteChatMessage(int messageId, Action<> whenNot = {});
    void GetChatMessages();
    void CheckForNewMessages();
    // Notes and calls for energy that other players have hung up since this one looked at the wall, and who wants to
    // come in.
    int News() const;
    void SeeWall();
    int HelpsWanted() const;        // a small team needn't find five who help
    int TimeToRequestLives() const; // seconds; below 0: now
    void AskForLives(Action<const char*> whenNot);
    const ChatMessageItem* OwnLivesRequest() const;
    bool CanHelp(const ChatMessageItem& request) const;
    // Both pay once a note, whatever the server says to it; false if that was before.
    bool HelpWithLives(ChatMessageItem request);
    bool CollectLives(const ChatMessageItem& request);
    bool WasPaid(const ChatMessageItem& request) const;
    void HideChatMessage(int messageId); // from this player only
    bool IsHidden(int messageId) const;

    // ---- Badges: a back and a sign on it
    static int GetBadge(int icon, int back) { return icon + back * 100; }
    static int SetBackToBadge(int back, int badgeId) { return badgeId % 100 + back * 100; }
    static int SetIconToBadge(int icon, int badgeId) { return icon + badgeId - badgeId % 100; }
    Ref<engine::Sprite> BadgeIcon(int badge) const;
    Ref<engine::Sprite> BadgeBack(int badge) const;
    void ShowBadge(int badge, const Ref<engine::Image>& back, const Ref<engine::Image>& icon) const;

    Event<Shared<MyTeamItem>> OnMyTeamReady;
    Event<int, const std::vector<TeamMemberItem>&> OnTeamMembersReady; // of the team of this id
    Event<> OnCreateTeam, OnUpdateTeam, OnJoinTeam, OnLeaveTeamStartRequest, OnLeaveTeam;
    Event<int> OnRequestTeam, OnAddTeamMember, OnDeleteChatMessage; // a team, and notes on the board
    Event<const TeamMemberItem&> OnKickTeamMember;
    Event<bool> OnSendChatMessage, OnCheckNewChatMessages;
    Event<> OnNews;
    Event<const ChatMessageItem&> OnEditChatMessage;
    Event<const std::vector<ChatMessageItem>&> OnChatMessagesReady;
    Event<const std::vector<Network::TopPlayerData>&> OnGotTopPlayers, OnGotFriendsPlayers;
    Event<const Network::TeamInboxData&> OnGotTeamInboxData;

    // ---- Set in the asset
    int MaxTeamMembers = 25, minDayLimit = 0, teamHelpsToGetLives = 5;
    int minDayAmongOthers = 4; // where others play, too, one needn't know the story for that long to play with them
    int requestLivesCooldown = 0, deleteLivesRequestTime = 0; // seconds
    float chatRefreshTime = 15, myTeamRefreshTime = 60;
    Price createTeamPrice;
    std::vector<BadgeSprite> badgeBacks;
    Ref<SpriteArraySO> badgeIcons;
    Ref<UIChatMessageContainer> uiChatMessageContainer; // how each note looks
    const Shared<QuillonSDK::EmojiService>& Emoji();    // for what players write
    Ref<Products::ProductsPack> helpLivesReward, getLivesReward;
    std::vector<Shared<ConditionNode>> conditionList;
    // Windows
    std::string badgeIconSelectionPopupId, badgeBackSelectionPopupId, serviceTeamPopupId, serviceTeamPopupIdAdvanced,
        teamItemInfoPopupId, teamItemEditPopupId, teamCreatePopupId;

private:
    static constexpr const char* WallSeen = "TeamWallSeen"; // in seconds
    using MyTeamReply = GameServerResponse<Network::MyTeamResponse>;
    void OnGetMyTeam(const MyTeamReply& reply);
    void TakeTeam(const Network::MyTeamResponse& data);
    void AskMyTeam(Action<const MyTeamReply&> then);
    void AskMyTeamWithChat(Action<> then);
    void SetNoTeam();
    void InviteToTeams();
    void TakeMessages(const Network::ChatMessagesResponse& data);
    void TakeAnswers(const std::vector<std::string>& invitations, const std::vector<std::string>& rejections);
    void OnJoined(int teamId, GameServerResponseStatus status);
    void CheckForAnswers();
    void TellOf(const char* subject, const std::string& userId, int teamId = 0, Action<> whenSent = {},
                Action<const char*> whenNot = {});
    static TeamData& Saved();

    bool onlyForQA = false;
    Shared<Network::TeamsGameServerInterface> server;
    std::vector<int> invitations; // into other teams
    std::vector<ChatMessageItem> chatMessages;
    int64_t lastChatMessageTime = 0;
    bool canRefreshTeam = false, hasToldAskAvailable = false, hasReadWall = false;
    int fastCheckMyTeamInvokeId = 0;
    Shared<QuillonSDK::EmojiService> emoji;
};

// For the teams' windows.
TeamsController& TheTeams();
std::string TeamText(std::string_view key); // from the sheet "Journal"
void Hint(std::string_view key);            // shows that text until it has been read

} // namespace Teams
