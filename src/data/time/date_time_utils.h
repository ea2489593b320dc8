#pragma once
#include "data/time/date_time.h"

#include "prelude.h"

#include <string>
#include <string_view>

enum class TimeOfDay { Day, Night, Morning, Evening };
void Describe(EnumNames<TimeOfDay>& names);

// Times as the game stores, compares and sends them: Unix seconds. "Now" is the device's clock, unless an operation
// says that it asks the server's.
namespace DateTimeUtils {
// What time it is for prizes, waits and days: the server's, or the device's until that is known.
int64_t GetServerTime();
int64_t GetCurrentTime();
int64_t GetCurrentTimeLocal(); // what the device's wall clock shows, measured in the same way
int64_t GetCurrentTimeInMs();
DateTime GetCurrentTimeUTC();
bool IsTimeOfDay(TimeOfDay time);
// Whether day counts follow the device instead of the server; never in Production.
bool IsLocalTimeActivated();

int64_t DateTimeToUnixTime(DateTime dateTime);
DateTime UnixTimeToDateTime(int64_t unixTime);
DateTime UnixTimeToLocalDateTime(int64_t unixTime); // by the device's time zone
// From "2024-02-29"; 0 when it isn't a date.
int64_t ParceDateString(std::string_view value);
// From 20240229; 0 gives the smallest date.
DateTime ParseIntDate(int date);

// Hours, minutes and seconds of a span as {0}, {1} and {2}.
std::string GetFormattedString(std::string_view format, int time);
// A countdown in the player's language.
std::string GetFormattedString(int time);

// Whole calendar days since a date by the server's clock, and the same in hours.
int GetDaysFromDate(int64_t date);
int GetHoursFromDate(int64_t date);
int GetSecondsLeft(int64_t date);
int GetSecondsLeftServer(int64_t date);

// Puts what the player typed in the place of %name%; a word that wasn't asked for stays without its signs.
std::string ReplaceDialogueTextByUserInput(std::string_view dialogue);
} // namespace DateTimeUtils
