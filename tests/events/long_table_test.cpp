// The fair's long table, at which teams play together.
#include "data/time/date_time_utils.h"
#include "events/fair/team_tournaments.h"
#include "events/fair/tournament_points.h"
#include "events/special_events/event_record.h"
#include "events/special_events/special_events_controller.h"
#include "network/server/server_records.h"
#include "social/teams/teams_controller.h"
#include "support/started_game.h"

namespace {

// Team events are opened and fed by hand here: the fixture gives an event its server settings and
// puts a team straight into the controller. Points enter through the event and land in its team
// part, which keeps the player's share beside the team's sum. What the server says comes in
// through the part as well and has to be merged with points it hasn't heard of. The hamper is an
// event of its own, whose progress a part of another event shows, so both must be open where they
// are tried together.
struct LongTable : StartedGame {
    LongTable() : StartedGame("settled") {}
    template <class T> Shared<T> Open(const char* id, std::string customData = {}) const {
        const auto event = game->SpecialEvents()->template GetSpecialItemById<T>(id);
        // Server time is in seconds and the settings are in milliseconds: the event began one
        // second ago and lasts another 1000 seconds.
        const int64_t now = DateTimeUtils::GetServerTime() * 1000;
        event->SetServerSettings({.id = id, .start = now - 1000, .end = now + 1'000'000, .customData = customData});
        return event;
    }
    // Each call puts a new object in place, but with the same id 7, so a second call changes the
    // size of the same team. It raises no event of joining or leaving.
    void JoinTeamOf(int members) const {
        const auto team = game->TeamsController()->currentTeam = MakeShared<Teams::MyTeamItem>();
        team->id = 7;
        team->MembersCount = members;
    }
};

} // namespace

TEST_F(LongTable, CountsForTeamsAndForgetsWhoLeaves) {
    const auto table = Open<TeamsTournamentEventItem>("TournamentTeamEvent");
    const Ref<TeamTournamentPart> part = table->MainTeamTournamentPart();
    EXPECT_FALSE(table->CanUploadPoints());
    JoinTeamOf(1);
    EXPECT_FALSE(table->CanUploadPoints()) << "alone at a long table";
    JoinTeamOf(8);
    EXPECT_TRUE(table->CanUploadPoints());

    table->AddScoresFromHO(12);
    table->AddScoresFromMeta(3);
    // 12 from rooms and 3 from the garden count for his own share and for the team's sum alike.
    EXPECT_EQ(part->MyScores(), 15);
    EXPECT_EQ(part->Scores, 15);
    // An upload makes him a participant, which is why a team of one is enough two lines further
    // down.
    table->OnUploadScore({});
    JoinTeamOf(1);
    EXPECT_TRUE(table->CanUploadPoints()) << "whoever plays already goes on when the others leave";

    int clears = 0;
    table->OnTournamentClear.Add([&] { ++clears; });
    // Raised by hand, as JoinTeamOf tells nobody. Leaving has to clear share and sum, and to
    // report it exactly once.
    game->TeamsController()->OnLeaveTeam.Raise();
    EXPECT_EQ(clears, 1);
    EXPECT_FALSE(table->IsJoined());
    EXPECT_EQ(part->MyScores() + part->Scores, 0);
}

TEST_F(LongTable, HasNothingToCountWithoutATeam) {
    const auto table = Open<TeamsTournamentEventItem>("TournamentTeamEventStars");
    const auto stars = table->GetPart<TournamentGlobalTaskLogicCollectStars>();
    // The task is tried in a running event: a run of one day, marked as started.
    game->SpecialEvents()->RunNow(table->id, 86400);
    table->SetStarted(true);
    ASSERT_TRUE(stars && table->IsAvailable());
    stars->GotStars(3);
    EXPECT_EQ(table->Scores(), 0);
    JoinTeamOf(1);
    // The sum becomes 3 and not 6, so stars won without a team aren't made up for later.
    stars->GotStars(3);
    EXPECT_EQ(table->Scores(), 3);
}

// Games before this one let him join alone: in his first team, he found an empty slate.
TEST_F(LongTable, WhoHasNoTeamHasNotJoined) {
    const auto table = Open<TeamsTournamentEventItem>("TournamentTeamEventStars");
    SpecialEventSaveItem saved;
    // Both records stand on the same saved item, so what one writes the other reads.
    EventRecord written(saved, EventRecord::Way::Write), read(saved, EventRecord::Way::Read);
    table->OnUploadScore({});
    table->Keep(written);
    table->Keep(read);
    EXPECT_FALSE(table->IsJoined());
    JoinTeamOf(8);
    Save()->SavesData()->UpdateTeamData();
    // The same record is read again, and between the two readings nothing but the team has
    // changed. The answer must therefore depend on the team at the time of reading.
    table->Keep(read);
    EXPECT_TRUE(table->IsJoined());
}

