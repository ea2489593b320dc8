// The cat's savings: what fills her, what a purchase takes out of her, and the window about several stages.
#include "engine/files/files.h"
#include "events/events_game.h"
#include "events/savings/piggy_bank_ho_task_logic.h"
#include "events/savings/piggy_bank_parts.h"
#include "events/savings/piggy_bank_views.h"
#include "events/savings/piggy_bank_windows.h"

namespace {

// The store answers without its stage.
struct Savings : EventsGame {
    // The order matters: the event is described and announced before the restart that reads it,
    // and the store is opened after that. The coins are set to 0 last, so that whatever is counted
    // later came from a purchase.
    Savings() {
        RehearsalStore::ask = nullptr;
        RehearsalStore::show = nullptr;
        // This is the game's own content file, so the 500 and 1500 expected below change with it.
        Describe(*engine::Files::Read(SOURCE_DIR "/content/events/savings/PiggyBankCat.json"))->conditions.clear();
        Announce({"PiggyBankCat"});
        Restart();
        OpenStore();
        Save()->Progress()->SetCoins(0);
    }
    // The store takes some frames to get ready. Whoever buys after another restart calls this
    // again first.
    void OpenStore() {
        store.InitializePaymentSystem();
        FramesUntil([this] { return store.IsInitialized(); });
    }
    PiggyBankEventItem& Cat() const { return *Event("PiggyBankCat").As<PiggyBankEventItem>(); }
    static int Coins() { return Save()->Progress()->Coins(); }
    // So many seconds after the payment it arrives.
    void Open(double delay) const {
        // The delay must be set before the purchase begins, and SaveReward comes before it too, as
        // it settles the amount that is sold.
        RehearsalStore::nextDelay = delay;
        Cat().SaveReward();
        Cat().CurrentIapPart()->BuyIapProduct({});
    }
    // Works while the purse is empty; once there are coins it is true at once, so a second
    // purchase has to be awaited by its sum.
    bool IsPaidOut() {
        return FramesUntil([] { return Coins() > 0; });
    }
    IapController& store = *IapController::Instance();
};

} // namespace

TEST_F(Savings, GrowUpToTheirMeasureAndAreForSaleFromAThirdOn) {
    const auto add = [this](int coins) {
        Cat().GetPart<PiggyBankHOTaskLogic>()->GotAdsReward(coins, RewardType::Coins);
    };
    // She holds 1500 and a third of it is 500: 499 are too few, and one more is enough.
    add(499);
    EXPECT_FALSE(Cat().IsReadyToBuy());
    add(1);
    EXPECT_TRUE(Cat().IsReadyToBuy());
    // 500 + 5000 would be 5500, but the balance stops at 1500.
    add(5000);
    EXPECT_EQ(Cat().Balance(), 1500);
    EXPECT_TRUE(Cat().IsFull());
    Save()->SaveAll(true);
    Restart();
    EXPECT_EQ(Cat().Balance(), 1500);
}

TEST_F(Savings, OfAnOlderVersionThatHeldMoreAreSoldWhole) {
    // Raised for this run alone, so that 2061 fit in. The restart goes back to the described
    // measure, now below what she holds.
    Cat().MaxBalance = 2400;
    Cat().SetBalance(2061);
    Save()->SaveAll(true);
    Restart();
    OpenStore();
    // Above her measure she neither grows to 2071 nor is cut to 1500.
    Cat().SetBalance(Cat().Balance() + 10);
    EXPECT_EQ(Cat().Balance(), 2061);
    ASSERT_TRUE(Cat().CurrentIapPart());
    Open(0);
    ASSERT_TRUE(IsPaidOut());
    EXPECT_EQ(Coins(), 2061);
}

TEST_F(Savings, APurchaseThatComesLateLeavesWhatCameSince) {
    Cat().SetBalance(1000);
    Open(20);
    // The payment must be made before the balance changes, or the 60 coins would not have come
    // after it.
    FramesUntil([] { return RehearsalStore::Instance()->Transactions().size() == 1; });
    Cat().SetBalance(1060);
    ASSERT_TRUE(IsPaidOut());
    EXPECT_EQ(Coins(), 1000);
    // 1060 - 1000: the amount paid for is taken out, and the rest stays.
    EXPECT_EQ(Cat().Balance(), 60);
    EXPECT_TRUE(Cat().IsAvailable()) << "she goes on saving";
}

