/*
 * Converts between calendar fields and the milliseconds that a DateTime holds, by the calendar of
 * std::chrono and with no time zone involved.
 */
#include "data/time/date_time.h"

#include <chrono>

using namespace std::chrono;

namespace {

year_month_day DateOf(DateTime time) {
    // Floor goes to the earlier day before 1970 too: -1 ms belongs to 1969-12-31.
    return floor<days>(sys_time<std::chrono::milliseconds>(milliseconds(time.milliseconds)));
}

} // namespace

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
    // Starts from the month's first and adds days, so February 30, 2023 becomes March 2. The month
    // itself must be 1 to 12.
    const sys_days first = std::chrono::year(year) / std::chrono::month(unsigned(month)) / 1;
    const auto time = first + days(day - 1) + hours(hour) + minutes(minute) + seconds(second);
    return {duration_cast<std::chrono::milliseconds>(time.time_since_epoch()).count()};
}

int DateTime::Year() const { return int(DateOf(*this).year()); }
int DateTime::Month() const { return int(unsigned(DateOf(*this).month())); }
int DateTime::Day() const { return int(unsigned(DateOf(*this).day())); }
int DateTime::DayOfWeek() const { return int(weekday(sys_days(DateOf(*this))).c_encoding()); }
