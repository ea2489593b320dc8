#pragma once
#include <string>
#include <vector>

// Where the player stands: what nearly every record begins with. AnalyticsUtils::Common<DTOQuest>() fills it in.
// In all records `pcEventId` is the order number of a special event, and a number that sounds like a flag is 0 or 1.
struct DTOBase {
    int bundleVersion = 0, gameDay = 0, lastCompletedQuest = 0, totalKeys = 0, totalAttempts = 0;
};
