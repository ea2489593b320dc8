// What the fair owes when it is over, as the valley tells of it.
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "economy/products/product_sources.h"
#include "events/fair/team_tournaments.h"
#include "events/fair/tournament_prize.h"
#include "events/fair/tournament_reward_event.h"
#include "events/fair/tournament_server.h"
#include "events/fair/windows/leaderboard_rows.h"
#include "events/special_events/special_events_controller.h"
#include "location/buildings/looks.h"
#include "location/location_controller.h"
#include "network/server/game_server_account.h"
#include "social/teams/teams_controller.h"
#include "support/local_server.h"
#include "support/started_game.h"

#include <atomic>
#include <set>

namespace {

// Results come from a part cloned by Over or from the list in ended, and web answers the requests
// through Answer. The account's id 7 is the one marked as mine in the table of members.
struct FairPrizes : StartedGame {
    FairPrizes() : StartedGame("settled") {
        ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl = web.Url();
        engine::Web::SetReachable(true);
        const Shared<GameServerAccount> account = GameServer::Instance().CurrentAccount();
        account->Id = "7";
        account->Token = "t";
        account->SetLinked("s");
    }
    // The answer is chosen by a piece of the request's text, and what matches nothing gets a plain
    // ok without data. The table's last row has no score: that is the member who gets no prize in
    // the team's test.
    std::string Answer(const std::string& request) {
        if (request.find("tournament.lb-by-key") != request.npos)
            return LocalServer::Reply(R"({"status":"ok","data":{"type":"_team","list":[
                {"rank":1,"id":"1","score":90},{"rank":2,"id":"2","score":50},
                {"rank":5,"id":"7","score":20,"mine":true},{"rank":6,"id":"3"}]}})");
        if (request.find("tournament.list_v2") != request.npos)
            return LocalServer::Reply(R"({"status":"ok","data":[{"id":"finders-8_0","type":3,"st":1,"s":5,"et":)" +
                                      std::to_string(end) + "}]}");
        // The && keeps the count to finish requests. The first makes claimed 1 and is refused; the
        // second makes it 2, fails the comparison and falls through to the plain ok below.
        if (request.find("tournament.finish") != request.npos && ++claimed == 1)
            return LocalServer::Reply(R"({"status":"error","code":3,"message":"sign in"})");
        return LocalServer::Reply(R"({"status":"ok"})");
    }
    Shared<TournamentRewardPart> Over(M3TournamentType type, int place) {
        const auto all = game->SpecialEvents()->GetSpecialItemById<TournamentRewardEventItem>(
            GameConstants::ID_EVENT_TOURNAMENT_REWARD);
        // Works on a clone, so that filling it in leaves the event's own part alone. Each result
        // gets the id fair_1, which is why the tests look for their claim under that name.
        const auto part = all->GetPart<TournamentRewardPart>([type](const auto& one) { return one.type == type; })
                              ->Clone()
                              .As<TournamentRewardPart>();
        part->Init(all);
        part->InitializeByData(
            {.m3TourId = "fair_1", .m3TourType = type, .position = place, .score = 160, .leaderboardKey = "k"},
            M3TournamentStatus::End);
        return part;
    }
    // He is back in the garden, and closes whatever comes, but scenes. Answers its names.
    std::string Return() {
        const auto all = game->SpecialEvents()->GetSpecialItemById<TournamentRewardEventItem>(
            GameConstants::ID_EVENT_TOURNAMENT_REWARD);
        const int64_t now = DateTimeUtils::GetServerTime();
        all->SetServerSettings({.id = all->id, .start = (now - 3600) * 1000, .end = (now + 3600) * 1000, .order = 1});
        if (!all->Started()) all->StartEvent();
        all->Prepare();
        TournamentEventItem::TournamentPointsController().OnGotTournaments.Raise(ended);
        all->UpdatedPrepared();
        const std::set<std::string> passing{"GameUI", "FakeDialog", "CutSceneDialog"}; // they go by themselves
        std::string seen;
        // The list is copied before the walk, because closing a window may change it. A window
        // still on its way in isn't Open yet and is taken in a later frame, so the names stand in
        // the order of closing.
        for (int i = 0; i < 600; ++i, Frame())
            for (const Ref<BaseDialog>& window : std::vector(Windows()->GetActiveWindows()))
                if (window && window->State() == DialogState::Open && !passing.contains(window->nameId)) {
                    seen += window->nameId + " ";
                    window->Close();
                }
        return seen;
    }
    // Return raises this same list each time, so a test that clears it changes what the next
    // Return brings. It is null until a test fills it.
    TournamentEventItem::List ended;
    std::atomic<int> claimed = 0;
    std::atomic<int64_t> end = 0; // of the finders' contest, whose result the valley has
    // Declared after claimed and end, hence made after them and destroyed before them, since its
    // handler uses both.
    LocalServer web{[this](const std::string& request) { return Answer(request); }};
};

} // namespace

