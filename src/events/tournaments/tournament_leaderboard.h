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
        FIELDS(c, rank, id, aid, gid, score, name, fb, mine, isTeam);
    }
};

} // namespace M3Tournaments
