#pragma once
#include "social/teams/teams_game_server.h"

namespace Teams {

// For testers: asks the server for one thing after another, as it stands here.
struct TestTeamsRequests {
    Network::TeamsGameServerInterface server;
    void CreateTeam() { server.CreateTeam({"Testers", 1, "Test Teams for Development", 0, 25}, {}); }
    void ExitFromTeam() { server.ExitFromTeam({}); }
    void JoinTeam() { server.JoinTeam(1, {}); }
    void TeamMembers() { server.GetTeamMembers(1, {}); }
    void FindTeam() { server.FindTeam("Testers", {}); }
    void KickMember() { server.KickMember("3218", {}); }
};

} // namespace Teams
