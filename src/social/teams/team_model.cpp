/*
 * Turns the server's team record into the game's own, finds members by id and enters helpers in a
 * request.
 */
#include "social/teams/team_model.h"

namespace Teams {

// Any teamType but 0 makes the team Closed.
TeamItem::TeamItem(const Network::TeamResponseData& data)
    : id(data.teamId), name(data.teamName), description(data.description), language(data.teamLeague),
      createrId(data.creatorID), minGameDay(data.minMatch3Level), rating(data.power), MembersCount(data.membersCount),
      hasFriends(data.hasFriends), type(data.teamType == 0 ? TeamType::Opened : TeamType::Closed),
      badge(data.avatarId) {}

// The pointer leads into memberItems, so don't keep it across a change of that list.
const TeamMemberItem* MyTeamItem::FindMember(int player) const {
    const auto found = std::ranges::find(memberItems, player, &TeamMemberItem::id);
    return found == memberItems.end() ? nullptr : &*found;
}

// A second call with the same id changes nothing.
void ChatRequestLivesData::Help(const std::string& userId) {
    if (!CanHelp(userId)) return;
    helps.push_back(userId);
    ++th;
}

} // namespace Teams