TEST_F(LongTable, PutsAnUnorderedTeamInOrder) {
    M3TournamentLeaderboard team;
    // Ids are the places in the list, "0" to "3". The two with 50 keep their order and get ranks 1
    // and 2, not a shared one; 20 becomes third and 0 last.
    for (const int score : {20, 50, 50, 0})
        team.list.push_back({.id = std::to_string(team.list.size()), .score = score});
    TeamTournamentPart::Rank(team);
    std::string order;
    for (const M3TournamentLeaderboardDTO& row : team.list) order += row.id + ":" + std::to_string(row.rank) + " ";
    EXPECT_EQ(order, "1:1 2:2 0:3 3:4 ");

    team.list[0].score = 0; // the server's own order is kept
    // Row "1" has its rank by now, so with 0 points it still stays above the 20 of row "0".
    TeamTournamentPart::Rank(team);
    EXPECT_EQ(team.list[0].id, "1");
}

TEST_F(LongTable, FillsItsHamperOnce) {
    const auto hamper = Open<TeamChestTournamentEventItem>("TournamentTeamEventChest", R"({"maxPointsLimit": 2000})");
    const auto table = Open<TeamsTournamentEventItem>("TournamentTeamEventStars");
    const auto beside = table->GetPart<AdditionalChestTournamentEventPart>();
    ASSERT_TRUE(beside);
    // The limit was given to the hamper's event, yet the part of the other event knows it.
    EXPECT_EQ(beside->MaxProgress(), 2000);
    EXPECT_EQ(beside->CurrentProgress(), 0);
    hamper->AddScoresFromMeta(700);
    EXPECT_EQ(beside->CurrentProgress(), 700);
    // 2400 is beyond the limit of 2000: the clamped value stops there, and the limit counts as
    // reached.
    beside->UpdateCurrentProgress(2400); // the others were busy
    EXPECT_EQ(beside->CurrentProgressClamped(), 2000);
    EXPECT_TRUE(beside->IsMaxPointsReached());

    EXPECT_TRUE(beside->CanGetReward()) << "the valley may not have said so yet, but the tap asks it";
    hamper->TeamChestTournamentPart()->IndividualScore = 0;
    EXPECT_FALSE(beside->CanGetReward()) << "nothing in it is his";
    // His share is still 0; the end of the tournament alone turns the answer.
    hamper->TeamChestTournamentPart()->Status = M3TournamentStatus::End;
    EXPECT_TRUE(beside->CanGetReward());
}

// The others have won more meanwhile than he has without a connection.
TEST_F(LongTable, WhatWasWonWithoutTheValleyCountsOnce) {
    const auto table = Open<TeamsTournamentEventItem>("TournamentTeamEvent");
    const auto hamper = Open<TeamChestTournamentEventItem>("TournamentTeamEventChest");
    JoinTeamOf(8);
    // Both kinds of event go through the same steps, each with its own part.
    for (const Shared<TeamsTournamentEventItem>& event : {table, Shared<TeamsTournamentEventItem>(hamper)}) {
        const Ref<TeamTournamentPart> part = event->MainTeamTournamentPart();
        // Plays the server's message and answers how many of his points are missing in it.
        const auto hear = [&](const char* id, int ofTheTeam, int own) {
            return part->InitializeByData(
                {.m3TourId = id, .m3TourType = part->type, .score = ofTheTeam, .individualScore = own},
                M3TournamentStatus::Active);
        };
        EXPECT_EQ(hear("table-1_1_7", 100, 10), 0);
        event->AddScoresFromHO(24);
        EXPECT_EQ(part->Scores, 124);
        // He has 10 + 24 = 34 and the server knows 10, so 24 are missing and the sum becomes 150 +
        // 24 = 174.
        EXPECT_EQ(hear("table-1_1_7", 150, 10), 24);
        EXPECT_EQ(part->Scores, 174);
        EXPECT_EQ(hear("table-1_1_7", 180, 34), 0) << "it has arrived";
        EXPECT_EQ(part->Scores, 180);
        // The id ends in 8 instead of 7. Were it not compared, his 34 points would look missing
        // beside the 0 and be added to a foreign team.
        EXPECT_EQ(hear("table-1_1_8", 50, 0), 0) << "another team gets nothing of it";
        EXPECT_EQ(part->Scores, 50);
    }
}

// It hears of that also after a restart in mid-week, when the event doesn't begin anew.
TEST_F(LongTable, TheHamperOfATeamThatWasLeftIsForgotten) {
    Open<TeamChestTournamentEventItem>("TournamentTeamEventChest", R"({"maxPointsLimit": 2000})");
    const auto beside =
        Open<TeamsTournamentEventItem>("TournamentTeamEventStars")->GetPart<AdditionalChestTournamentEventPart>();
    JoinTeamOf(8);
    // This call alone has to be enough for the part to notice the leaving; StartEvent comes later.
    beside->UpdateEvent();
    beside->UpdateCurrentProgress(2400);
    game->TeamsController()->OnLeaveTeam.Raise();
    EXPECT_EQ(beside->CurrentProgress(), 0);
    beside->UpdateCurrentProgress(2400);
    beside->StartEvent();
    EXPECT_EQ(beside->CurrentProgress(), 0) << "another week's, and the game was open all the while";
}
