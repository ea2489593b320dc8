/*
 * Works out when events run, from a plan that repeats every four weeks, and answers two calls with
 * the result. The plan is read once, at first use, and Calendar::Next turns each of its rows into
 * a Run with real times. Runs that are added through Valley lie in a list shared by the whole
 * process, in memory only and guarded by a mutex. RunsAt lets them displace the planned ones;
 * NextRuns shows the plan alone, thinned out once KeepOnlyOwnRuns was called.
 */
#include "server/fair/calendar.h"

#include "server/calls/calls.h"
#include "server/content.h"
#include "server/valley.h"

#include <algorithm>
#include <chrono>
#include <mutex>

namespace server {
namespace {

constexpr int64_t Hour = 3'600'000, Day = 24 * Hour, Week = 7 * Day;

// The whole calendar is four weeks long and then begins again.
struct Event {
    std::string id;
    std::vector<int> weeks; // 1 to 4; none: it is always on
    int firstDay, lastDay;  // 0 is Monday
    // The turn counts from 0 here: "2 of 3" becomes 1 and 3.
    int turn, turns;        // "1 of 2": every other time
    // 0 is January. The first may be greater than the last, unlike with days: then the season goes
    // over New Year.
    int firstMonth, lastMonth;
    int priority;
    Json customData;
};

struct Calendar {
    int64_t firstWeek; // its Monday at midnight
    int64_t begins, ends;
    std::vector<Event> events;

    Calendar() {
        const Json file = Json::parse(Content("calendar.json"));
        const std::string date = file.at("first week");
        // Each number ends at the first character that is no digit, so year, month and day are
        // read from places 0, 5 and 8.
        const std::chrono::year_month_day day{std::chrono::year(std::stoi(date)),
                                              std::chrono::month(unsigned(std::stoi(date.substr(5)))),
                                              std::chrono::day(unsigned(std::stoi(date.substr(8))))};
        firstWeek = std::chrono::sys_days(day).time_since_epoch().count() * Day;
        // Both are hours after midnight: the beginning on an event's first day, the end on its
        // last.
        begins = file.at("begins").get<int64_t>() * Hour;
        ends = file.at("ends").get<int64_t>() * Hour;
        // "Mon-Thu", by the place of each name among all of them.
        const auto range = [](const std::string& text, std::string_view names) {
            // "Thu" stands at place 9 of the days, which makes it 3, so "Mon-Thu" becomes 0 and 3.
            // A single day has to be written as "Mon-Mon", as a text without a second name throws.
            const auto number = [&](const std::string& name) { return int(names.find(name) / 3); };
            return std::pair(number(text.substr(0, 3)), number(text.substr(4, 3)));
        };
        for (const Json& row : file.at("events")) {
            const auto [firstDay, lastDay] = range(row.value("days", "Mon-Sun"), "MonTueWedThuFriSatSun");
            const auto [firstMonth, lastMonth] =
                range(row.value("months", "Jan-Dec"), "JanFebMarAprMayJunJulAugSepOctNovDec");
            const std::string id = row.at("id"), turn = row.value("turn", "1 of 1");
            const std::vector<int> weeks = row.value("weeks", std::vector<int>());
            // Else it would just never come. What isn't among the names has a huge number.
            if (firstDay > lastDay || lastDay > 6 || std::max(firstMonth, lastMonth) > 11 ||
                turn.front() > turn.back() || std::ranges::any_of(weeks, [](int week) { return week < 1 || week > 4; }))
                throw std::runtime_error("calendar.json: " + id +
                                         " has a day, month, week or turn that there isn't, or ends after its Sunday");
            // Only the first and last characters of the turn are read, so both of its numbers have
            // one digit.
            events.push_back({id, weeks, firstDay, lastDay, turn.front() - '1', turn.back() - '0', firstMonth,
                              lastMonth, row.value("priority", 0), row.value("customData", Json())});
        }
    }

    bool IsOn(const Event& event, int64_t week) const {
        // A row without weeks is refused here as well: Next must deal with those that are always
        // on before it asks.
        if (std::find(event.weeks.begin(), event.weeks.end(), int(week % 4) + 1) == event.weeks.end()) return false;
        // The month of the first day decides: a run that begins in a season is on to its end, even
        // if the month changes meanwhile.
        const std::chrono::sys_days start(std::chrono::days(firstWeek / Day + week * 7 + event.firstDay));
        const int month = int(unsigned(std::chrono::year_month_day(start).month())) - 1;
        const bool isSeason = event.firstMonth <= event.lastMonth
                                  ? month >= event.firstMonth && month <= event.lastMonth
                                  : month >= event.firstMonth || month <= event.lastMonth; // over New Year
        // Each four weeks are one round. Week 5 is the second week of round 1, and 1 % 2 is 1, so
        // it belongs to "2 of 2".
        return isSeason && week / 4 % event.turns == event.turn;
    }

