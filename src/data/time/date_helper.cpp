/*
 * Turns spans of seconds and dates into text for the player. Spans are split by integer
 * arithmetic, while the words and the order of the parts come from the language's formats.
 */
#include "data/time/date_helper.h"

#include "data/language/language.h"
#include "engine/text/format.h"

std::string DateHelper::ToHhmmss(int seconds) {
    // Hours aren't cut at a day: 360000 gives "100:00:00".
    return engine::Format("{0:D2}:{1:D2}:{2:D2}", seconds / 3600, seconds % 3600 / 60, seconds % 60);
}

std::string DateHelper::ToDaysOrHhmmss(int seconds) {
    constexpr int day = 86400;
    // Exactly one day still reads "24:00:00"; one second more, 86401, rounds up to 2 days.
    if (seconds <= day) return ToHhmmss(seconds);
    return engine::Format(Language::Get("TimerFormat.WholeDays", "Common"), (seconds + day - 1) / day);
}

std::string DateHelper::ToDayshhmmss(int seconds) {
    constexpr int day = 86400;
    const std::string rest = ToHhmmss(seconds % day);
    if (seconds < day) return rest;
    // Days are rounded down here, since the rest follows: 90000 is 1 day and "01:00:00".
    return engine::Format(Language::Get("TimerFormat.WholeDays", "Common"), seconds / day) + " " + rest;
}

std::string DateHelper::ToDayAndMonth(DateTime date) {
    return engine::Format(Language::Get("Date.Short", "Common"), date.Day(), date.Month());
}

std::string DateHelper::ToDate(DateTime date) {
    return engine::Format(Language::Get("Date.Long", "Common"), date.Day(), date.Month(), date.Year());
}

std::string DateHelper::ToClock(DateTime time) {
    return engine::Format(Language::Get("Date.Clock", "Common"), time.Hour(), time.Minute());
}
