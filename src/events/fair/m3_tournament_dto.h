/*
 * Carries one tournament's state as plain data, with Describe tying each field to a short key.
 * M3Tournament::UpdateState takes the id, score, status, end time and position from it and doesn't
 * read the rest, such as the leagues.
 */
#pragma once
#include "events/fair/tournament_type.h"
#include "prelude.h"

// One tournament as the game server sees it for this player.
struct M3TournamentDTO {
    std::string m3TourId;
    M3TournamentType m3TourType = M3TournamentType::Day;
    M3TournamentStatus status = M3TournamentStatus::Active;
    int position = 0, score = 0, league = 0, nowLeague = 0;
    std::string leaderboardKey;
    int64_t endTime = 0;
    int order = 0, individualScore = 0;
    bool finishTournament = false;

    static void Describe(ClassInfo<M3TournamentDTO>& c) {
        // The keys have to stay distinct, and several differ by one letter only: "s" is the score,
        // "st" the status, "su" the individual score. A field's own name is given separately from
        // its key.
        c.Field("m3TourId", &M3TournamentDTO::m3TourId).Key("id");
        c.Field("m3TourType", &M3TournamentDTO::m3TourType).Key("type");
        c.Field("status", &M3TournamentDTO::status).Key("st");
        c.Field("position", &M3TournamentDTO::position).Key("n");
        c.Field("score", &M3TournamentDTO::score).Key("s");
        c.Field("league", &M3TournamentDTO::league).Key("l");
        c.Field("nowLeague", &M3TournamentDTO::nowLeague).Key("nl");
        c.Field("leaderboardKey", &M3TournamentDTO::leaderboardKey).Key("k");
        c.Field("endTime", &M3TournamentDTO::endTime).Key("et");
        c.Field("order", &M3TournamentDTO::order).Key("or");
        c.Field("individualScore", &M3TournamentDTO::individualScore).Key("su");
        c.Field("finishTournament", &M3TournamentDTO::finishTournament).Key("fn");
    }
};
