// A door a date, each once, whatever the clocks say.
#include "core/scenes/scene_loader.h"
#include "data/time/date_time_utils.h"
#include "events/letter_boxes/daily_bonus_dialog.h"
#include "location/buildings/building.h"
#include "network/server/game_server.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/rewards/daily_bonus_block.h"
#include "support/started_game.h"

namespace {

// The letter boxes are tried in a started game: the fixture takes the bonus's conditions away and
// sets the first launch a day back, so that the first door waits at once. Each case then moves the
// calendar, opens doors and looks at the controller, the coins, the buildings or the window. Clock
// and save are shared state, so a shift of the clock has to come before whatever depends on the
// new date.
constexpr int ADate = 86400;

struct LetterBoxes : StartedGame {
    LetterBoxes() : StartedGame("settled") {
        Boxes().SettingsData()->conditionList.clear();
        // Without this no door would wait yet, for on the date of the first launch itself none
        // does.
        Save()->IAPHistory()->SetFirstLaunchUnixTime(DateTimeUtils::GetCurrentTime() - ADate);
        game->Locations()->CheatsProgress("music_3_thursday"); // all that a door may dress stands there
    }
    // Shifts add up and may be negative; nothing here sets an absolute time.
    static void SetClock(int by) { Clock::SetCalendar(Clock::CalendarNow() + by); }
    const DailyBonusController& Boxes() const { return *game->DailyBonus(); }
    // What that brought.
    int Open() const {
        // The difference is 0 both when no door waits and when the door brings something other
        // than coins.
        const int before = progress->Coins();
        game->DailyBonus()->ReceiveReward();
        return progress->Coins() - before;
    }
    // Answers an empty look while the building isn't found, so it can be polled while a scene is
    // still loading.
    std::string LookOf(const char* building) const {
        const Shared<Building> found = game->Locations()->GetBuildingByName(building);
        return found ? found->CurrentSkin() : "";
    }
};

} // namespace

TEST_F(LetterBoxes, GreetWhoComesBackOnTheNextDate) {
    // The rest of the server's day less four hours ends at 20:00: from 10:00 that is 14 - 4 = 10
    // hours forward, from 22:00 it is 2 - 4 = 2 hours back.
    SetClock(int(ADate - DateTimeUtils::GetServerTime() % ADate) - 4 * 3600); // eight in the evening
    Save()->IAPHistory()->SetFirstLaunchUnixTime(DateTimeUtils::GetCurrentTime());
    EXPECT_FALSE(Boxes().IsDoorWaiting());
    // Now it is 19:00 on the next date. Less than a full day has passed, so the date must count
    // and not 24 hours.
    SetClock(23 * 3600);
    EXPECT_TRUE(Boxes().IsDoorWaiting());

    Save()->IAPHistory()->SetFirstLaunchUnixTime(DateTimeUtils::GetCurrentTime() + 300 * ADate);
    GameServer::Instance().UpdateServerTS(DateTimeUtils::GetCurrentTimeInMs());
    SetClock(ADate);
    EXPECT_TRUE(Boxes().IsDoorWaiting()) << "the clock was wrong at the first start";
}

TEST_F(LetterBoxes, OpenOneADate) {
    int coins = 0, dates = 0;
    // The step runs after the body has raised dates, so two dates are missed after doors 5, 10,
    // 15, 20 and 25. The next door is still the next number.
    for (; dates < 28; SetClock(dates % 5 == 0 ? 3 * ADate : ADate)) { // some dates are missed
        ASSERT_TRUE(Boxes().IsDoorWaiting());
        ASSERT_EQ(Boxes().CurrentDay(), ++dates);
        // Rows of seven, counted from zero: door 7 gives 6 / 7 * 7 = 0, door 8 gives 7, door 28
        // gives 21.
        EXPECT_EQ(Boxes().CurrentPoolStartIndex(), (dates - 1) / 7 * 7);
        coins += Open();
        EXPECT_FALSE(Boxes().IsDoorWaiting());
        EXPECT_EQ(Open(), 0) << "again on the same date";
    }
    EXPECT_EQ(coins, 75 + 50 + 105 + 80);

    // From here on Open() can't be used, as it reads the coins through this pointer.
    progress = nullptr;
    game->Reset();
    SceneLoader::Instance()->LoadGardenScene("GardenScene");
    EXPECT_EQ(Save()->DailyBonus()->lastRewardDay, 28);
    // Looks may take some frames to appear, so the first is waited for before the others are
    // compared.
    EXPECT_TRUE(FramesUntil([&] { return LookOf("mailbox") == "cat"; }));
    for (const auto& [building, look] : {std::pair{"mailbox", "cat"},
                                         {"signpost", "pencil"},
                                         {"lamps", "tulip"},
                                         {"bench_1", "boat"},
                                         {"bench_2", "boat"}})
        EXPECT_EQ(LookOf(building), look);
}

