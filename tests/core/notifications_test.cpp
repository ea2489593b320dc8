/*
 * Checks which reminders are scheduled when the player leaves and which of them are really shown.
 * Items put in the controller's settings are turned into LocalNotifications when the world pauses,
 * and the waiting list is emptied when it resumes. Leave runs this whole cycle and returns the
 * delays, while the later tests stay paused and move the clock to see what TakeDue hands out.
 */
#include "core/notifications/notifications_controller.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/rewards/fortune_wheel_data.h"
#include "persistence/saves_data.h"
#include "services/notifications/local_notifications.h"
#include "support/started_game.h"

using namespace Notifications;

namespace {

constexpr int Hour = 3600, OneDay = 86400;

struct Reminders : StartedGame {
    // The game brings reminders of its own; without them, each expected list contains just what
    // the test adds.
    Reminders() { game->Notifications()->Settings()->items.clear(); }
    // The returned item is the one in the settings, so changes made to it later count at the next
    // pause.
    template <class T> Shared<T> Add() {
        const auto item = MakeShared<T>();
        game->Notifications()->Settings()->items.push_back(item);
        return item;
    }
    // Seconds from now, in their order, when the player leaves.
    std::vector<int> Leave() {
        // The delays must be read before resuming, because resuming clears the list. They come in
        // the order of the items, not of time.
        world.Pause(true);
        std::vector<int> times;
        for (const auto& reminder : LocalNotifications::waiting)
            times.push_back(int(reminder.delayMilliseconds / 1000));
        world.Pause(false);
        EXPECT_TRUE(LocalNotifications::waiting.empty()) << "nobody is reminded while playing";
        return times;
    }
};

} // namespace

TEST_F(Reminders, EachKindKnowsItsTimes) {
    const auto missing = Add<NotificationsMissingForDayItem>();
    missing->DaysToRemeber = {1, 2.5f};
    missing->TitleKey.Variants = {"first", "second"};
    // 2.5 days are 216,000 seconds, so fractions of a day are kept.
    EXPECT_EQ(Leave(), (std::vector<int>{OneDay, OneDay * 5 / 2}));
    Add<NotificationsMissingFirsDayItem>()->hoursToWait = 3;
    const auto test = Add<NotificationsTestItem>();
    test->ScheduleDelay = 0; // too late
    EXPECT_EQ(Leave(), (std::vector<int>{OneDay, OneDay * 5 / 2, 3 * Hour}));
    test->ScheduleDelay = 5;
    game->Notifications()->Settings()->items[0]->isEnabled = false;
    // The disabled item loses both of its reminders, and the others keep their places: three hours
    // still comes before five seconds.
    EXPECT_EQ(Leave(), (std::vector<int>{3 * Hour, 5}));
    Clock::Advance(OneDay); // no longer the first
    EXPECT_EQ(Leave(), std::vector<int>{5});
}

TEST_F(Reminders, AFreeSpinIsOfferedAgainLater) {
    const auto wheel = Add<NotificationFortuneWheelItem>();
    wheel->remindDays = {3, 7};
    FortuneWheelData& save = *Save()->SavesData()->fortuneWheelData;
    ASSERT_TRUE(save.FreeSpinEnabled());
    // With a spin already free, the first reminder comes after a day, followed by the ones on days
    // 3 and 7.
    EXPECT_EQ(Leave(), (std::vector<int>{OneDay, 3 * OneDay, 7 * OneDay}));
    save.SetLastSpinedTime(int(Clock::CalendarNow()) - Hour);
    const int next = save.GetNextTimeSpin() - int(Clock::CalendarNow());
    // After a spin, the times count from the moment the next one is free, so the later reminders
    // are 3 and 7 days after that.
    EXPECT_EQ(Leave(), (std::vector<int>{next, next + 3 * OneDay, next + 7 * OneDay}));
    // This player has only just registered, so a wheel that waits for a day yields nothing.
    wheel->daysFromRegistration = 1;
    EXPECT_EQ(Leave(), std::vector<int>{});
}

