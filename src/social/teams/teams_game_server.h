/*
 * Puts each question to the server under the name of its command, packs the arguments into a
 * record and hands the callback on to Ask, keeping nothing itself. The callback's type decides
 * what the caller learns: a GameServerDataCallback gets the reply with its code, a plain Action
 * only a shared pointer, which has to be tested for null before use.
 */
#pragma once
#include "network/api/base_game_server_interface.h"
#include "social/teams/team_records.h"

// What the game asks the server about teams. Answers that only matter when they came hold none otherwise.
namespace Teams::Network {

class TeamsGameServerInterface : public BaseGameServerInterface {
public:
    using Done = GameServerDataCallback<>;

    void CreateTeam(const CreateTeamData& data, Done callback) { Ask("team.create", data, std::move(callback)); }
    void UpdateTeam(const UpdateTeamData& data, Done callback) { Ask("team.update", data, std::move(callback)); }
    void GetMyTeam(GameServerDataCallback<MyTeamResponse> callback) { Ask("team.my", std::move(callback)); }
    void ExitFromTeam(Done callback) { Ask("team.exit", std::move(callback)); }
    void JoinTeam(int teamId, GameServerDataCallback<int> callback) {
        Ask("team.join", TeamRequestData{teamId}, std::move(callback)); // 1: its leader was asked
    }
    void GetTeamMembers(int teamId, Action<Shared<std::vector<TeamMemberData>>> callback) {
        Ask("team.members", TeamRequestData{teamId}, std::move(callback));
    }
    // Names only the member, not the team he is to leave.
    void KickMember(const std::string& userId, Done callback) {
        Ask("team.kick", KickMemberData{userId}, std::move(callback));
    }
    void AddMember(const std::string& userId, bool isConfirm, GameServerDataCallback<bool> callback) {
        Ask("team.add-member", AddMemberRequestData{userId, isConfirm}, std::move(callback));
    }
    // The same command as in AddMember, told apart by the record alone, which has no isConfirm
    // here. Whoever renames the command must do it in both.
    void InviteMember(const std::string& userId, GameServerDataCallback<bool> callback) {
        Ask("team.add-member", InviteMemberRequestData{userId}, std::move(callback));
    }
    // By a part of the name; "id:7" is one team.
    void FindTeam(const std::string& text, Action<Shared<std::vector<TeamResponseData>>> callback) {
        Ask("team.find", FindTeamData{text}, std::move(callback));
    }
    void GetTeamInboxData(Action<Shared<TeamInboxData>> callback) { Ask("team.inbox", std::move(callback)); }

    // ---- The board
    void TeamSendMessage(const ChatMessageRequestData& data, Done callback) {
        Ask("team.chat.send", data, std::move(callback));
    }
    void TeamEditMessage(const ChatMessageEditData& data, Done callback) {
        Ask("team.chat.edit", data, std::move(callback));
    }
    void TeamDeleteMessage(int id, Done callback) {
        Ask("team.chat.del", ChatMessageDeleteData{id}, std::move(callback));
    }
    // Takes the full reply, because TeamsController tells by its code a player who was removed
    // from a request that failed.
    void GetChatMessages(GameServerDataCallback<ChatMessagesResponse> callback) {
        Ask("team.chat.messages", std::move(callback));
    }
    // The time is the lastMessageTime of the wall fetched last, in milliseconds; TeamsController
    // sends 0 after a failed fetch, to have the wall fetched again.
    void CheckChatNewMessages(int teamId, int64_t lastMessageTime, Action<Shared<bool>> callback) {
        Ask("team.chat.have-a-new-message", ChatCheckNewMessageRequestData{teamId, lastMessageTime},
            std::move(callback));
    }

    // ---- Players
    using Players = Action<Shared<std::vector<TopPlayerData>>>;
    void GetTopPlayersList(Players callback) { Ask("users.top_rating", std::move(callback)); }
    // By their ids here, and by those on the social network.
    void GetFriendsData(const std::vector<std::string>& ids, const std::vector<std::string>& fbIds, Players callback) {
        // Both kinds of ids go out in one request, and the players come back in a single list.
        Ask("users.info", PlayersFriendsFbRequest{ids, fbIds}, std::move(callback));
    }
};

} // namespace Teams::Network
