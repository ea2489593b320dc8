// Toys come by rooms, each once, in any order; rows say thank you once.
#include "events/clinic/item_shop_event.h"
#include "events/events_game.h"

namespace {

using ItemShop::ItemShopEventItem;

// A clinic of nine toys at three won rooms each, so 27 rooms cure them all, and three toys make a
// row to be thanked for. The cases announce a run, restart so that the game reads it, win rooms
// without playing them and fetch the rows' rewards.
struct ToyClinic : EventsGame {
    ToyClinic() {
        Describe(R"({"class": "ItemShop.ItemShopEventItem", "id": "Clinic", "itemsCount": 9, "winsToGetItem": 3,
            "rows": "events/clinic/Rows", "itemShopResources": "events/clinic/Toys", "parts": [{"class": "ItemShop.ItemShopRewardPart", "rewards": "events/clinic/Rows"}]})");
    }
    // The collecting ends an hour before the event.
    void Announce() const {
        // The times are milliseconds, while rewardLimitTime is in seconds: 3600 is the last hour.
        const int64_t now = DateTimeUtils::GetServerTime() * 1000;
        CachedEvents().Save({{.id = "Clinic",
                              .start = now - 1000,
                              .end = now + OneDay * 1000,
                              .customData = R"({"rewardLimitTime": 3600})"}});
    }
    ItemShopEventItem& Clinic() const { return *Event("Clinic").As<ItemShopEventItem>(); }
    void WinRooms(int count) const {
        // Both calls are needed for each room: the toy is chosen first, then the win counts for
        // it.
        while (count-- > 0) {
            Clinic().UpdateCurrentItemData(); // as at the door of a room
            Clinic().CountWin();
        }
    }
};

} // namespace

TEST_F(ToyClinic, CuresEachToyOnceAndThanksOnceARow) {
    Announce();
    Restart();
    ASSERT_TRUE(Clinic().MainLogicAvailable());
    WinRooms(2);
    EXPECT_TRUE(Clinic().ReceivedItems.empty());
    WinRooms(1);
    EXPECT_EQ(Clinic().ReceivedItems.size(), 1u);
    Save()->SaveAll(true);
    Restart();
    EXPECT_EQ(Clinic().ReceivedItems.size(), 1u);
    EXPECT_EQ(Clinic().CurrentItemProgress, 0) << "another toy lies there";
    // Eight toys are left at three rooms each. Compared as a set, since their order is open; a toy
    // given twice would leave another one missing.
    WinRooms(24);
    EXPECT_EQ(std::set(Clinic().ReceivedItems.begin(), Clinic().ReceivedItems.end()),
              (std::set{0, 1, 2, 3, 4, 5, 6, 7, 8}));
    EXPECT_FALSE(Clinic().MainLogicAvailable());
    EXPECT_TRUE(Clinic().IsAvailable()) << "three rows want to say thank you";

    const int before = Save()->Progress()->Coins();
    EXPECT_TRUE(Clinic().ReceiveReward({0, 1, 2}));
    {
        // The two refusals are expected to report errors, so these are allowed within this block
        // alone.
        engine::ExpectedErrors errors;
        EXPECT_FALSE(Clinic().ReceiveReward({0, 1, 2}));
        // These toys are cured and their row is still unpaid, as 3, 4, 5 is accepted below; the
        // order alone is wrong.
        EXPECT_FALSE(Clinic().ReceiveReward({5, 4, 3})) << "rows are known by their order";
    }
    Restart();
    EXPECT_TRUE(Clinic().RewardPart()->IsRewardReceived({0, 1, 2}));
    EXPECT_TRUE(Clinic().ReceiveReward({3, 4, 5}));
    EXPECT_TRUE(Clinic().ReceiveReward({6, 7, 8}));
    EXPECT_EQ(Save()->Progress()->Coins(), before + 620) << "a look that can't be won here is worth two hundred";
    // With the last row thanked nothing is left to do, so the event goes before its time is up.
    EXPECT_FALSE(Clinic().IsAvailable());
}

TEST_F(ToyClinic, CollectsNothingInItsLastHourButStillThanks) {
    Announce();
    Restart();
    WinRooms(6);
    // 3000 seconds are left, less than the 3600 in which collecting is closed.
    Clock::Advance(OneDay - 3000);
    EXPECT_FALSE(Clinic().MainLogicAvailable());
    EXPECT_FALSE(Clinic().IsAvailable()) << "two toys are no row";
    WinRooms(21);
    EXPECT_TRUE(Clinic().IsAvailable());
    // 600 seconds beyond the end, when even waiting rows no longer keep it open.
    Clock::Advance(3600);
    EXPECT_FALSE(Clinic().IsAvailable());
}

TEST_F(ToyClinic, PaysForFullRowsThatNobodyFetchedBeforeItsEnd) {
    Announce();
    Restart();
    WinRooms(27);
    // One row is fetched by hand and the coins are read after it, so the 520 are for the other
    // two.
    EXPECT_TRUE(Clinic().ReceiveReward({0, 1, 2}));
    Save()->SaveAll(true);
    const int before = Save()->Progress()->Coins();
    Clock::Advance(OneDay + 60);
    Restart();
    EXPECT_TRUE(FramesUntil([&] { return Save()->Progress()->Coins() == before + 520; }))
        << "with 200 for a look that can't be won here";
    // The windows are let go first; then another start and 100 frames must not pay the rows a
    // second time.
    FramesUntil([] { return !Windows()->HasOpenedWindows(); });
    Restart();
    Frame(100);
    EXPECT_EQ(Save()->Progress()->Coins(), before + 520);
}

TEST_F(ToyClinic, AsksForFewerRoomsInAShortRun) {
    // Changed in the description before the restart, which builds the event from it. The announced
    // day counts as a short run, so two rooms are enough instead of three.
    kept.front().As<ItemShopEventItem>()->winsInShortRun = 2;
    Announce();
    Restart();
    WinRooms(2);
    EXPECT_EQ(Clinic().ReceivedItems.size(), 1u);
}

TEST_F(ToyClinic, UnveilsNothingForWhoLeftBeforeTheWardWasOpen) {
    Announce();
    Restart();
    WinRooms(3);
    const Ref<BaseDialog> ward = Windows()->GetWindow("ToyShopMainEventDialog");
    ward->Open({}, {Ref<SpecialEventItem>(&Clinic())});
    ASSERT_EQ(Clinic().AvailableItemsForFly.size(), 1u);
    // Closed at once, before the ward was awaited as open, while a toy was still listed to be
    // shown.
    ward->CloseImmediately();
    Clinic().AvailableItemsForFly.clear(); // another save has been chosen since
    // The same window opens again with an empty list, so it mustn't unveil the toy left from the
    // first time.
    ward->Open({}, {Ref<SpecialEventItem>(&Clinic())});
    ASSERT_TRUE(FramesUntil([&] { return ward->State() == DialogState::Open; }));
    // Looks some frames after the ward is open, so that a late unveiling would be seen too.
    Frame(10);
    EXPECT_FALSE(ward->Object().FindBelow("reveal")->IsActive());
}