TEST_F(Savings, AreSoldOnceWhileThePaymentIsOnItsWay) {
    Cat().SetBalance(1000);
    Open(20);
    FramesUntil([] { return RehearsalStore::Instance()->Transactions().size() == 1; });
    // A second attempt during the first one's delay, itself without delay, so a wrongly accepted
    // one would arrive first.
    Open(0);
    ASSERT_TRUE(IsPaidOut());
    // Some more frames, in which a second payment would show itself.
    Frame(20);
    EXPECT_EQ(Coins(), 1000);
    EXPECT_EQ(RehearsalStore::Instance()->Transactions().size(), 1u);
    Cat().SetBalance(900);
    Open(0);
    // 1000 from before and 900 now.
    EXPECT_TRUE(FramesUntil([] { return Coins() == 1900; })) << "she is for sale again";
}

TEST_F(Savings, APurchaseOfAnEarlierRunTakesNothingFromTheNext) {
    Cat().SetBalance(900);
    Open(20);
    FramesUntil([] { return RehearsalStore::Instance()->Transactions().size() == 1; });
    // 5 of the 20 seconds pass, so the payment is still on its way when the next run begins.
    Clock::Advance(5);
    Events().RunNow("PiggyBankCat", OneDay);
    ASSERT_TRUE(FramesUntil([this] { return Cat().Started(); }));
    // Set after the new run has started, so that the 300 belong to that one.
    Cat().SetBalance(300);
    ASSERT_TRUE(IsPaidOut());
    EXPECT_EQ(Coins(), 900);
    // The 900 are paid in full, but taking them out here would empty a balance they never came
    // from.
    EXPECT_EQ(Cat().Balance(), 300);
}

// ---- Several stages

namespace {

// Stands in the window for a real stage and writes down what it is told. Setting a state replaces
// the text and the progress is appended, so the expected text also fixes the order of the calls.
struct Stage : UIPiggyBankPart {
    void SetAvailableToEarn() override { state = "to earn"; }
    void SetAvailableToBuy() override { state = "to buy"; }
    void SetNotAvailable() override { state = "later"; }
    void SetCollected() override { state = "done"; }
    void SetProgressText(int progress, int most) override {
        state += " " + std::to_string(progress) + "/" + std::to_string(most);
    }
    std::string state;
};

} // namespace

TEST_F(Savings, OfSeveralStagesOneIsOpenAtATime) {
    // The layout below names this class, so it has to be known before that is read.
    Classes::Add<Stage>("Stage");
    const auto segment = MakeShared<Segment>();
    // Each stage begins where the one before ends: up to 500, up to 1500, up to 3000.
    segment->balance = {{0, 500, 0, "coins_pile"}, {500, 1500, 0, "coins_bag"}, {1500, 3000, 0, "coins_bucket"}};
    const std::string stage = R"({"class": "PiggyBankBuyIapMaxEventPart"})";
    Describe(R"({"class": "PiggyBankMultiEventItem", "id": "Hamsters", "stagesCount": 3, "parts": [)" + stage + "," +
             stage + "," + stage + "]}")
        .As<PiggyBankMultiEventItem>()
        ->segments = {segment.get()};
    Announce({"Hamsters"});
    Restart();
    PiggyBankMultiEventItem& bank = *Event("Hamsters").As<PiggyBankMultiEventItem>();
    bank.SetBalance(800);
    EXPECT_EQ(bank.Balance(), 500) << "the first stage holds no more";
    // Buying the first stage opens the second, and the same 800 now fit below 1500.
    bank.ItemBought(500);
    bank.SetBalance(800);
    EXPECT_EQ(bank.Balance(), 800);
    // 800 would have been plenty for the first stage, but the second isn't ready for sale with it.
    EXPECT_FALSE(bank.CurrentIapPart()->IsReadyToBuy());

    const auto layout =
        engine::Layout::Read("<layout><PiggyBankMultiDialog name='HamsterDialog' progressBar='' cat='' maxText='' "
                             "titleText='' uiPiggyBankParts='a;b;c'>"
                             "<Stage name='a'/><Stage name='b'/><Stage name='c'/></PiggyBankMultiDialog></layout>",
                             "hamsters");
    const auto window = Windows()->LoadWindowByPrefab(*layout->Template()->Get<PiggyBankMultiDialog>(), true);
    window->Open({}, {Ref<SpecialEventItem>(&bank)});
    const auto state = [&](const char* name) { return window->Object().FindBelow(name)->Get<Stage>()->state; };
    EXPECT_EQ(state("a"), "done");
    // Progress is counted from the very beginning, 800 of 1500, and not as 300 of the stage's own
    // 1000.
    EXPECT_EQ(state("b"), "to earn 800/1500");
    EXPECT_EQ(state("c"), "later");
}
