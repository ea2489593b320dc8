/*
 * Holds the plain values of special events, of their windows and of teams. A caller fills a
 * record, and its Describe in record_fields.h tells which members go into the event. Each builds
 * on DTOBase, directly or through another record, so the common fields come along. A member that
 * is not set stays 0 or an empty string.
 */
#pragma once
#include "analytics/records/player_records.h"

// ---- Special events

struct DTOEventAvailable : DTOBase {
    std::string name;
    int pcEventId = 0;
};
struct DTODailyTask : DTOEventAvailable {
    int dailyTaskId = 0, dailyTaskDifficulty = 0, dailyTaskProgress = 0;
    std::string ABTest, ABGroup;
};
struct DTOPiggyBankProgress : DTOBase {
    int pcEventId = 0, coins = 0, chestId = 0, coinsCollected = 0, moneyBoxId = 0, segmentId = 0, timeLeft = 0;
};
struct DTOToyGet : DTOBase {
    int pcEventId = 0, toysCount = 0, rowComplete = 0, rowId = 0, toyId = 0;
};
struct DTOTicketGet : DTOBase {
    int pcEventId = 0, ticketsCount = 0;
    std::string source;
};
struct DTOFireflyGet : DTOBase {
    int pcEventId = 0, fireflyCount = 0, boardNumber = 0;
    std::string source;
};
struct DTODiceRoll : DTOBase {
    int pcEventId = 0, points = 0, cellResult = 0, cellNumber = 0;
};
// An ordinary roll plus boardNumber; its Describe takes the rest from DTODiceRoll.
struct DTODiceRollCandy : DTODiceRoll {
    int boardNumber = 0;
};

// ---- Their windows

struct DTOVXWindowOpen : DTOBase {
    std::string name;
    int eventTime = 0, pcEventId = 0;
    std::string abTest, abGroup;
};
struct DTORoyalRushWindowOpen : DTOBase {
    std::string name;
    int leaderBoardPlace = 0, pcEventId = 0, crownsCount = 0, eventFinished = 0;
};
// Gets name and pcEventId from DTOWindowOpen in player_records.h, unlike DTOVXWindowOpen, which
// declares its own.
struct DTOVorudUruzadeWindowOpen : DTOWindowOpen {
    int eventTime = 0, eventFinished = 0, boardNumber = 0;
};
struct DTOTopScoreWindowOpen : DTOBase {
    std::string name;
    int groupId = 0, leagueId = 0, leaderboardPlace = 0, eventTime = 0, pcEventId = 0, itemsCount = 0;
    int eventFinished = 0, playerItemsCount = 0, teamId = 0, members = 0;
};
// Takes over the whole top-score record, so a field added there turns up here too.
struct DTOTeamStarsWindowOpen : DTOTopScoreWindowOpen {
    int teamChest = 0;
};

// ---- Teams

struct DTOCreateTeam : DTOBase {
    std::string teamName, type;
    int teamId = 0, neededGameDay = 0;
};
struct DTOJoinTeam : DTOBase {
    int acception = 0, teamId = 0, teamItems = 0, members = 0;
};
struct DTOLeaveTeam : DTOBase {
    std::string type;
    int teamId = 0, teamItems = 0, members = 0, exclude = 0;
};
struct DTOEnergy : DTOBase {
    int teamId = 0, members = 0;
};
