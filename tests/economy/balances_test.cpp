/*
 * Checks that balances can't be overdrawn or overflow, and that energy comes back by the clock.
 * Many tests compare three views: the amount in memory, the one shown, and the one on disk, which
 * is what a restart goes on from. The player begins with 1000 coins, 10 keys, 5 stars and 20 of 50
 * energy, and the numbers below build on that. Restart takes the seconds that pass while the game
 * is closed.
 */
#include "economy/resources/game_resources_controller.h"
#include "economy_test.h"

#include <climits>

TEST_F(Economy, SpendingNeverOverdrawsAndSavesWhereItShould) {
    ICoins& coins = *Currencies().FindForCoins();
    EXPECT_FALSE(coins.TrySpendCoins(1001, false, true));
    EXPECT_FALSE(coins.TrySpendCoins(-1, false, true));
    EXPECT_TRUE(Currencies().TrySpentCurrency(CrossCurrency::Coins, 1000, true));
    EXPECT_EQ(Shown("coins"), 0);
    EXPECT_EQ(OnDisk()->progress->Coins(), 0);
    EXPECT_EQ(OnDisk()->progress->coinsSpendCurrentDay, 1000);

    // A negative number of keys throws, while a negative number of coins is merely refused.
    EXPECT_THROW(Currencies().FindForKeys()->TrySubstractKeys(-1), std::invalid_argument);
    EXPECT_FALSE(Currencies().FindForKeys()->TrySubstractKeys(11));
    EXPECT_TRUE(Currencies().FindForKeys()->TrySubstractKeys(4));
    EXPECT_EQ(OnDisk()->progress->Keys(), 10); // the quest saves them
    EXPECT_TRUE(Currencies().FindForStars()->TrySubstractStars(5));
    EXPECT_EQ(OnDisk()->progress->Stars(), 0);
}

TEST_F(Economy, CurrenciesStopAtTheEndOfTheirRangeAndUnknownOnesAreRefused) {
    for (const CrossCurrency kind : {CrossCurrency::Coins, CrossCurrency::Frendies, CrossCurrency::Christmas}) {
        Currencies().AddCurrency(kind, INT_MAX);
        // The sum would no longer fit into an int, so the balance has to stay at the largest value
        // instead of turning negative.
        Currencies().AddCurrency(kind, 7);
        EXPECT_EQ(Currencies().GetCurrency(kind), INT_MAX);
    }
    EXPECT_FALSE(Currencies().TrySpentCurrency(CrossCurrency::Christmas, -5, true));
    EXPECT_TRUE(Currencies().TrySpentCurrency(CrossCurrency::Christmas, INT_MAX, true));
    EXPECT_FALSE(Currencies().IsAvaliable(CrossCurrency::Christmas));

    engine::ExpectedErrors errors;
    // Keys exist, but can't be spent this way. Take empties the list, so each of the two kinds has
    // to log an error of its own.
    for (const CrossCurrency kind : {CrossCurrency::Unknown, CrossCurrency::Keys}) {
        EXPECT_FALSE(Currencies().TrySpentCurrency(kind, 1, true));
        EXPECT_NE(errors.Take(), "");
    }
    EXPECT_EQ(progress->Keys(), 10);
}

TEST_F(Economy, BoostersAreSavedTogetherWithTheirPrice) {
    const int price = 90, before = game->GetBoosterCount(BoosterType::Magnet);
    // That is 269, one coin short of three boosters, but plenty for the wrapped price of 14 below.
    progress->SetCoins(3 * price - 1);
    EXPECT_FALSE(game->TryBuyBoosters(BoosterType::Magnet, 3));
    EXPECT_FALSE(game->TryBuyBoosters(BoosterType::Magnet, -3));
    EXPECT_FALSE(game->TryBuyBoosters(BoosterType::Magnet, 47721859)); // its price would wrap round to 14
    progress->SetCoins(3 * price);
    EXPECT_TRUE(game->TryBuyBoosters(BoosterType::Magnet, 3));
    // Coins and boosters are both read from disk, so neither can have been saved without the
    // other.
    EXPECT_EQ(OnDisk()->progress->Coins(), 0);
    EXPECT_EQ(OnDisk()->GetBoosterCount(BoosterType::Magnet), before + 3);
    EXPECT_EQ(game->GameResources()->GetBoughtBoosters().at(BoosterType::Magnet), 3);
}

// ---- Energy

TEST(EnergyPace, IsWholeSecondsAndNothingWithoutALimit) {
    EXPECT_EQ((LivesData::RecoveryLimitData{3, 5}.SecondsForOne()), 2160);
    EXPECT_EQ((LivesData::RecoveryLimitData{1.0001f, 7}.SecondsForOne()), 514);
    EXPECT_EQ((LivesData::RecoveryLimitData{3, 0}.SecondsForOne()), 0);
}

