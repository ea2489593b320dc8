#pragma once
#include "engine/formats/records.h"
#include "social/teams/team_records.h"

// A team as the game knows it, and what hangs on its board.
namespace Teams {

enum class TeamType { Opened, Closed };

struct TeamItem {
    TeamItem() = default;
    explicit TeamItem(const Network::TeamResponseData& data);

    int id = 0;
    std::string name, description, language;
    int createrId = 0; // who leads it
    int minGameDay = 0, rating = 0, MembersCount = 0;
    bool hasFriends = false; // of the player's
    TeamType type = TeamType::Opened;
    int badge = 0;
    int BadgeBack() const { return badge / 100; }
    int BadgeIcon() const { return badge % 100; }
};

using TeamMemberItem = Network::TeamMemberData;
using JoinRequestItem = Network::JoinRequestResponseData;

struct MyTeamItem : TeamItem {
    using TeamItem::TeamItem;
    std::vector<JoinRequestItem> joinRequestItems;
    std::vector<TeamMemberItem> memberItems;
    const TeamMemberItem* FindMember(int player) const;
};

// ---- The board

namespace ChatMessageTypes {
inline constexpr const char *LEFT_GROUP_TYPE = "left_group", *JOINED_GROUP_TYPE = "joined_group",
                            *JOINED_WANTS_TYPE = "joined_wants", *JOINED_REJECT_TYPE = "joined_reject",
                            *KICKED_GROUP_TYPE = "kicked_group", *TEXT_MESSAGE_TYPE = "message",
                            *REQUEST_LIVES_TYPE = "request_lives";
}

struct ChatMessageItem {
    int id = 0, userId = 0;
    std::string subject, text;
    int64_t time = 0; // Unix milliseconds
};

// What a note's text holds; false if it can't be read, as it comes from somebody else's game.
template <class T> bool ReadNote(const ChatMessageItem& note, T& data) {
    try {
        return engine::FromJson(note.text, data);
    } catch (const engine::FormatError&) {
        return false;
    }
}

// Whom a note tells of.
struct ChatUserData {
    std::string n, fb;
    int rt = 0;
    int aid = 0; // the face of who would like to come in: nobody's list has him yet
    static void Describe(ClassInfo<ChatUserData>& c) { FIELDS(c, n, fb, rt, aid); }
};

// Somebody asks for energy.
struct ChatRequestLivesData {
    std::string n, fb;
    int th = 0;                     // how many have helped
    std::vector<std::string> helps; // who
    static void Describe(ClassInfo<ChatRequestLivesData>& c) { FIELDS(c, n, fb, th, helps); }

    void Help(const std::string& userId);
    bool CanHelp(const std::string& userId) const { return std::ranges::find(helps, userId) == helps.end(); }
    bool IsRequestFilled(int most) const { return th >= most; }
    bool CanGetHelp(int most) const { return th >= most; }
};

} // namespace Teams
