/*
 * Checks how Unix seconds turn into dates and back, which date texts are refused, how countdowns
 * are worded, and which clock a day count follows. The fixture sets the time zone of the whole
 * process to UTC before and after each test, so a test that moves to another zone doesn't pass it
 * on. Expected values are mostly offsets from one midnight, small enough that calendar days and
 * elapsed time give different answers.
 */
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_helper.h"
#include "support/game_test.h"

using namespace DateTimeUtils;

namespace {

constexpr int Midnight = 1'700'006'400; // 2023-11-15, UTC

struct TimeTest : GameTest {
    TimeTest() { InZone("UTC"); }
    ~TimeTest() override { InZone("UTC"); }
    void InZone(const char* name) {
        setenv("TZ", name, 1);
        // The C library keeps the zone it has read, so changing TZ alone isn't enough; tzset makes
        // it read the variable again.
        tzset();
    }
};

} // namespace

TEST_F(TimeTest, DatesAndUnixTimesMatch) {
    EXPECT_EQ(UnixTimeToDateTime(0), DateTime::Of(1970, 1, 1));
    EXPECT_EQ(DateTimeToUnixTime({1900}), 1);
    // 3661 seconds are one hour, one minute and one second, so every part of the time is 1 and
    // none may be dropped.
    const DateTime time = UnixTimeToDateTime(Midnight + 3661);
    EXPECT_EQ(time, DateTime::Of(2023, 11, 15, 1, 1, 1));
    EXPECT_EQ(time.Year() * 10000 + time.Month() * 100 + time.Day(), 20231115);
    EXPECT_EQ(time.Hour() * 10000 + time.Minute() * 100 + time.Second(), 10101);
    EXPECT_EQ(time.DayOfWeek(), 3);
    EXPECT_EQ(time.Date(), DateTime::Of(2023, 11, 15));
    EXPECT_EQ(ParseIntDate(20240229), DateTime::Of(2024, 2, 29));
    EXPECT_EQ(ParseIntDate(0).Year(), 1);
}

TEST_F(TimeTest, OnlyRealDatesAreRead) {
    // A refused text gives 0, which is also the Unix time of 1970-01-01, so a caller can't tell
    // these two apart.
    const struct {
        const char* text;
        int time;
    } cases[] = {{"2023-02-01", 1'675'209'600},
                 {"2023-02-30", 0},
                 {"23-02-01", 0},
                 {"2023-13-01", 0},
                 {"2023-2-01x", 0},
                 {"", 0},
                 {"2023/02/01", 0}};
    for (const auto& c : cases) EXPECT_EQ(ParceDateString(c.text), c.time) << c.text;
}

TEST_F(TimeTest, CountdownsUseTheLargestUnits) {
    const struct {
        int seconds;
        const char* text;
    } cases[] = {{90'061, "1d 1h"}, {3725, "1:02:05"}, {65, "01:05"}, {-5, "00:00"}};
    // 90'061 seconds are 1 day, 1 hour, 1 minute and 1 second, of which the two largest units are
    // shown. Time that has run out shows as zero.
    for (const auto& c : cases) EXPECT_EQ(GetFormattedString(c.seconds), c.text);
    EXPECT_EQ(GetFormattedString("{0}:{1}:{2}", 3725), "1:2:5");

    EXPECT_EQ(DateHelper::ToHhmmss(360'000), "100:00:00");
    EXPECT_EQ(DateHelper::ToDaysOrHhmmss(86'400), "24:00:00");
    // One second more than a day is rounded up to two days, while exactly a day is still written
    // in hours.
    EXPECT_EQ(DateHelper::ToDaysOrHhmmss(86'401), "2 days");
}

TEST_F(TimeTest, DaysFollowTheServerUnlessLocalTimeIsOn) {
    Clock::SetCalendar(Midnight + 60);
    // Two minutes lie between 23:59 and 00:01, but the date has changed once. The hours are that
    // one day times 24.
    EXPECT_EQ(GetDaysFromDate(Midnight - 60), 1);
    EXPECT_EQ(GetHoursFromDate(Midnight - 60), 24);
    EXPECT_EQ(GetDaysFromDate(Midnight + 30), 0);
    // This is 01:00 on the next day: a date to come counts as 0, not as -1.
    EXPECT_EQ(GetDaysFromDate(Midnight + 90'000), 0);
    // The server is now two days ahead of the device. LL is needed because the milliseconds don't
    // fit into an int.
    GameServer::Instance().UpdateServerTS((Midnight + 60 + 2 * 86'400) * 1000LL);
    EXPECT_EQ(GetDaysFromDate(Midnight), 2);
    EXPECT_EQ(GetSecondsLeftServer(Midnight + 100), 0);
    EXPECT_EQ(GetSecondsLeft(Midnight + 100), 40);

    ResourceManager::GetGameSettings()->activateLocalTime = true;
    ResourceManager::GetGeneralSettings()->environment = GeneralSettings::Environment::Development;
    EXPECT_EQ(GetDaysFromDate(Midnight), 0);
    // The setting for local time is still on, but in Production the server's two days count again.
    ResourceManager::GetGeneralSettings()->environment = GeneralSettings::Environment::Production;
    EXPECT_EQ(GetDaysFromDate(Midnight), 2);
}

TEST_F(TimeTest, TheWallClockTellsTheTimeOfDay) {
    InZone("EST5");
    Clock::SetCalendar(Midnight + 23 * 3600 - 1); // 17:59:59 there
    EXPECT_TRUE(IsTimeOfDay(TimeOfDay::Day));
    Clock::Advance(1);
    EXPECT_TRUE(IsTimeOfDay(TimeOfDay::Evening));
    EXPECT_EQ(GetCurrentTimeLocal(), GetCurrentTime() - 5 * 3600);
}

TEST_F(TimeTest, UnansweredPlaceholdersBecomeWords) {
    EXPECT_EQ(ReplaceDialogueTextByUserInput("Hello %name%, 100% sure?"), "Hello name, 100% sure?");
}
