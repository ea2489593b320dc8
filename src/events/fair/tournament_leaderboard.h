#pragma once
#include "events/fair/tournament_type.h"
#include "prelude.h"

namespace M3Tournaments {

// One row of a leaderboard; written by its members' names.
struct M3TournamentLeaderboardDTO {
    int rank = 0; // 1 is first
    std::string id;
    int aid = 0; // the face that the player chose, or the team's badge
    int gid = 0;
    int score = 0;
    std::string name;
    std::string fb; // who that is in the social network; empty: not known there
    bool mine = false;
    bool isTeam = false;

    static void Describe(ClassInfo<M3TournamentLeaderboardDTO>& c) {
        FIELDS(c, rank, id, aid, gid, score, name, fb, mine, isTeam);
    }
};

struct M3TournamentLeaderboard {
    std::string id;
    M3TournamentType type = M3TournamentType::Day;
    int totalCount = 0;
    int pointTarget = 0;
    std::vector<M3TournamentLeaderboardDTO> list;

    static void Describe(ClassInfo<M3TournamentLeaderboard>& c) { FIELDS(c, id, type, totalCount, pointTarget, list); }
    // The player's row, or none.
    const M3TournamentLeaderboardDTO* Mine() const {
        const auto mine = std::ranges::find(list, true, &M3TournamentLeaderboardDTO::mine);
        return mine == list.end() ? nullptr : &*mine;
    }
};

} // namespace M3Tournaments

using M3Tournaments::M3TournamentLeaderboard;
using M3Tournaments::M3TournamentLeaderboardDTO;
