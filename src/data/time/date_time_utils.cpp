/*
 * Supplies the current time from the device or the server, converts between Unix seconds, DateTime
 * and text, and measures spans between moments. Local wall time is kept in a DateTime as if it
 * were UTC, so the same arithmetic serves both, and callers must know which one they hold. The
 * last part fills the player's own words into dialogue.
 */
#include "data/time/date_time_utils.h"

#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "economy/amounts.h"
#include "engine/text/format.h"
#include "engine/text/regex.h"
#include "network/server/game_server.h"

#include <ctime>

namespace {

constexpr int Day = 86400, Hour = 3600, Minute = 60;

DateTime Local(time_t time) {
    tm wall{};
    localtime_r(&time, &wall);
    // The C library counts years from 1900 and months from 0.
    return DateTime::Of(wall.tm_year + 1900, wall.tm_mon + 1, wall.tm_mday, wall.tm_hour, wall.tm_min, wall.tm_sec);
}
DateTime LocalNow() { return Local(time_t(Clock::CalendarNow())); }

// A date already past gives 0, never a negative span.
int SecondsFrom(int64_t now, int64_t date) { return Saturated(std::max<int64_t>(date - now, 0)); }

} // namespace

int64_t DateTimeUtils::GetServerTime() { return GameServer::Instance().GetServerTime().value; }
int64_t DateTimeUtils::GetCurrentTime() { return int64_t(Clock::CalendarNow()); }
// Not a real Unix time: two hours east of UTC it is 7200 greater than GetCurrentTime. Compare it
// only with values made the same way.
int64_t DateTimeUtils::GetCurrentTimeLocal() { return DateTimeToUnixTime(LocalNow()); }
// Multiplied before the cast, so that a fraction of a second isn't cut off first.
int64_t DateTimeUtils::GetCurrentTimeInMs() { return int64_t(Clock::CalendarNow() * 1000); }
DateTime DateTimeUtils::GetCurrentTimeUTC() { return {GetCurrentTimeInMs()}; }

bool DateTimeUtils::IsTimeOfDay(TimeOfDay time) {
    // Six hours each, from midnight on, in another order than the enum's: at 14:00 the index is 14
    // / 6 = 2, Day.
    constexpr TimeOfDay quarters[] = {TimeOfDay::Night, TimeOfDay::Morning, TimeOfDay::Day, TimeOfDay::Evening};
    return quarters[LocalNow().Hour() / 6] == time;
}

bool DateTimeUtils::IsLocalTimeActivated() {
    return !ResourceManager::GetGeneralSettings()->IsProductionBuild() &&
           ResourceManager::GetGameSettings()->activateLocalTime;
}

int64_t DateTimeUtils::DateTimeToUnixTime(DateTime dateTime) { return dateTime.milliseconds / 1000; }
DateTime DateTimeUtils::UnixTimeToDateTime(int64_t unixTime) { return {unixTime * 1000}; }
DateTime DateTimeUtils::UnixTimeToLocalDateTime(int64_t unixTime) { return Local(unixTime); }

// Takes exactly ten characters, digits with dashes at positions 4 and 7. Since 0 stands for
// failure, 1970-01-01 can't be told from a text that isn't a date.
int64_t DateTimeUtils::ParceDateString(std::string_view value) {
    int number = 0; // yyyymmdd
    if (value.size() != 10) return 0;
    for (size_t i = 0; i < value.size(); ++i) {
        const bool dash = i == 4 || i == 7;
        if (dash ? value[i] != '-' : value[i] < '0' || value[i] > '9') return 0;
        if (!dash) number = number * 10 + value[i] - '0';
    }
    const int month = number / 100 % 100, day = number % 100;
    // Below 10000 the year is 0000.
    if (number < 10000 || month < 1 || month > 12 || day < 1) return 0;
    const DateTime date = ParseIntDate(number);
    // A day that the month lacks has moved on into the next one: "2023-02-30" becomes March 2, and
    // 2 isn't 30, so the result is 0.
    return date.Day() == day ? DateTimeToUnixTime(date) : 0;
}

DateTime DateTimeUtils::ParseIntDate(int date) {
    // 20240229 splits into 2024, 2 and 29.
    return date == 0 ? DateTime() : DateTime::Of(date / 10000, date / 100 % 100, date % 100);
}

std::string DateTimeUtils::GetFormattedString(std::string_view format, int time) {
    // Hours run on past a day: 90000 seconds give 25, 0 and 0.
    return engine::Format(format, time / Hour, time % Hour / Minute, time % Minute);
}

std::string DateTimeUtils::GetFormattedString(int time) {
    time = std::max(time, 0);
    const int hours = time % Day / Hour, minutes = time % Hour / Minute, seconds = time % Minute;
    // From a day on, minutes and seconds are left out: 90061 shows 1 day and 1 hour.
    if (time >= Day) return engine::Format(Language::Get("TimerFormat.Days", "Common"), time / Day, hours);
    if (hours > 0) return engine::Format(Language::Get("TimerFormat.Hours", "Common"), hours, minutes, seconds);
    return engine::Format(Language::Get("TimerFormat.Minutes", "Common"), minutes, seconds);
}

int DateTimeUtils::GetDaysFromDate(int64_t date) {
    const int64_t now = IsLocalTimeActivated() ? GetCurrentTime() : GetServerTime();
    // Both moments go back to their midnight in UTC, so from 23:59 to 00:01 is already one day. A
    // date in the future gives 0.
    const int64_t passed = UnixTimeToDateTime(now).Date().milliseconds - UnixTimeToDateTime(date).Date().milliseconds;
    return int(std::max<int64_t>(passed / (Day * 1000LL), 0));
}

// Always a multiple of 24, as it counts calendar days and not the hours passed.
int DateTimeUtils::GetHoursFromDate(int64_t date) { return GetDaysFromDate(date) * 24; }
int DateTimeUtils::GetSecondsLeft(int64_t date) { return SecondsFrom(GetCurrentTime(), date); }
int DateTimeUtils::GetSecondsLeftServer(int64_t date) { return SecondsFrom(GetServerTime(), date); }

std::string DateTimeUtils::ReplaceDialogueTextByUserInput(std::string_view dialogue) {
    static const engine::Regex placeholder("%(\\w+)%");
    return placeholder.Replace(dialogue, [](const engine::Regex::Match& match) {
        const std::string name(match.groups[1]);
        // Before there is a game there is no input either, and the placeholder shrinks to its bare
        // name.
        const std::string input = GameController::HasInstance() ? Game()->GetUserInput(name) : "";
        // What the player typed must not open a tag.
        static const engine::Regex bracket("<");
        return input.empty() ? name : bracket.Replace(input, [](const auto&) { return std::string("‹"); });
    });
}

void Describe(EnumNames<TimeOfDay>& names) {
    using T = TimeOfDay;
    // T:: keeps the enum's Day apart from the constant Day above, which is a number of seconds.
    names.Add("Day", T::Day).Add("Night", T::Night).Add("Morning", T::Morning).Add("Evening", T::Evening);
}
