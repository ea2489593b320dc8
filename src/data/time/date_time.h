#pragma once
#include <compare>
#include <cstdint>

// A date with a time of day, without a time zone: whoever makes one says whether it is UTC or local. Differences and
// sums are plain arithmetic on `milliseconds`.
struct DateTime {
    // Since 1970-01-01 00:00; to begin with the start of the year 1.
    int64_t milliseconds = -62'135'596'800'000;

    // A day that the month doesn't have counts on into the next.
    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    int Year() const;
    int Month() const;     // 1 to 12
    int Day() const;       // 1 to 31
    int DayOfWeek() const; // 0 is Sunday
    int Hour() const { return int(TimeOfDay() / 3'600'000); }
    int Minute() const { return int(TimeOfDay() / 60'000 % 60); }
    int Second() const { return int(TimeOfDay() / 1000 % 60); }
    // The same day's midnight.
    DateTime Date() const { return {milliseconds - TimeOfDay()}; }
    DateTime AddSeconds(int64_t seconds) const { return {milliseconds + seconds * 1000}; }

    friend auto operator<=>(DateTime, DateTime) = default;

private:
    int64_t TimeOfDay() const {
        constexpr int64_t day = 86'400'000;
        return (milliseconds % day + day) % day;
    }
};
