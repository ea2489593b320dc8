#pragma once
#include "prelude.h"

namespace M3Tournaments {

// One row of a leaderboard; written by its members' names.
struct M3TournamentLeaderboardDTO {
    int rank = 0; // 1 is first
    std::string id;
    int aid = 0;
    int gid = 0;
    int score = 0;
    std::string name;
    std::string fb;
    bool mine = false;
    bool isTeam = false;

    static void Describe(ClassInfo<M3TournamentLeaderboardDTO>& c) {
        c.Field("rank", &M3TournamentLeaderboardDTO::rank);
        c.Field("id", &M3TournamentLeaderboardDTO::id);
        c.Field("aid", &M3TournamentLeaderboardDTO::aid);
        c.Field("gid", &M3TournamentLeaderboardDTO::gid);
        c.Field("score", &M3TournamentLeaderboardDTO::score);
        c.Field("name", &M3TournamentLeaderboardDTO::name);
        c.Field("fb", &M3TournamentLeaderboardDTO::fb);
        c.Field("mine", &M3TournamentLeaderboardDTO::mine);
        c.Field("isTeam", &M3TournamentLeaderboardDTO::isTeam);
    }
};

} // namespace M3Tournaments
