/*
 * Lays down how a tournament event is stored: one joined flag and a list of standings.
 * TournamentEventItem::Keep handles the flag and TournamentPart::Keep the list, each with one
 * method for reading and writing. Entries in the list are told apart by type, status and id.
 */
#pragma once
#include "events/fair/tournament_leaderboard.h"
#include "events/fair/tournament_type.h"
#include "events/special_events_block.h"

struct TournamentEventSaveItem : BaseUniversalSaveItem {
    struct TournamentPart {
        std::string id;
        M3TournamentType type = M3TournamentType::Day;
        // TournamentPart::Keep looks for entries of its kind with the status Active; when reading,
        // it passes over the others.
        M3TournamentStatus status = M3TournamentStatus::Active;
        int64_t endTime = 0;
        int position = 0;
        int scores = 0;
        int league = 0;
        int prevScores = 0;
        int individualScore = 0, prevIndividualScore = 0;
        int pointTarget = 0;
        bool finishTournament = false;
        std::vector<M3Tournaments::M3TournamentLeaderboardDTO> uiBotList;

        static void Describe(ClassInfo<TournamentPart>& c) {
            // The short keys are what values are stored under. Changing one would cut off what has
            // been saved with it.
            c.Field("id", &TournamentPart::id).Key("id");
            c.Field("type", &TournamentPart::type).Key("t");
            c.Field("status", &TournamentPart::status).Key("st");
            c.Field("endTime", &TournamentPart::endTime).Key("et");
            c.Field("position", &TournamentPart::position).Key("n");
            c.Field("scores", &TournamentPart::scores).Key("s");
            c.Field("league", &TournamentPart::league).Key("l");
            c.Field("prevScores", &TournamentPart::prevScores).Key("ps");
            c.Field("individualScore", &TournamentPart::individualScore).Key("ins");
            c.Field("prevIndividualScore", &TournamentPart::prevIndividualScore).Key("pins");
            c.Field("pointTarget", &TournamentPart::pointTarget).Key("pt");
            c.Field("finishTournament", &TournamentPart::finishTournament).Key("fn");
            c.Field("uiBotList", &TournamentPart::uiBotList).Key("uibl");
        }
    };

    std::vector<TournamentPart> ps;
    // TournamentEventItem::Keep writes 1 or 0 and takes any other value than 1 as not joined.
    int joined = 0;

    static void Describe(ClassInfo<TournamentEventSaveItem>& c) {
        c.Base<BaseUniversalSaveItem>();
        c.Form(engine::SaveForm::Tagged);
        c.Id(3);
        // Standings: rooms bring the points, and others play, too.
        c.Field("ps", &TournamentEventSaveItem::ps).Key("ps").ByItself();
        c.Field("joined", &TournamentEventSaveItem::joined).Key("j");
    }
};
