/*
 * Squares the points won in the garden with the score the server reports for the same run. A test
 * wins points through AddScoresFromHO, passes the server's record to the booth through Hear, and
 * compares the answer, the points still to be told, with what was won. Restart and Open replace
 * the booth with a clone loaded from the save, so what isn't written there is lost. Points won
 * under one order don't count for a run of another.
 */
#include "core/game_constants.h"
#include "data/time/date_time_utils.h"
#include "economy/windows/fly_object_dialog.h"
#include "events/fair/tournament_event_item.h"
#include "events/fair/tournament_reward_event.h"
#include "events/fair/tournament_server.h"
#include "events/special_events/special_events_controller.h"
#include "events/special_events_block.h"
#include "network/server/server_records.h"
#include "persistence/storage_controller.h"
#include "persistence/tournaments/tournament_block.h"
#include "support/started_game.h"

namespace {

// A booth whose player is often without a connection.
struct FairPoints : StartedGame {
    FairPoints() : StartedGame("settled") { Begin(8); }
    void Begin(int order) {
        const int64_t now = DateTimeUtils::GetServerTime() * 1000;
        // Server time is in seconds, the settings in milliseconds. The run began a second ago and
        // has 1000 seconds left.
        booth->SetServerSettings({.id = booth->id, .start = now - 1000, .end = now + 1'000'000, .order = order});
        booth->StartEvent();
    }
    // The server's news. Answers how many points it is told of then.
    int Hear(const std::string& id, int order, int score) {
        return booth->MainTournamentPart()->InitializeByData(
            {.m3TourId = id, .m3TourType = M3TournamentType::_day3, .score = score, .order = order},
            M3TournamentStatus::Active);
    }
    // Only what is in the save remains.
    void Restart() {
        booth->SaveDataAdvanced();
        Open();
    }
    void Open() {
        // Read before booth is replaced, so that the clone resumes the same run. Open doesn't
        // save, so a test can change the save and then call it.
        const int order = booth->Order();
        booth = booth->Clone().As<TournamentEventItem>();
        booth->Init();
        booth->LoadDataAdvanced(*Save()->SavesData()->specialEvents);
        Begin(order);
    }
    Shared<TournamentEventItem> booth =
        game->SpecialEvents()->GetSpecialItemById<TournamentEventItem>("TournamentEvent");
};

} // namespace

TEST_F(FairPoints, WhatIsWonBeforeTheServerTellsOfTheRunCounts) {
    booth->AddScoresFromHO(8);
    Restart();
    booth->AddScoresFromHO(9);
    EXPECT_EQ(Hear("finders-8_0", 8, 0), 17);
    EXPECT_EQ(booth->Scores(), 17);
    Restart();
    EXPECT_EQ(Hear("finders-8_0", 8, 0), 17) << "they didn't arrive";
    EXPECT_EQ(Hear("finders-8_0", 8, 17), 0) << "only the answer was lost";
    booth->AddScoresFromHO(5);
    Restart();
    EXPECT_EQ(Hear("finders-8_0", 8, 17), 5);
    EXPECT_EQ(booth->Scores(), 22);
    EXPECT_EQ(Hear("finders-8_0", 8, 22), 0);
    // 22 points are held here and the server knows of 9, so 22 - 9 = 13 are due again.
    EXPECT_EQ(Hear("finders-8_0", 8, 9), 13) << "the valley was put back from a copy";
    Restart();
    EXPECT_EQ(Hear("finders-8_0", 8, 9), 13);
}

TEST_F(FairPoints, ThoseOfAnotherRunDoNot) {
    booth->AddScoresFromHO(8);
    EXPECT_EQ(Hear("finders-9_0", 9, 0), 0) << "it was over meanwhile";
    EXPECT_EQ(booth->Scores(), 0);

    Hear("finders-9_0", 9, 30);
    // A reference into the save, so the check after Begin(10) reads what the new run left there.
    int& placeSeen = Save()->SavesData()->tb->topFinderRank;
    placeSeen = 3;
    booth->EndEvent();
    Begin(10);
    EXPECT_EQ(placeSeen, 50) << "he would begin there, and fall";
    booth->SetFlyData();
    EXPECT_FALSE(
        Windows()->GetWindow<FlyObjectDialog>("FlyObjectDialog")->GetRewardOperation<TournamentAddPointsProcess>());
    booth->AddScoresFromHO(6);
    EXPECT_EQ(Hear("finders-10_0", 10, 0), 6) << "the game was open all the while";
}

// The garden loads while the last room's points are still on their way.
TEST_F(FairPoints, AreToldOnceWhicheverNewsComeFirst) {
    const auto news = [](int score) {
        return MakeShared<std::vector<M3TournamentDTO>>(std::vector<M3TournamentDTO>{
            {.m3TourId = "finders-8_0", .m3TourType = M3TournamentType::_day3, .score = score, .order = 8}});
    };
    Hear("finders-8_0", 8, 10);
    booth->AddScoresFromHO(5);
    booth->Prepare();
    TournamentEventItem::TournamentPointsController().OnGotTournaments.Raise(news(10));
    // The booth holds 15 and the older list says 10, which leaves 5 looking untold. This answer
    // brings 15, so 15 - 15 = 0 are left for UploadPoints to send.
    booth->OnUploadScore(news(15));
    booth->UpdatedPrepared();
    TournamentEventItem::TournamentPointsController().UploadPoints();
    Frame(3);
    EXPECT_FALSE(Tournaments::Network::TournamentGameServer::Instance().IsListBehind()) << "they were told again";
}

TEST_F(FairPoints, EachGardenHasItsOwn) {
    booth->AddScoresFromHO(8);
    Restart();
    EXPECT_EQ(booth->Scores(), 8);
    // Open has to follow here, not Restart, which would first write the 8 points back into the
    // save.
    Save()->SavesData()->specialEvents->RemoveById(booth->id); // somebody else plays here now
    Open();
    EXPECT_EQ(Hear("finders-8_0", 8, 0), 0);
}

TEST_F(FairPoints, AreAskedForAgainAlsoWhenTheClockWasSetBack) {
    auto& fair = Tournaments::Network::TournamentGameServer::Instance();
    fair.AddTournamentScore({}, {});
    EXPECT_FALSE(fair.IsDirtyTournaments());
    Clock::SetCalendar(Clock::CalendarNow() - 5 * 3600);
    // By the calendar the cooldown would still have about five hours to go, so the list's age has
    // to be measured by something else.
    Clock::Advance(fair.UPDATE_COOLDOWN + 1);
    EXPECT_TRUE(fair.IsDirtyTournaments());
}

// The callback lets the icon go, so it must stay silent when the request fails and the result
// hasn't been seen.
TEST_F(FairPoints, WhoeverAsksForAResultHearsThatNobodyAnswered) {
    bool isIconGone = false;
    game->SpecialEvents()
        ->GetSpecialItemById<TournamentRewardEventItem>(GameConstants::ID_EVENT_TOURNAMENT_REWARD)
        ->ProcessRewardrDirectly(M3TournamentType::_day3, [&] { isIconGone = true; });
    EXPECT_TRUE(FramesUntil([] { return Windows()->IsOpened(UIConstants::DIALOG_LOST_CONNECTION); }));
    EXPECT_FALSE(isIconGone);
}