    // The present or next run of each row.
    std::vector<Run> Next(int64_t now) const {
        // Before the first week the search begins at week 0, so the plan's first runs are the next
        // ones.
        const int64_t present = std::max<int64_t>(0, (now - firstWeek) / Week);
        std::vector<Run> runs;
        for (const Event& event : events) {
            Run run{event.id, 0, 0, 1, event.priority, event.customData};
            // The end is 0 at first, so the search goes on until a run isn't over yet; one that
            // ended earlier this week is overwritten by the next. After 60 weeks, more than a year
            // and so past every season once, it gives up and the row is left out.
            for (int64_t week = present; !event.weeks.empty() && run.end < now && week < present + 60; ++week) {
                if (!IsOn(event, week)) continue;
                run.start = firstWeek + week * Week + event.firstDay * Day + begins;
                run.end = firstWeek + week * Week + event.lastDay * Day + ends;
                // The number of its first day since the first week: a Thursday in week 5 gives 5 *
                // 7 + 3 + 1 = 39. Later runs thus get higher numbers without anything being
                // stored.
                run.order = int(week * 7) + event.firstDay + 1;
            }
            if (event.weeks.empty() || run.end >= now) runs.push_back(std::move(run));
        }
        return runs;
    }
};

const Calendar& TheCalendar() {
    // Made by the first call, even if several threads come at once. If the file is refused, that
    // call throws and the next one tries again.
    static const Calendar calendar;
    return calendar;
}

// Whoever reads or changes the runs or the flag holds the mutex.
struct OwnRuns {
    std::mutex mutex;
    std::vector<Run> runs;
    bool areAlone = false;
};
OwnRuns& TheOwnRuns() {
    static OwnRuns own;
    return own;
}

// The calendar's, or beside own ones only the fair's rewards, which nobody sees.
std::vector<Run> Planned(int64_t now) {
    std::vector<Run> runs = TheCalendar().Next(now);
    // Taken here, so nobody may call this while holding it: the mutex can't be locked twice by one
    // thread.
    const std::lock_guard lock(TheOwnRuns().mutex);
    if (TheOwnRuns().areAlone) std::erase_if(runs, [](const Run& run) { return run.id != "TnmntReciverRewards"; });
    return runs;
}

Reply Listed(const std::vector<Run>& runs) {
    Json list = Json::array();
    for (const Run& run : runs)
        list.push_back(
            {{"id", run.id},
             {"type", ""},
             {"minm3", 0},
             {"maxm3", 0},
             {"start", run.start},
             {"end", run.end},
             {"priority", run.priority},
             {"or", run.order},
             {"customData", run.customData.is_null() ? "" : run.customData.dump()}}); // a text with JSON in it
    return list;
}

} // namespace

std::vector<Run> RunsAt(int64_t now) {
    std::vector<Run> runs = Planned(now);
    {
        const std::lock_guard lock(TheOwnRuns().mutex);
        for (const Run& own : TheOwnRuns().runs) {
            // The planned run goes even if the own one is over or hasn't begun. So an own run that
            // has ended switches its event off, until it is removed and the plan shows again.
            std::erase_if(runs, [&](const Run& run) { return run.id == own.id; });
            if (own.end > now) runs.push_back(own);
        }
    }
    // Comes last, so that it holds for planned and own runs alike. What is always on starts at 0
    // and stays.
    std::erase_if(runs, [now](const Run& run) { return run.start > now; });
    return runs;
}

// Start and end are in seconds here, and in milliseconds in a Run. An event has at most one own
// run: a new one replaces it, and an end of 0 or less only removes it. The custom data comes from
// the event's first row in the calendar, and is answered as JSON text, empty if there is none.
std::string Valley::AddRun(const std::string& event, int64_t start, int64_t end, int order) {
    const std::vector<Event>& events = TheCalendar().events;
    const auto usual =
        std::find_if(events.begin(), events.end(), [&](const Event& other) { return other.id == event; });
    const Json customData = usual == events.end() ? Json() : usual->customData;
    const std::lock_guard lock(TheOwnRuns().mutex);
    std::erase_if(TheOwnRuns().runs, [&](const Run& run) { return run.id == event; });
    if (end > 0) TheOwnRuns().runs.push_back({event, start * 1000, end * 1000, order, 0, customData});
    return customData.is_null() ? "" : customData.dump();
}

void Valley::KeepOnlyOwnRuns() {
    const std::lock_guard lock(TheOwnRuns().mutex);
    // Nothing sets this back: it holds for as long as the process runs.
    TheOwnRuns().areAlone = true;
}

std::vector<Run> NextRuns(int64_t now) {
    std::vector<Run> runs = Planned(now);
    // An event may have several rows.
    std::stable_sort(runs.begin(), runs.end(), [](const Run& a, const Run& b) { return a.start < b.start; });
    // As they are sorted by start, the first run met of each event is its earliest. Rows that
    // start together keep the calendar's order.
    std::vector<Run> first;
    for (Run& run : runs)
        if (std::none_of(first.begin(), first.end(), [&](const Run& r) { return r.id == run.id; }))
            first.push_back(std::move(run));
    return first;
}

void AddCalendar(Calls& calls) {
    calls.Reads("events.list.authorize", [](Call& call) { return Listed(RunsAt(call.now)); });
    calls.Reads("events.all.authorize", [](Call& call) { return Listed(NextRuns(call.now)); });
}

} // namespace server
