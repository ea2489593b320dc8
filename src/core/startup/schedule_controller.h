#pragma once
#include "core/startup/schedule.h"
#include "core/startup/schedule_settings.h"

// Brings order into what wants to show itself when a location has opened. Items gather here; once all that the current
// preset allows are ready, or ten seconds after the last one came, they start one after the other as the preset lists
// them. What isn't ready then starts as soon as it is; what the preset doesn't list never starts.
class ScheduleController : public Watched {
public:
    // Without settings they are loaded at the first use.
    explicit ScheduleController(Ref<ScheduleSettings> settings = {}) : settings(std::move(settings)) {}

    void Add(Ref<ISchedule> schedule) { Add(Waiting{schedule, {}}); }
    // The same for one that nobody else keeps.
    void Add(Shared<ISchedule> schedule) { Add(Waiting{schedule, schedule}); }
    // Forgets what waits.
    void Dispose() { schedules.clear(); }

    const Ref<ScheduleSettings>& Settings();
    Ref<SchedulePriorityPreset> CurrentPreset();

private:
    struct Waiting {
        Ref<ISchedule> item;
        Shared<ISchedule> kept;
    };
    void Add(Waiting schedule);
    static Routine CheckEachFrame(Ref<ScheduleController> self);
    void Check();
    void StartReady(const SchedulePriorityPreset& preset);
    bool IsWaiting(const Ref<ISchedule>& item) const;
    void Debug(std::string_view format, std::string_view a, std::string_view b = {});

    Ref<ScheduleSettings> settings;
    std::string currentPresetName;
    std::vector<Waiting> schedules;
    double nextCheckTime = 0, nextStartWithoutCheckTime = 0, nextDebugTime = 0;
    bool isChecking = false;
};