// Of each kind one comes, and nobody is woken, or called back as soon as he has left.
TEST_F(Reminders, AreShownWhileThePlayerIsAwayAndAwake) {
    const auto missing = Add<NotificationsMissingForDayItem>();
    missing->NotificationKey = "missing";
    // About 2.4 and 4.8 hours, so both are overdue by the next morning.
    missing->DaysToRemeber = {0.1f, 0.2f};
    missing->TitleKey.Variants = {"first", "second"};
    const auto other = Add<NotificationsTestItem>(), early = Add<NotificationsTestItem>();
    other->ScheduleDelay = Hour;
    // Six minutes, which is too soon after leaving: this one is never handed out, not even later.
    early->ScheduleDelay = Hour / 10;
    early->NotificationKey = "early";
    using LocalNotifications::TakeDue;
    const auto hours = [](int hour) { // from now on, by the player's clock
        const int64_t now = int64_t(Clock::CalendarNow());
        // localtime returns a shared buffer, so the result is copied at once.
        tm wall = *localtime(&now);
        // Whole hours until the given hour next comes, from 0 to 23. At 23 o'clock, hours(10) is
        // (24 + 10 - 23) % 24 = 11.
        return (24 + hour - wall.tm_hour) % 24;
    };
    // Starts in the evening so that the short waits below end before night.
    Clock::Advance(hours(18) * Hour);
    world.Pause(true);
    Clock::Advance(Hour / 2);
    EXPECT_FALSE(TakeDue());
    Clock::Advance(Hour / 2 + 10);
    EXPECT_EQ(TakeDue().value().kind, "");
    EXPECT_FALSE(TakeDue());
    // Its end falls on the same moment as its delay, so by the time the clock has moved an hour
    // there is nothing left to show.
    LocalNotifications::Schedule({.delayMilliseconds = Hour * 1000, .until = int64_t(Clock::CalendarNow()) + Hour});
    Clock::Advance(Hour);
    EXPECT_FALSE(TakeDue()) << "it was over when the machine woke up";
    Clock::Advance(hours(23) * Hour);
    EXPECT_FALSE(TakeDue()) << "at night";
    Clock::Advance(hours(10) * Hour);
    // Both reminders of this kind came due in the meantime, but one is shown and the other
    // dropped, so the next call finds nothing.
    EXPECT_EQ(TakeDue().value().kind, "missing");
    EXPECT_FALSE(TakeDue());
    world.Pause(false);
}

TEST_F(Reminders, AKindMayHaveLooksOfItsOwn) {
    const auto looks = MakeShared<NotificationsSource>();
    looks->largeIcon = "trophy";
    looks->vibratePattern = {100, 50};
    for (const auto& source : {Shared<NotificationsSource>(), looks}) {
        const auto item = Add<NotificationsTestItem>();
        item->ScheduleDelay = 5;
        // A null source means the usual looks. The pointer passed is a raw one, and looks stays
        // alive in the test until the end.
        item->source = source.get();
    }
    world.Pause(true);
    ASSERT_EQ(LocalNotifications::waiting.size(), 2u);
    const auto &usual = LocalNotifications::waiting[0], &own = LocalNotifications::waiting[1];
    EXPECT_EQ(usual.largeIcon + " " + own.largeIcon, "big_icon trophy");
    // The own source sets no small icon, so this field falls back to the usual one: looks are
    // merged field by field.
    EXPECT_EQ(usual.smallIcon, own.smallIcon);
    EXPECT_EQ(own.vibratePattern, looks->vibratePattern);
}

TEST_F(Reminders, TextsComeByTheirPlace) {
    NotificationsTestItem item;
    EXPECT_EQ(item.GetLocalizedText(0), "");
    item.TextKeys = {{{"first"}}, {{"second"}}};
    // Place 5 is beyond the two texts and falls back to the first one.
    EXPECT_EQ(item.GetLocalizedText(5), item.GetLocalizedText(0));
    EXPECT_NE(item.GetLocalizedText(1), item.GetLocalizedText(0));
    engine::ExpectedErrors errors;
    // A title out of range is reported as an error, unlike a text; errors must exist before the
    // call to catch it.
    item.GetLocalizedTitle(3);
    EXPECT_TRUE(errors.Contains("Variant index out of range"));
}