TEST_F(LetterBoxes, ShowWhatTheyGave) {
    // The clock moves after each opening, so door 3 is waiting when the loop ends.
    for (int day = 1; day < 3; ++day, SetClock(ADate)) Open();
    const auto radars = Products::Of(RewardType::BoosterRadar, 50);
    radars.Use();
    const int coins = Open();
    EXPECT_GT(coins, 0) << "in place of one more radar";
    Products::Of(RewardType::BoosterRadar, -50).Use(); // spent, so that no more plenty is there
    // With the radars gone again, door 3 must still tell the coins it gave, not what it would give
    // now.
    const std::vector<Products::Product> given = Boxes().Behind(3);
    ASSERT_EQ(given.size(), 1u);
    EXPECT_EQ(given[0].Type(), RewardType::Coins);
    EXPECT_EQ(given[0].Count(), coins);
}

TEST_F(LetterBoxes, GiveNothingTwiceWhenTheClockIsSet) {
    Open();
    EXPECT_EQ(Boxes().LastRewardDay(), 1);
    // Each round shifts by -shift, +ADate and shift - ADate, which is zero together, so the next
    // one starts from the same time.
    for (const int shift : {3600, ADate, 365 * ADate}) {
        SetClock(-shift);
        // Read after the clock was set and before opening: whether a door opens now or not, the
        // last one opened must bear this number.
        const int day = Boxes().CurrentDay();
        Open();
        EXPECT_EQ(Boxes().LastRewardDay(), day) << "no door is left out";
        SetClock(ADate);
        EXPECT_TRUE(Boxes().IsDoorWaiting()) << "a day later at the latest";
        Open();
        SetClock(shift - ADate);
    }
}

TEST_F(LetterBoxes, GoOnAfterTheirFirstRow) {
    Open();
    // 28 ends the fourth row, 29 begins the fifth and 393 begins a much later one, since 392 is 56
    // * 7.
    for (const int day : {28, 29, 393}) {
        SetClock(ADate);
        game->DailyBonus()->ForceSetCurrentDay(day);
        EXPECT_TRUE(Boxes().IsDoorWaiting());
        Open();
        EXPECT_EQ(Boxes().LastRewardDay(), day);
        EXPECT_EQ(Boxes().CurrentPoolSize(), 7);
    }
}

TEST_F(LetterBoxes, ShowTheWeekAndTheMonth) {
    // Day 9 is the second of the row 8 to 14, hence one box passed, one current and five locked.
    game->DailyBonus()->ForceSetCurrentDay(9);
    const Ref<BaseDialog> window = Windows()->GetWindow("DailyBonusDialog");
    window->Open();
    Frame(3);
    // Counts the boxes in which that part exists and is switched on; a box without it counts as
    // none.
    const auto seen = [&](std::string_view part) {
        int count = 0;
        for (const auto& box : window->Object().GetAllInChildren<UIDailyBonusElement>())
            count += bool(box->Object().Find(part)) && box->Object().Find(part)->IsActive();
        return count;
    };
    EXPECT_EQ(seen("defaultPassed"), 1);
    EXPECT_EQ(seen("defaultCurrent"), 1);
    EXPECT_EQ(seen("defaultLocked"), 5);
    EXPECT_EQ(window->Object().GetInChildren<UIProgressBarWithCustomParts>()->CurrentValue(), 1) << "of four weeks from this one on";
    // After both clicks the last day is still 9, so the second one mustn't open another door.
    window.As<DailyBonusDialog>()->ButtonClick();
    window.As<DailyBonusDialog>()->ButtonClick();
    EXPECT_EQ(Boxes().LastRewardDay(), 9);
    EXPECT_TRUE(Windows()->GetWindow("DailyBonusRewardDialog")->IsOpened());
    EXPECT_FALSE(window->IsOpened());
}
