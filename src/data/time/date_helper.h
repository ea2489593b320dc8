#pragma once
#include "data/time/date_time_utils.h"

// The older names of the same clock and dates.
namespace DateHelper {
inline int64_t UnixTimeNow() { return DateTimeUtils::GetCurrentTime(); }
inline int64_t UnixTime(DateTime dateTime) { return DateTimeUtils::DateTimeToUnixTime(dateTime); }
inline DateTime FromUnixTime(int64_t time) { return DateTimeUtils::UnixTimeToDateTime(time); }

// "01:30:05"; more than 99 hours take as many digits as they need.
std::string ToHhmmss(int seconds);
// More than a day in days, rounded up, else as above.
std::string ToDaysOrHhmmss(int seconds);
// "01:30:05" below a day, else with the days before it.
std::string ToDayshhmmss(int seconds);

// As the player's language writes them: 24/12, 24/12/2026, and 15:05.
std::string ToDayAndMonth(DateTime date);
std::string ToDate(DateTime date);
std::string ToClock(DateTime time);
} // namespace DateHelper
