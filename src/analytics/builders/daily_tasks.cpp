/*
 * Turns a daily task into its record, with the type counted from 1 and the progress as a rounded
 * percentage.
 */
#include "analytics/builders/daily_tasks.h"

#include "analytics/analytics_utils.h"
#include "events/wishes/daily_task_sub_event_item.h"

DTODailyTask AnalyticsUtils::GetDailyTaskData(const DailyTasks::DailyTaskSubEventItem& task) {
    auto record = Common<DTODailyTask>();
    record.dailyTaskId = int(task.taskType) + 1;
    record.dailyTaskDifficulty = task.complexity / 100;
    // The 100.0 forces a floating-point division: 2 of 3 gives 67, not 66.
    record.dailyTaskProgress = int(std::nearbyint(100.0 * task.ClampedProgress() / task.maxProgress)); // percent
    return record;
}