// Its members share it, wherever they stand among themselves.
TEST_F(FairPrizes, ATeamsPrizeGoesByTheTeamsPlace) {
    game->TeamsController()->currentTeam = MakeShared<Teams::MyTeamItem>();
    game->TeamsController()->currentTeam->id = 7;
    const Shared<TournamentRewardPart> part = Over(M3TournamentType::_team, 1);
    TournamentPart::Leaderboard members;
    part->GetLeaderBoardByKey(Action<TournamentPart::Leaderboard>([&](auto table) { members = table; }),
                              TeamLeaderboardTypes::players);
    // The table is asked of the server and arrives some frames later; members stays empty until
    // then.
    ASSERT_TRUE(FramesUntil([&] { return bool(members); }));
    // His own rank in the table is 5 and the team's place is 1; the prize goes by the 1.
    EXPECT_EQ(part->PositionForReward(), 1);

    // One row serves all four members, so each SetUIItemData has to replace what the one before
    // left, and hide the prize again for the last.
    const auto row = engine::FindAsset<engine::Layout>("events/fair/parts/row")->Make()->Get<UILeaderboardItem>();
    std::string prizes;
    for (const M3TournamentLeaderboardDTO& member : members->list) {
        row->SetUIItemData(member, Ref<TournamentPart>(part.get()));
        const Ref<SceneObject> prize = row->Object().FindBelow("prize");
        prizes += prize->IsActive() ? prize->Get<engine::Image>()->GetSprite()->Name() + " " : "none";
    }
    EXPECT_EQ(prizes, "GiftBox_3 GiftBox_3 GiftBox_3 none");
}

// A row that tells it as a number: of a team's prize that is each member's share.
TEST_F(FairPrizes, OnesOwnPrizeCanBeWrittenOut) {
    const auto row = Read<UIResultLeaderboardItem>(
        R"(<UIResultLeaderboardItem playerName="name" scoreText="score" itemPosition="place" rewardText="prize">
        <Text name="name"/><Text name="score"/><Text name="place"/><Text name="prize"/></UIResultLeaderboardItem>)");
    const int members = game->TeamsController()->MaxTeamMembers;
    // With a single member the share would be the whole prize, and the two cases below couldn't be
    // told apart.
    ASSERT_GT(members, 1);
    for (const auto& [type, share] : {std::pair{M3TournamentType::_topScore, 1}, {M3TournamentType::_team, members}}) {
        const Shared<TournamentRewardPart> part = Over(type, 1);
        const int prize = part->GetRewardProducts().front().Count();
        row->SetUIItemData({.rank = 1, .score = 20, .mine = true}, Ref<TournamentPart>(part.get()));
        // The division drops the rest: of a prize of 25 in a team of 10 the row would say 2. The
        // first case divides by 1 and so expects the whole.
        EXPECT_EQ(row->Object().Find("prize")->Get<engine::Text>()->GetText(), std::to_string(prize / share));
    }
}

// No shop has it. A team's members get it whole, and whoever has it already gets coins.
TEST_F(FairPrizes, OnlyTheFirstPlaceBringsALookAndOnlyOnce) {
    using enum M3TournamentType;
    game->Locations()->CheatsProgress("music_3_thursday");
    const auto looks = [](const std::vector<Products::Product>& prizes) {
        return std::ranges::count(prizes, RewardType::BuildingCustomization, &Products::Product::Type);
    };
    for (const M3TournamentType type : {_day3, _topScore, _bonusTime, _topPorter, _royal, _team, _teamStars, _dice}) {
        SCOPED_TRACE(NameOf(type));
        EXPECT_GT(looks(Over(type, 1)->Prizes()), 0);
        EXPECT_EQ(looks(Over(type, 2)->Prizes()), 0);
    }
    // Taken before the look is won, as the measure for the last check: the first prize has to grow
    // by exactly WorthOfALook once the look is had.
    const int coins = Over(_day3, 1)->Prizes().front().Count();
    Over(_day3, 1)->CompleteTournament();
    // The first finish request is refused, so the look comes with the second, some frames on.
    // Prizes reckoned before that would still hold the look.
    ASSERT_TRUE(FramesUntil([] { return !LookNamed("signpost", "ducks").IsToGet(); }));
    EXPECT_EQ(looks(Over(_day3, 1)->Prizes()), 0);
    EXPECT_EQ(Over(_day3, 1)->Prizes().front().Count(), coins + Products::WorthOfALook);
}

