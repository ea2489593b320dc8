/*
 * Writes a local DateTime as text with its zone's offset, and reads such text back as the same
 * moment on this device's wall clock. Describe hands both directions to the class description.
 */
#include "data/time/date_time_text.h"

#include "data/time/date_time_utils.h"
#include "engine/text/format.h"

#include <cmath>
#include <cstdio>

// The wall clock's lead on UTC at a moment, in milliseconds.
static int64_t ZoneAt(int64_t unixTime) {
    return DateTimeUtils::UnixTimeToLocalDateTime(unixTime).milliseconds - unixTime * 1000;
}

static std::string TextOf(const DateTime& t) {
    std::string text = engine::Format("{0:D4}-{1:D2}-{2:D2}T{3:D2}:{4:D2}:{5:D2}", t.Year(), t.Month(), t.Day(),
                                      t.Hour(), t.Minute(), t.Second());
    if (t == DateTime()) return text;
    // Adding 1000 keeps the remainder positive for times before 1970.
    if (const int64_t rest = (t.milliseconds % 1000 + 1000) % 1000) text += engine::Format(".{0:D3}", int(rest));
    // Near the end of summer time its own zone may be another one than today's.
    const int64_t seconds = t.milliseconds / 1000;
    // The zone is looked up by UTC, but only local time is known: the inner call takes it for UTC
    // to get a first offset, the outer one asks again at the corrected moment.
    const int zone = int(ZoneAt(seconds - ZoneAt(seconds) / 1000) / 60'000);
    const int size = std::abs(zone);
    return text + (zone < 0 ? "-" : "+") + engine::Format("{0:D2}:{1:D2}", size / 60, size % 60);
}

static bool TimeFrom(DateTime& time, std::string_view text) {
    const std::string copy(text);
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, end = 0;
    double second = 0;
    if (std::sscanf(copy.c_str(), "%4d-%2d-%2dT%2d:%2d:%lf%n", &year, &month, &day, &hour, &minute, &second, &end) !=
            6 ||
        year < 1 || month < 1 || month > 12 || !(second >= 0 && second < 61))
        return false;
    time = DateTime::Of(year, month, day, hour, minute);
    time.milliseconds += std::lround(second * 1000);
    char sign = 0;
    int hours = 0, minutes = 0;
    // Without a readable zone the time stays as written, which brings the smallest date back
    // unchanged.
    if (copy[size_t(end)] == 'Z')
        sign = '+';
    else if (std::sscanf(copy.c_str() + end, "%c%2d:%2d", &sign, &hours, &minutes) != 3)
        return true;
    // First to UTC, then to this device's zone: 10:20:30+01:00 is 09:20:30 UTC and becomes
    // 12:20:30 where clocks are three hours ahead.
    time.milliseconds -= (sign == '-' ? -1 : 1) * (hours * 60 + minutes) * 60'000ll;
    time.milliseconds += ZoneAt(time.milliseconds / 1000);
    return true;
}

void Describe(engine::ClassInfo<DateTime>& c) { c.Text(TimeFrom, TextOf); }
