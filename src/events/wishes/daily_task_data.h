/*
 * Describes how the daily tasks are kept in the save: a list of records, each tied to its template
 * by id, with progress, end date and reward state.
 */
#pragma once
#include "events/special_events_block.h"

struct DailyTaskData : BaseUniversalSaveItem {
    struct SDailyTask {
        std::string id; // of the template
        int progress = 0;
        int64_t endDate = 0;
        bool rewardReceived = false;
        int skipSteps = 0; // tasks to end before the next may be skipped
        int goal = 0;      // of `progress`; 0 in older saves

        static void Describe(ClassInfo<SDailyTask>& c) {
            // The short keys tie the saved values to the fields. They have to stay unique within a
            // task and unchanged, or older saves lose what was stored under them.
            c.Field("id", &SDailyTask::id).Key("id");
            c.Field("progress", &SDailyTask::progress).Key("p");
            c.Field("endDate", &SDailyTask::endDate).Key("ed");
            c.Field("rewardReceived", &SDailyTask::rewardReceived).Key("r");
            c.Field("skipSteps", &SDailyTask::skipSteps).Key("s");
            c.Field("goal", &SDailyTask::goal).Key("g");
        }
    };

    SavedList<SDailyTask> tasks;

    static void Describe(ClassInfo<DailyTaskData>& c) {
        c.Base<BaseUniversalSaveItem>();
        c.Form(engine::SaveForm::Tagged);
        c.Id(7);
        c.Field("tasks", &DailyTaskData::tasks).Key("t");
    }
};
