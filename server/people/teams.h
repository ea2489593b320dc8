#pragma once
#include "server/calls/calls.h"
#include "server/people/villagers.h"

#include <optional>

namespace server {

// Players have ids from here on, and so have the teams that they found.
constexpr int64_t LeastPlayer = 1000;

struct Team {
    int64_t id = 0;
    std::string name, about;
    int64_t badge = 0, isClosed = 0, day = 0;
    std::string language;
    int64_t leader = 0, founded = 0;
};
struct Member {
    int64_t id, face, day, found, helps, joined;
    std::string name, about;
    bool isThere;
    std::string fence; // who he is there, for his picture
};
// A villager in a team.
struct Companion {
    const Villager* villager;
    int64_t joined;
};

enum TeamCode { NotInTeam = 104, TooEarly = 105, Removed = 107 };
enum RequestState { Asked, Denied, Invited }; // as the column of `requests`
constexpr int64_t WasRemoved = -1;            // in place of a team, until the player has heard of it
constexpr size_t MostMembers = 25;            // as the games' settings say

const std::vector<Team>& VillagersTeams();
std::optional<Team> FindTeam(Call& call, int64_t id);
int64_t TeamOf(Call& call, int64_t player); // 0 or less: none
// Refuses where there is none.
Team TeamNamed(Call& call, int64_t id);
int64_t OwnTeam(Call& call);
// Players in the order in which they came, then the villagers, who make way for them.
std::vector<Member> MembersOf(Call& call, const Team& team);
// Whoever has come by now, of those whom one knows on that day of the story.
std::vector<Companion> CompanionsOf(Call& call, const Team& team, int64_t knownDay = INT32_MAX);
// What waits for him on its wall (notes.cpp) comes by post, as he won't get there any more.
void SendWaitingEnergy(Call& call, int64_t team, int64_t player);
void TellThatHeLeaves(Call& call, int64_t team); // on its wall, as his game does if he only leaves
// A hamper that he has helped to fill stays his, whatever team he is in by the time he opens it (fair/tournaments.cpp).
void KeepFullHamper(Call& call, int64_t player);

} // namespace server
