/*
 * Plain records for what is sent to the teams' server and what comes back, each with a Describe
 * that lists its members for reading and writing. A member given a Key goes by that name in the
 * data, while the code keeps the longer one. TeamItem's constructor and the controller's chat
 * methods turn answers into what the game keeps, so a change here reaches them too.
 */
#pragma once
#include "prelude.h"

// What goes between the game and the game server about teams. Members that have a key are left out when they are 0 or
// empty.
namespace Teams::Network {

namespace TeamsGameServerConstants {
// The controller reacts to 107 on a fetch of the notes by asking for the player's team again.
inline constexpr int ERROR_USER_IS_NOT_IN_TEAM = 104, ERROR_FAILED_MIN_LEVEL = 105, ERROR_FAILED_MAX_LEVEL = 106,
                     ERROR_USER_NOT_FOUND = 107;
}

// ---- Asked

struct CreateTeamData {
    std::string teamName;
    int avatarId = 0; // the badge
    std::string description;
    // TeamItem reads 0 as Opened and everything else as Closed.
    int teamType = 0;       // 1: its leader says who comes in
    int minMatch3Level = 0; // the day of the story from which on one may
    // TeamResponseData uses the same five keys for the same values. An open team without a first
    // day leaves out both tt and ml, so their absence has to mean 0.
    static void Describe(ClassInfo<CreateTeamData>& c) {
        c.Field("teamName", &CreateTeamData::teamName).Key("name");
        c.Field("avatarId", &CreateTeamData::avatarId).Key("aid");
        c.Field("description", &CreateTeamData::description).Key("d");
        c.Field("teamType", &CreateTeamData::teamType).Key("tt");
        c.Field("minMatch3Level", &CreateTeamData::minMatch3Level).Key("ml");
    }
};
using UpdateTeamData = CreateTeamData;

struct TeamRequestData {
    int teamId = 0;
    static void Describe(ClassInfo<TeamRequestData>& c) { FIELDS(c, teamId); }
};
struct KickMemberData {
    // Text here, though answers carry ids as numbers; whoever compares the two has to convert, as
    // TellOf does.
    std::string userId;
    static void Describe(ClassInfo<KickMemberData>& c) { FIELDS(c, userId); }
};
struct AddMemberRequestData {
    std::string userId;
    // It has no key, so the rule about leaving out empty values isn't meant for it.
    bool isConfirm = false;
    static void Describe(ClassInfo<AddMemberRequestData>& c) { FIELDS(c, userId, isConfirm); }
};
struct InviteMemberRequestData {
    std::string userId;
    bool isInvite = true;
    static void Describe(ClassInfo<InviteMemberRequestData>& c) { FIELDS(c, userId, isInvite); }
};
struct FindTeamData {
    std::string teamName;
    static void Describe(ClassInfo<FindTeamData>& c) { FIELDS(c, teamName); }
};
struct ChatMessageRequestData {
    // SendChatMessage lists its values by position. Subject and text are both strings, so swapping
    // them here would still compile and send them the wrong way round.
    std::string subject, text;
    int teamId = 0; // 0: one's own
    static void Describe(ClassInfo<ChatMessageRequestData>& c) { FIELDS(c, subject, text, teamId); }
};
struct ChatMessageEditData {
    int messageId = 0;
    // EditChatMessage gives the text before the type, again by position.
    std::string messageText, messageType;
    static void Describe(ClassInfo<ChatMessageEditData>& c) {
        c.Field("messageId", &ChatMessageEditData::messageId).Key("id");
        c.Field("messageText", &ChatMessageEditData::messageText).Key("text");
        c.Field("messageType", &ChatMessageEditData::messageType).Key("type");
    }
};
struct ChatMessageDeleteData {
    int id = 0;
    static void Describe(ClassInfo<ChatMessageDeleteData>& c) { FIELDS(c, id); }
};
struct ChatCheckNewMessageRequestData {
    int teamId = 0;
    // The controller sends back the lastMessageTime of the notes it last fetched, so the server
    // can tell what is newer.
    int64_t lastMessageTime = 0;
    static void Describe(ClassInfo<ChatCheckNewMessageRequestData>& c) { FIELDS(c, teamId, lastMessageTime); }
};
struct PlayersFriendsFbRequest {
    std::vector<std::string> playerIds, playerFbIds;
    static void Describe(ClassInfo<PlayersFriendsFbRequest>& c) {
        c.Field("playerIds", &PlayersFriendsFbRequest::playerIds).Key("ids");
        c.Field("playerFbIds", &PlayersFriendsFbRequest::playerFbIds).Key("fb_ids");
    }
};

// ---- Answered

struct JoinRequestResponseData {
    int id = 0, level = 0;
    std::string name, fb;
    static void Describe(ClassInfo<JoinRequestResponseData>& c) { FIELDS(c, id, name, fb, level); }
};
struct TeamMemberData {
    // The game keeps this very type as TeamMemberItem, so renaming a member touches the rows and
    // notes as well as the answer.
    int id = 0, level = 0, teamHelps = 0, rating = 0, day = 0, aid = 0;
    std::string name, fb, teamStatus;
    bool on = false;
    static void Describe(ClassInfo<TeamMemberData>& c) {
        FIELDS(c, id, name, fb, level, teamHelps, teamStatus, on, rating, day, aid);
    }
};

struct TeamResponseData {
    // It starts at -1 and not at 0, because 0 in a chat request means one's own team.
    int teamId = -1; // of a player who was removed, and of one who has none
    std::string teamName, description, teamLeague;
    // avatarId holds two numbers in one, which TeamItem takes apart: 1234 gives the back 12 and
    // the icon 34.
    int creatorID = 0, avatarId = 0, teamType = 0, minMatch3Level = 0, power = 0, membersCount = 0;
    bool hasFriends = false; // of the player's
    static void Describe(ClassInfo<TeamResponseData>& c) {
        c.Field("teamId", &TeamResponseData::teamId).Key("tid");
        c.Field("teamName", &TeamResponseData::teamName).Key("name");
        c.Field("creatorID", &TeamResponseData::creatorID).Key("ce");
        c.Field("avatarId", &TeamResponseData::avatarId).Key("aid");
        c.Field("description", &TeamResponseData::description).Key("d");
        c.Field("teamLeague", &TeamResponseData::teamLeague).Key("lg");
        c.Field("teamType", &TeamResponseData::teamType).Key("tt");
        c.Field("minMatch3Level", &TeamResponseData::minMatch3Level).Key("ml");
        c.Field("power", &TeamResponseData::power).Key("pw");
        c.Field("membersCount", &TeamResponseData::membersCount).Key("mc");
        c.Field("hasFriends", &TeamResponseData::hasFriends).Key("fr");
    }
};
struct MyTeamResponse : TeamResponseData {
    std::vector<JoinRequestResponseData> joinRequests;
    std::vector<TeamMemberData> teamMembers;
    std::vector<std::string> invitesFromTeams, rejectsFromTeams;
    static void Describe(ClassInfo<MyTeamResponse>& c) {
        // Without this line only the four lists below would be described, and the team's own
        // eleven members would be lost from the answer.
        c.Base<TeamResponseData>();
        c.Field("joinRequests", &MyTeamResponse::joinRequests).Key("jr");
        c.Field("teamMembers", &MyTeamResponse::teamMembers).Key("members");
        // This key and the next are the member names of TeamInboxData, where the two lists come by
        // themselves.
        c.Field("invitesFromTeams", &MyTeamResponse::invitesFromTeams).Key("teamsInvitedMe");
        c.Field("rejectsFromTeams", &MyTeamResponse::rejectsFromTeams).Key("teamsRejectedMe");
    }
};

struct ChatMessageResponseData {
    int messageId = 0, userID = 0;
    // Today's count in milliseconds is above 1.7 trillion, while an int ends at 2,147,483,647.
    int64_t messageTime = 0; // Unix milliseconds
    // The subject decides how the body is read: with request_lives it is the JSON of a
    // ChatRequestLivesData, and notes sent by TellOf hold a ChatUserData.
    std::string messageSubject, messageBody;
    static void Describe(ClassInfo<ChatMessageResponseData>& c) {
        c.Field("messageId", &ChatMessageResponseData::messageId).Key("id");
        c.Field("messageTime", &ChatMessageResponseData::messageTime).Key("t");
        c.Field("messageSubject", &ChatMessageResponseData::messageSubject).Key("s");
        c.Field("messageBody", &ChatMessageResponseData::messageBody).Key("m");
        c.Field("userID", &ChatMessageResponseData::userID).Key("uid");
    }
};
struct ChatMessagesResponse {
    std::vector<ChatMessageResponseData> messages;
    // Kept by the controller next to the notes, and the starting point of its next check for news.
    int64_t lastMessageTime = 0;
    static void Describe(ClassInfo<ChatMessagesResponse>& c) { FIELDS(c, messages, lastMessageTime); }
};
struct TeamInboxData {
    std::vector<std::string> teamsInvitedMe, teamsRejectedMe;
    static void Describe(ClassInfo<TeamInboxData>& c) { FIELDS(c, teamsInvitedMe, teamsRejectedMe); }
};
struct TopPlayerData {
    int id = 0, aid = 0, tid = 0, rating = 0, day = 0;
    std::string name, fbid, tn; // `tn`: of the team
    static void Describe(ClassInfo<TopPlayerData>& c) { FIELDS(c, id, name, fbid, aid, tid, tn, rating, day); }
};

} // namespace Teams::Network
