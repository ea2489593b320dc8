#pragma once
#include "server/database/database.h"

namespace server {

// One run of an event, by content/calendar.json. Times are Unix milliseconds, 0 where it has neither beginning nor end.
struct Run {
    std::string id;
    int64_t start = 0, end = 0;
    int order = 0; // its number: later runs of an event have higher ones, and no two have the same
    int priority = 0;
    Json customData;
};
// What is on at this moment.
std::vector<Run> RunsAt(int64_t now);
// Of each event its present run, or the next one.
std::vector<Run> NextRuns(int64_t now);

} // namespace server