TEST_F(Economy, EnergyComesBackAsleepAndClosedUpToItsLimit) {
    const int period = Lives().LivesRecoveryTime();
    Clock::Advance(3 * period + 1);
    Frame();
    EXPECT_EQ(Shown("energy"), 23);
    Restart(4 * period);
    EXPECT_EQ(Lives().LivesAmount(), 27);
    int64_t full = 0;
    ASSERT_TRUE(Lives().IsWaitingForNextLives(full));
    // 23 are missing from 50. The few seconds allowed cover what has already run of the current
    // period.
    EXPECT_NEAR(full, Clock::CalendarNow() + 23 * period, 3);
    Restart(1000 * period);
    EXPECT_EQ(Lives().LivesAmount(), 50);
    EXPECT_FALSE(Lives().IsWaitingForNextLives(full));
}

// 32 bits of seconds end on 19 January 2038.
TEST_F(Economy, EnergyComesBackIn2040Too) {
    // The largest signed number of 32 bits is 2'147'483'647, so this time needs a wider type all
    // the way to the file.
    Clock::SetCalendar(2'220'000'000);
    Restart();
    Lives().SetLivesAmount(20);
    const int period = Lives().LivesRecoveryTime();
    EXPECT_NEAR(Lives().LivesRecoveryTimeLeft(), period, 2);
    Restart(3 * period + 1);
    EXPECT_EQ(Lives().LivesAmount(), 23);
    // Whole days are compared, as the clock has moved on by some periods since it was set.
    EXPECT_EQ(OnDisk()->progress->saveTime / 86400, 2'220'000'000 / 86400);
}

TEST_F(Economy, BeingKilledRightAfterPayingGivesNoEnergyBack) {
    Lives().RefillLives(true);
    // A long time passes while the energy is full. It must not be counted towards the 30 that are
    // spent afterwards.
    Clock::Advance(100'000);
    Frame();
    ASSERT_TRUE(LivesController::Instance()->TrySubstractLives(30, true));
    Restart(5);
    EXPECT_EQ(Lives().LivesAmount(), 20);
}

TEST_F(Economy, AClockSetBackTakesNothingAndGivesNothing) {
    LivesController::Instance()->UseInfinityLives<StandardLives>(600);
    Clock::SetCalendar(Clock::CalendarNow() - 5 * 24 * 3600);
    Frame();
    EXPECT_EQ(Lives().LivesAmount(), 20);
    // The wait may not grow by the five days the clock went back; one period later the next energy
    // comes as usual.
    EXPECT_LE(Lives().LivesRecoveryTimeLeft(), Lives().LivesRecoveryTime());
    EXPECT_NEAR(Lives().InfiniteLivesTimeLeft(), 600, 1);
    Clock::Advance(Lives().LivesRecoveryTime() + 1);
    Frame();
    EXPECT_EQ(Lives().LivesAmount(), 21);
}

TEST_F(Economy, EndlessEnergyStacksMakesPlayFreeAndEnds) {
    LivesController& lives = *LivesController::Instance();
    game->GameResources()->AddInfLives(3600);
    game->GameResources()->AddInfLives(3600);
    lives.UseInfinityLives<StandardLives>(600);
    game->GameResources()->UseInfLives(3600);
    // Using more while some is running adds to it: 600 + 3600 = 4200. One of the two stored hours
    // is left.
    EXPECT_EQ(lives.GetInfinityLivesTimeLeft(), 4200);
    EXPECT_EQ(game->GameResources()->GetInfLivesCount(), 1);
    // While energy is endless a price takes nothing away, but it still has to be within the 20
    // that are there.
    EXPECT_TRUE(lives.TrySubstractLives(20, true));
    EXPECT_FALSE(lives.TrySubstractLives(21, true));
    EXPECT_EQ(lives.GetLivesAmount(), 20);
    Restart(4000); // which starts what still waits
    EXPECT_EQ(game->GameResources()->GetInfLivesCount(), 0);
    // Of 4200 seconds 200 are left after 4000, and the stored hour is added: 200 + 3600 = 3800.
    EXPECT_NEAR(lives.GetInfinityLivesTimeLeft(), 3800, 60);
    Frame(2); // in which it is saved
    Restart(3500);
    EXPECT_TRUE(lives.IsInfiniteLives());
    Restart(400);
    EXPECT_FALSE(lives.IsInfiniteLives());
}

TEST_F(Economy, PinkEnergyIsAKindOfItsOwn) {
    LivesController& lives = *LivesController::Instance();
    // Before this kind is first chosen, its amount is -1 rather than 0.
    EXPECT_EQ(lives.GetLivesAmount<PinkLives>(), -1);
    lives.SetCurrentLives<PinkLives>();
    EXPECT_TRUE(lives.TrySubstractLives(3, true));
    Frame();
    EXPECT_EQ(lives.GetLivesAmount<PinkLives>(), 47);
    EXPECT_EQ(lives.GetLivesAmount<StandardLives>(), 20);
    Clock::Advance(10 * Lives().LivesRecoveryTime());
    Frame();
    // Without a type the current kind is asked. Ten periods would bring the pink 47 to 57, but it
    // stops at 50.
    EXPECT_EQ(lives.GetLivesAmount(), 50);
}
