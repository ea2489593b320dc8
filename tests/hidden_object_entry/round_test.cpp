/*
 * Plays levels from entry to result and checks what they cost, pay and leave behind in energy,
 * coins, keys, boosters, the streak and its chests. A typical test enters, joins a Witness to the
 * game's events, then wins or lets the time run out, and compares the progress with what the
 * Witness heard. The Witness has to join before the level ends, as it is told of the end by an
 * event. Where a test needs an ad, AdsEverywhere takes the place of the game's ads. The chest
 * tests ask the reward controller directly, without playing.
 */
#include "analytics/ads/ads_controller.h"
#include "economy/lives/lives_controller.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/entry/ho_reward_controller.h"
#include "hidden_object/entry/pre_level_booster_controller.h"
#include "hidden_object/entry/window/enter_dialog.h"
#include "hidden_object/results/ad_item_multiply_reward.h"
#include "hidden_object/results/end_level_data.h"
#include "hidden_object/results/end_level_dialog.h"
#include "hidden_object/results/out_of_time_dialog.h"
#include "hidden_object/tasks/task_logic.h"
#include "hidden_object_entry/regular_player.h"
#include "network/server/game_server.h"

namespace {

using Round = RegularPlayer;
using namespace UIConstants;

// Writes down what it hears.
struct Witness : BaseHOTaskLogic {
    static Shared<Witness> Join() {
        const auto witness = MakeShared<Witness>();
        EventManager::AddHandler(witness);
        return witness;
    }
    void OnSuccessComplete(const FinishData&, const CompleteData& complete) override {
        heard += "won ";
        // The reward may hold other things than coins, and several packs of coins, so they are
        // summed.
        for (const Products::Product& product : complete->reward->Products())
            if (product.Type() == RewardType::Coins) coins += product.Count();
    }
    void OnTimeOut(const FinishData&) override { heard += "late "; }
    void OnManualLeave(const FinishData&) override { heard += "left "; }
    void OnLevelFailed(const FinishData&) override { heard += "failed "; }
    std::string heard;
    int coins = 0; // that the level paid
};

// Controller and unit in one object, so an ad is on offer at any location but the banner. Showing
// one is merely counted and gives nothing back: the test has to raise OnAdsViewed itself to play
// the viewer who watched to the end.
struct AdsEverywhere : AdsController, IAdUnit {
    static Shared<AdsEverywhere> Install() {
        const auto ads = MakeShared<AdsEverywhere>();
        Game()->Ads = ads;
        return ads;
    }
    Ref<IAdUnit> GetAvailableUnit(AdLocation location) const override {
        // The method is const but the unit it hands out isn't, hence the cast.
        return location == AdLocation::Banner ? nullptr : const_cast<AdsEverywhere*>(this);
    }
    void ShowAd(const Ref<IAdUnit>&, const SourceParameters&) override { ++shown; }
    AdLocation Location() const override { return AdLocation::None; }
    bool IsAvailable() const override { return true; }
    int shown = 0;
};

TEST_F(Round, ALevelIsChargedOnceAndOnlyWhenItBegins) {
    progress->hearts = 1;
    // One energy is less than the 2 a level costs, so the start is refused.
    EXPECT_FALSE(HOEnter().StartHO(Select()));
    progress->hearts = 100;
    EXPECT_TRUE(HOEnter().StartHO(Select()));
    // The first start is still on its way, so a second is refused. Neither has taken energy yet:
    // 100 becomes 98 once the level runs.
    EXPECT_FALSE(HOEnter().StartHO(Select()));
    EXPECT_EQ(progress->hearts, 100);
    ASSERT_TRUE(Begins());
    EXPECT_FALSE(HOEnter().TryStartHO());
    EXPECT_EQ(progress->hearts, 98);

    HOEnter().ProcessLeave();
    // While energy is unlimited a level begins without a charge, so the 98 from before must stay.
    LivesController::Instance()->UseInfinityLives<StandardLives>(600);
    ASSERT_TRUE(Enters());
    EXPECT_EQ(progress->hearts, 98);
}

TEST_F(Round, AClockIsLentAfterTwoLossesInARow) {
    const int clocks = game->GetBoosterCount(BoosterType::Clock);
    // Two losses must come first, so the bonus time shows from the third entry on and stays for
    // the fourth while the losses continue.
    for (const int more : {0, 0, 45, 45}) {
        ASSERT_TRUE(Enters());
        EXPECT_EQ(HOEnter().SceneContextReadyData->BonusTime, more);
        HOEnter().ProcessFailLeave();
        HOEnter().PreLevelBoosterController->ClearSelectedBoosters(); // as the entry window does
    }
    ASSERT_TRUE(Enters());
    ASSERT_TRUE(Wins());
    // The win has ended the row of losses, so the next level must begin without extra time.
    HOEnter().PreLevelBoosterController->ClearSelectedBoosters();
    ASSERT_TRUE(Enters());
    EXPECT_EQ(HOEnter().SceneContextReadyData->BonusTime, 0);
    // The clock was lent, so the player's own count is what it was at the start.
    EXPECT_EQ(game->GetBoosterCount(BoosterType::Clock), clocks);
}

TEST_F(Round, TheChestIsPaidWithTheLevelAndTheStampMultipliesOnlyTheLevel) {
    progress->streak = 9;
    game->UnlockBooster(BoosterType::Stamp);
    game->AddBooster(BoosterType::Stamp, 1);
    // Counted after unlocking and adding, so the check below holds however many the save had
    // before.
    const int stamps = game->GetBoosterCount(BoosterType::Stamp);
    HOEnter().PreLevelBoosterController->SelectBooster(BoosterType::Stamp);
    ASSERT_TRUE(Enters());
    const auto witness = Witness::Join();
    ASSERT_TRUE(Wins());
    EXPECT_EQ(witness->heard, "won ");
    EXPECT_EQ(progress->Keys(), 50 + 3);
    // 2000 is what the save begins with and 20 is the chest's share, which the Witness doesn't
    // count. A stamp that multiplied the chest too would break this sum.
    EXPECT_EQ(progress->Coins(), 2000 + witness->coins + 20);
    EXPECT_EQ(progress->hearts, 100 - 2);
    EXPECT_EQ(game->GetBoosterCount(BoosterType::Stamp), stamps - 1);
    EXPECT_EQ(progress->streak, 10);
    EXPECT_FALSE(HOEnter().IsLevelRunning());
    EXPECT_TRUE(FramesUntil([&] { return IsShown("EndLevelDialog/playButton"); }));
}

TEST_F(Round, NoChestAndNoStreakBeforeItsTime) {
    Room().keysEarnedCount = 10;
    ASSERT_TRUE(Enters());
    const auto witness = Witness::Join();
    ASSERT_TRUE(Wins());
    // Nothing comes on top of what the level paid, so no chest was added.
    EXPECT_EQ(progress->Coins(), 2000 + witness->coins);
    EXPECT_EQ(progress->streak, 0);
    // The win is still counted here, though the streak that leads to chests stays at 0.
    EXPECT_EQ(progress->trueStreak, 1);
}

TEST_F(Round, TheRowGoesOnWhenCoinsComeInPlaceOfKeysAndBack) {
    // Opens the window afresh before reading the index, so the answer is what a player would be
    // shown now and not what an earlier opening left.
    const auto promised = [] {
        Window<EnterDialog>(DIALOG_ENTER)->CloseImmediately();
        Window<EnterDialog>(DIALOG_ENTER)->Open();
        return HOEnter().ChestIndex();
    };
    progress->streak = 2;
    ASSERT_TRUE(Enters());
    // Set after entering, so the level begins while keys are still wanted and ends when they no
    // longer are. The row must go from 2 to 3 across that change.
    progress->SetKeys(10000); // this search brings the last
    ASSERT_TRUE(Wins());
    EXPECT_EQ(HOEnter().Streak(), 3);
    EXPECT_EQ(promised(), 3);
    progress->SetKeys(0); // there are new chapters
    EXPECT_EQ(promised(), 3);
}

TEST_F(Round, ChestsHoldNeitherKeysNorStars) {
    HORewardController& chests = *HOEnter().RewardController;
    EXPECT_EQ(chests.ChestCount(), 6);
    // Runs past the 6 chests on purpose: streaks 6 and 7 must still give a pack, and it is held to
    // the same rule.
    for (int streak = 0; streak < 8; ++streak)
        for (const Products::Product& product : chests.GetReward(streak)->Products())
            EXPECT_TRUE(product.Type() != RewardType::Keys && product.Type() != RewardType::Star);
}

// And leaving the room for another try doesn't change what is in it.
TEST_F(Round, AChestSurprisesNowAndThen) {
    HORewardController& chests = *HOEnter().RewardController;
    // Takes the first product for the coins, so the contents must not be empty.
    const auto coins = [](const std::vector<Products::Product>& contents) { return contents.front().Count(); };
    // Prepares the chest anew and sums it up as the amount of coins and the number of things in
    // it. Called twice with the same count of collected items, it must give the same pair, or
    // leaving and entering again would change the chest.
    const auto prepared = [&] {
        chests.PrepareCashedRewardByStreak();
        return std::pair(coins(chests.CurrentReward()), chests.CurrentReward().size());
    };
    const int promised = coins(chests.Contents(HOEnter().Streak()));
    int surprises = 0, row = 0;
    // Steps of 8 up to 1600 make 200 chests.
    for (progress->totalCollectedItemsCount = 0; progress->totalCollectedItemsCount < 1600;
         progress->totalCollectedItemsCount += 8) {
        const auto [amount, things] = prepared();
        EXPECT_EQ(prepared(), std::pair(amount, things));
        EXPECT_GE(amount, promised);
        // More coins than promised or a second thing beside them makes a surprise; fewer coins are
        // ruled out above.
        const bool isSurprise = amount > promised || things > 1;
        surprises += isSurprise;
        row = isSurprise ? 0 : row + 1;
        // At most 24 plain chests may follow one another.
        EXPECT_LT(row, 25);
    }
    EXPECT_TRUE(surprises > 25 && surprises < 60) << surprises;
}

TEST_F(Round, AnEventMayHaveChestsOfItsOwn) {
    HORewardController& chests = *HOEnter().RewardController;
    const Ref<Products::ProductsPack> usual = chests.GetReward(0);
    const auto its = MakeShared<HORewardSpecialEventData>();
    its->eventId = GameConstants::ID_EVENT_TOY_SHOP;
    its->priority = 2;
    its->streakRewards =
        engine::FindAsset<Products::NestedProductsPackWithLevel>("settings/HOEnter/Rewards/late_chests");
    // The list is given a plain pointer, so its owner has to live through the checks that follow.
    chests.rewardData->hoRewardData.push_back(its.get());
    // Being listed isn't enough: until the event runs, the usual chests stay.
    EXPECT_EQ(chests.GetReward(0), usual);
    // Without conditions the event can run whatever this player's progress is.
    game->SpecialEvents()->GetSpecialItemById(its->eventId)->conditions.clear();
    game->SpecialEvents()->RunNow(its->eventId, 3 * 86400);
    EXPECT_EQ(chests.GetReward(0), its->streakRewards->ChildPacks().at(0));
    game->SpecialEvents()->RunNow(its->eventId, 0);
    EXPECT_EQ(chests.GetReward(0), usual);
}

TEST_F(Round, WithoutCoinsTimeIsNotOfferedAndGivingUpIsAFail) {
    // One coin less than the 150 that more time costs.
    progress->SetCoins(149);
    progress->streak = 3;
    ASSERT_TRUE(Enters());
    const auto witness = Witness::Join();
    ASSERT_TRUE(Shows(DIALOG_OUT_OF_TIME));
    EXPECT_EQ(IsShown("OutOfTimeDialog/buyTimeButton"), Shop::OffersCoins());
    EXPECT_FALSE(IsShown("OutOfTimeDialog/watchAdsBtn"));
    // Closing this window gives the level up, which is heard as a failure and not as leaving, and
    // ends the streak of 3.
    Window<BaseDialog>(DIALOG_OUT_OF_TIME)->TryCloseWindowByEscapeButton();
    ASSERT_TRUE(Shows(DIALOG_ENTER));
    EXPECT_EQ(witness->heard, "late failed ");
    EXPECT_EQ(progress->streak, 0);
    EXPECT_EQ(progress->Coins(), 149);
    Window<BaseDialog>(DIALOG_ENTER)->TryCloseWindowByEscapeButton();
    EXPECT_TRUE(ComesInto("GardenScene"));
}

TEST_F(Round, TimeIsPaidForOnceHoweverOftenItIsTapped) {
    ASSERT_TRUE(Enters() && Shows(DIALOG_OUT_OF_TIME));
    // A frame passes after each tap, so the later ones reach the window while it is already
    // dealing with the first.
    for (int tap = 0; tap < 3; ++tap, Frame()) Window<OutOfTimeDialog>(DIALOG_OUT_OF_TIME)->BuyTimeButtonClick();
    ASSERT_TRUE(Begins());
    EXPECT_EQ(progress->Coins(), 2000 - 150);
    EXPECT_TRUE(Wins());
}

TEST_F(Round, AClockOfOnesOwnIsUsedBeforeCoins) {
    game->UnlockBooster(BoosterType::Clock);
    // Brings the count to exactly one whatever the save and the unlocking gave: with 3 clocks it
    // adds -2.
    game->AddBooster(BoosterType::Clock, 1 - game->GetBoosterCount(BoosterType::Clock));
    for (const int coins : {2000, 2000 - 150}) {
        // In the second round the level is still running on the time just gained, so it isn't
        // entered again but left to run out once more. The first round spends the clock, the
        // second 150 coins.
        ASSERT_TRUE((HOEnter().IsLevelRunning() || Enters()) && Shows(DIALOG_OUT_OF_TIME));
        Window<OutOfTimeDialog>(DIALOG_OUT_OF_TIME)->BuyTimeButtonClick();
        ASSERT_TRUE(Begins());
        EXPECT_EQ(progress->Coins(), coins);
        EXPECT_EQ(game->GetBoosterCount(BoosterType::Clock), 0);
    }
}

TEST_F(Round, AnAdDoublesTheCoinsOnceAndSparesTheNextAd) {
    const auto ads = AdsEverywhere::Install();
    ASSERT_TRUE(Enters());
    const auto witness = Witness::Join();
    GameServer::Instance().SetOnline(true);
    ASSERT_TRUE(Wins());
    ASSERT_TRUE(FramesUntil([&] { return IsShown("EndLevelDialog/watchAd"); }));
    // The level's own coins are already in this sum, so paying them once more is what doubles
    // them.
    const int before = progress->Coins();
    const auto result = Window<EndLevelDialog>(DIALOG_END_LEVEL);
    result->AdUIItem()->WatchButtonClick();
    ads->OnAdsViewed.Raise();
    // A repeated report of the same ad must not pay again.
    ads->OnAdsViewed.Raise();
    EXPECT_EQ(progress->Coins(), before + witness->coins);
    result->HomeButtonClick();
    GameServer::Instance().SetOnline(false);
    EXPECT_TRUE(ComesInto("GardenScene"));
    // The way home would be the place for another ad, but the one watched by choice remains the
    // only one shown.
    EXPECT_EQ(ads->shown, 1);
}

TEST_F(Round, WhoLacksEnergyFindsTheWayBack) {
    progress->hearts = 0;
    const auto entry = Window<EnterDialog>(DIALOG_ENTER);
    entry->Open();
    ASSERT_TRUE(Shows(DIALOG_ENTER));
    // Accepting without energy leads to another window in place of a level. Closing that one must
    // bring the entry back, and closing the entry must leave no window open.
    entry->OnAcceptButtonClick();
    ASSERT_TRUE(Shows("EnergyReturnsDialog"));
    Window<BaseDialog>("EnergyReturnsDialog")->TryCloseWindowByEscapeButton();
    ASSERT_TRUE(Shows(DIALOG_ENTER));
    entry->TryCloseWindowByEscapeButton();
    EXPECT_TRUE(FramesUntil([] { return !Windows()->HasOpenedWindows(); }));
}

} // namespace
