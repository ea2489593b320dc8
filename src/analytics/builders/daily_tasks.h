/*
 * Declares the builder that turns a daily task into its record.
 */
#pragma once
#include "analytics/records/event_records.h"

namespace DailyTasks {
class DailyTaskSubEventItem;
}

namespace AnalyticsUtils {
DTODailyTask GetDailyTaskData(const DailyTasks::DailyTaskSubEventItem& task);
}
