// Pim wants so many rooms in a row. His goal is paid once, however late one comes for it.
#include "events/cache/cached_events.h"
#include "events/events_game.h"
#include "events/pim/buddy_event_item.h"
#include "persistence/progress/progress_data.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// Pim's event is described here in memory: three rooms in a row win 70 coins. Announce writes its
// time and its rooms into the cached events, and Restart makes the game read them, so a new
// announcement needs a restart after it. The streak and the owed prize live in the save and
// outlast that. The cases win and lose rooms by calling the event directly, then wait for the
// prize window and compare the coins.
struct PimsEvent : EventsGame {
    PimsEvent() {
        Describe(
            R"({"class": "BuddyEventItem", "id": "BuddyEvent", "streakToWin": 3, "reward": {"products": ["70 Coins"]},
            "parts": [{"class": "HOEventSavePart"}]})");
    }
    static constexpr const char* Rooms = R"({"presets": [
        {"level": 1, "hoId": 1, "energyCost": 5, "taskItems": 8, "sceneItems": 34, "timer": 85, "mode": 0},
        {"level": 2, "hoId": 2, "energyCost": 5, "taskItems": 9, "sceneItems": 36, "timer": 85, "mode": 0}]})";
    // Start and end are seconds from now and become milliseconds when stored. With the defaults
    // the event began a day ago and ends in a day; -2 * OneDay and -60 make one that ended a
    // minute ago.
    static void Announce(int start = -OneDay, int end = OneDay, const char* rooms = Rooms) {
        const int64_t now = DateTimeUtils::GetServerTime();
        CachedEvents().Save({{.id = "BuddyEvent",
                              .start = (now + start) * 1000,
                              .end = (now + end) * 1000,
                              .order = 4,
                              .customData = rooms}});
    }
    // Looked up anew at each call, as a reference taken before a restart may not outlast it.
    BuddyEventItem& Pim() const { return *Event("BuddyEvent").As<BuddyEventItem>(); }
    // His prize comes by itself; the player opens it and goes on.
    bool TakePrize() {
        const Ref<BaseDialog> window = Windows()->GetWindow("RewardDialogBuddyEvent");
        // Waits 300 frames at most. No window within that time means no prize, which is an
        // expected answer after it has been paid.
        for (int i = 0; i < 300 && !window->IsOpened(); ++i) Frame();
        if (!window->IsOpened()) return false;
        window->Close();
        // Goes on once the window is fully closed, so that callers count the coins after that.
        FramesUntil([&] { return window->State() == DialogState::Closed; });
        return true;
    }
};

} // namespace

TEST_F(PimsEvent, CountsRoomsInARow) {
    Announce();
    Restart();
    ASSERT_TRUE(Pim().IsAvailable());
    EXPECT_EQ(Pim().CurrentPreset().level, 1);
    Pim().SucsessGameComplete();
    EXPECT_EQ(Pim().CurrentPreset().level, 2);
    // Two wins would ask for a third room, but the list has two, so it stays at the last.
    Pim().SucsessGameComplete();
    EXPECT_EQ(Pim().CurrentPreset().level, 2) << "beyond the list comes its last room";
    Restart();
    // The streak has outlived the restart, and a single lost room then sets it to 0, not to 1.
    EXPECT_EQ(Pim().StreakValue, 2);
    Pim().FailedGameComplete();
    EXPECT_EQ(Pim().StreakValue, 0);
    EXPECT_FALSE(Pim().IsRewardOwed());
}

TEST_F(PimsEvent, OwesThePrizeBeyondItsEndAndPaysItOnce) {
    Announce();
    Restart();
    for (int i = 0; i < 3; ++i) Pim().SucsessGameComplete();
    EXPECT_TRUE(Pim().IsRewardOwed());
    // The event is over before the prize was fetched, so the debt must outlive the event's own
    // time.
    Announce(-2 * OneDay, -60);
    Restart();
    const int before = Save()->Progress()->Coins();
    EXPECT_TRUE(Pim().IsRewardOwed());
    ASSERT_TRUE(TakePrize());
    EXPECT_EQ(Save()->Progress()->Coins(), before + 70);
    EXPECT_FALSE(Pim().IsAvailable());
    // Another start must neither show the window nor pay again.
    Restart();
    EXPECT_FALSE(TakePrize());
    EXPECT_EQ(Save()->Progress()->Coins(), before + 70);
}

TEST_F(PimsEvent, OwesThePrizeAlsoWhenANewVersionAsksForMoreRooms) {
    Announce();
    Restart();
    for (int i = 0; i < 3; ++i) Pim().SucsessGameComplete();
    // The old description goes first, so that the new one stands alone. It asks for 5 rooms where
    // 3 were won: the debt dates from the third win and mustn't be worked out again from the
    // streak.
    settings->items.clear();
    Describe(R"({"class": "BuddyEventItem", "id": "BuddyEvent", "streakToWin": 5, "reward": {"products": ["70 Coins"]},
        "parts": [{"class": "HOEventSavePart"}]})");
    Restart();
    EXPECT_TRUE(Pim().IsRewardOwed());
}

TEST_F(PimsEvent, TakesNoRoomsThatCantBePlayed) {
    // Has to exist before the restart, when the bad rooms are read and errors are expected.
    engine::ExpectedErrors errors;
    // Each room has one flaw of its own: a place 999, 50 things to find among 36, and a timer of 1
    // where the others have 85.
    Announce(-OneDay, OneDay, R"({"presets": [
        {"level": 1, "hoId": 999, "energyCost": 5, "taskItems": 8, "sceneItems": 34, "timer": 85, "mode": 0},
        {"level": 2, "hoId": 2, "energyCost": 5, "taskItems": 50, "sceneItems": 36, "timer": 85, "mode": 0},
        {"level": 3, "hoId": 2, "energyCost": 5, "taskItems": 9, "sceneItems": 36, "timer": 1, "mode": 0}]})");
    Restart();
    EXPECT_TRUE(Pim().CustomData.presets.empty());
    // An event whose rooms have been dropped altogether has nothing to offer, though its time is
    // right.
    EXPECT_FALSE(Pim().IsAvailable());
}