// He taps its icon as it ends, and the answer takes a moment.
TEST_F(FairPrizes, AResultIsShownAlsoInTheSecondOfTheEnd) {
    // The result is asked for one second before the end and the clock then jumps two, so the
    // contest is a second past its end when the frames go on.
    end = DateTimeUtils::GetServerTime() + 1;
    bool isIconGone = false;
    game->SpecialEvents()
        ->GetSpecialItemById<TournamentRewardEventItem>(GameConstants::ID_EVENT_TOURNAMENT_REWARD)
        ->ProcessRewardrDirectly(M3TournamentType::_day3, [&] { isIconGone = true; });
    Clock::Advance(2);
    EXPECT_TRUE(FramesUntil([&] { return isIconGone; }));
}

TEST_F(FairPrizes, WhoHasNoSessionAsksForHisPrizeAgain) {
    // From zero, the coins awaited below can be told from those of the save.
    progress->SetCoins(0);
    Over(M3TournamentType::_day3, 1)->CompleteTournament();
    ASSERT_TRUE(FramesUntil([&] { return claimed == 1; }));
    ASSERT_TRUE(FramesUntil([&] { return progress->Coins() > 0; }));
    EXPECT_EQ(claimed, 2);
    // The claim outlives the refusal, or there would be no second request. Once the server has
    // taken it, it has to be gone, so that the prize isn't asked for once more.
    EXPECT_FALSE(Claims::Find<TournamentPrize>("fair_1"));
}

// His new one may not have heard of him yet.
TEST_F(FairPrizes, AnOldHamperLeavesThisWeeksAlone) {
    const auto hamper =
        game->SpecialEvents()->GetSpecialItemById<TeamChestTournamentEventItem>("TournamentTeamEventChest");
    const int64_t now = DateTimeUtils::GetServerTime() * 1000;
    hamper->SetServerSettings({.id = hamper->id, .start = now - 1000, .end = now + 1'000'000, .order = 8});
    hamper->SetStarted(true);
    // The hamper runs with order 8, so the result of week 1 mustn't mark it as rewarded and that
    // of week 8 must. The old one goes first: after week 8 the mark would be there already and the
    // check would prove nothing.
    for (const int week : {1, 8}) {
        const Shared<TournamentRewardPart> part = Over(M3TournamentType::_teamChest, 1);
        // Set before CompleteTournament, as Over gives no order and the same key to both results.
        part->Order = week;
        part->LeaderboardKey = std::to_string(week);
        part->CompleteTournament();
        ASSERT_TRUE(FramesUntil([] { return !Claims::Find<TournamentPrize>("fair_1"); }));
        EXPECT_EQ(hamper->IsRewarded(), week == 8);
    }
}

// Slate, parcel, hamper and a new league are four windows. Nothing is forgotten when the game ends in between.
TEST_F(FairPrizes, MoreThanTwoWindowsWaitForTheNextReturn) {
    game->TeamsController()->currentTeam = MakeShared<Teams::MyTeamItem>();
    game->TeamsController()->currentTeam->id = 7;
    using enum M3TournamentType;
    constexpr auto End = M3TournamentStatus::End;
    // Two results make the four windows: the stars bring the slate, the parcel and, as the league
    // goes from 1 to 2, the switch; the chest brings the hamper.
    ended = MakeShared<std::vector<M3TournamentDTO>>(std::vector<M3TournamentDTO>{{.m3TourId = "stars_1",
                                                                                   .m3TourType = _teamStars,
                                                                                   .status = End,
                                                                                   .position = 1,
                                                                                   .score = 160,
                                                                                   .league = 1,
                                                                                   .nowLeague = 2,
                                                                                   .leaderboardKey = "k"},
                                                                                  {.m3TourId = "hamper_1",
                                                                                   .m3TourType = _teamChest,
                                                                                   .status = End,
                                                                                   .position = 1,
                                                                                   .score = 90,
                                                                                   .leaderboardKey = "h"}});
    // Return raises the same two results again after each Reset, so what was already shown has to
    // be remembered across it. The four windows come as two, then one, then one.
    EXPECT_EQ(Return(), "TeamStarsTournamentRatingDialog TeamStarsTournamentRewardDialog ");
    game->Reset();
    EXPECT_EQ(Return(), "TopTeamLeagueSwitchDialog ");
    game->Reset();
    EXPECT_EQ(Return(), "TeamStarsChestTournamentRewardDialog ");
    ended->clear(); // the server has heard that they are taken
    EXPECT_EQ(Return(), "");
}
