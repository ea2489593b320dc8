// What only testers open draws, pays and saves once all the same.
#include "events/challenge/daily_challenge_system.h"
#include "events/wheel/fortune_wheel_controller.h"
#include "journal/roulette/roulette_controller.h"
#include "support/started_game.h"

namespace {

struct AsleepDaily : StartedGame {
    AsleepDaily() : StartedGame("regular") {}
};

} // namespace

TEST_F(AsleepDaily, TheWheelTurnsOnceADayWhateverTheClockSays) {
    const int before = progress->Coins();
    // Each call uses a new helper, so the spin of the day has to be remembered outside of it.
    const auto won = FortuneWheelWindowHelper().Spin();
    ASSERT_TRUE(won);
    EXPECT_EQ(progress->Coins(), before + won->product.Count());
    EXPECT_FALSE(FortuneWheelWindowHelper().Spin()) << "the golden one has to be bought";
    // The last spin now lies a year in the future. Setting the clock back must not give another
    // one.
    Clock::SetCalendar(Clock::CalendarNow() - 365 * 86400);
    EXPECT_FALSE(FortuneWheelWindowHelper().Spin());
    // CalendarNow already reads a year less here, so this is a day and a second after the clock
    // was set back, not after the first spin. The player waits a day at most, not a whole year.
    Clock::SetCalendar(Clock::CalendarNow() + 86400 + 1);
    EXPECT_TRUE(FortuneWheelWindowHelper().Spin()) << "a day later at the latest";

    FortuneWheel::FortuneWheelConfigData gap;
    gap.configs.resize(2);
    gap.configs[0].dayIntervals = {1, 2};
    gap.configs[1].dayIntervals = {5, 6};
    // Day 2 belongs to the first config, and day 9, beyond the last interval, still gets the last
    // one. Day 3 lies in the gap between the two and gets none.
    EXPECT_TRUE(gap.GetConfig(2) && gap.GetConfig(9) == &gap.configs[1]);
    EXPECT_FALSE(gap.GetConfig(3));
}

TEST_F(AsleepDaily, TheRouletteSpendsASpinOnlyForAPrize) {
    Roulette roulette;
    roulette.id = "test";
    // A set without sectors has no prize to give, so the first spin is refused. It must not use up
    // the one free spin, which the second try needs.
    roulette.sectorsSets = {MakeShared<RouletteSectorsSet>()};
    RouletteController::AddFreeSpin("test", RewardSourceType::Default);
    EXPECT_FALSE(RouletteController::Spin(roulette));
    // A weight of 0 is not drawn, so the prize is 7 for certain and the test needs no seed.
    roulette.sectorsSets[0]->sectors.push_back({.rewardsData = {{RewardType::Coins, 5}}, .weight = 0});
    roulette.sectorsSets[0]->sectors.push_back({.rewardsData = {{RewardType::Coins, 7}}, .weight = 1});
    const int before = progress->Coins();
    EXPECT_TRUE(RouletteController::Spin(roulette));
    EXPECT_FALSE(RouletteController::Spin(roulette));
    EXPECT_EQ(progress->Coins(), before + 7);
}

TEST_F(AsleepDaily, AChallengesPathIsShownToItsEnd) {
    game->DailyChallenges = MakeShared<DailyChallengeSystem>();
    DailyChallengeSystem& challenges = *game->DailyChallenges();
    challenges.OnGotDailyChallenges(true, R"({"data": [{"id": "MaudsRow", "type": "Holiday"}]})");
    // Five finished levels complete this challenge.
    for (int level = 0; level < 5; ++level) challenges.OnLevelFinished();
    challenges.OnLocationLoaded();
    const Ref<BaseDialog> path = Windows()->GetWindow("UIChallengesProgressPopup"),
                          prize = Windows()->GetWindow("RewardDialog");
    ASSERT_TRUE(FramesUntil([&] {
        // The prize may stand before the path, so it is closed whenever it is open until the path
        // itself has opened.
        if (prize->State() == DialogState::Open) prize->TryCloseWindowByEscapeButton();
        return path->State() == DialogState::Open;
    }));
    path->Close();
    ASSERT_TRUE(FramesUntil([&] { return path->IsClosed(); }));
    // Once its path has been shown and closed, the finished challenge is no longer the current
    // one. In the next test no path is shown, and there it still is.
    EXPECT_FALSE(challenges.GetCurrentPlayingChallenge());
}

TEST_F(AsleepDaily, AChallengeComesOnlyFromAListThatCanBeTrusted) {
    DailyChallengeSystem challenges;
    {
        engine::ExpectedErrors errors;
        // Broken JSON, an id that leads out of its folder and an unknown type: none of them may
        // bring a challenge into the list.
        challenges.OnGotDailyChallenges(true, "{broken");
        challenges.OnGotDailyChallenges(
            true,
            R"({"data": [{"id": "../settings/MaudsRow", "type": "normal"}, {"id": "MaudsRow", "type": "weekly"}]})");
    }
    EXPECT_TRUE(challenges.GetDailyChallenges().empty());
    // There is no month 13, but an end that can't be read doesn't cost the player the challenge.
    challenges.OnGotDailyChallenges(true, R"({"data": [{"id": "MaudsRow", "type": "Holiday", "end": "2020-13-45"}]})");
    ASSERT_TRUE(challenges.GetCurrentPlayingChallenge());
    const int before = progress->Coins();
    for (int level = 0; level < 5; ++level) challenges.OnLevelFinished();
    EXPECT_EQ(progress->Coins(), before + 75);
    EXPECT_EQ(challenges.GetCurrentPlayingChallenge()->GetAvailability(), DailyChallengeAvailabilty::Completed);
}
