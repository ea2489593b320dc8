/*
 * Collects items and starts them in the order of the current preset. The first Add launches a
 * routine that calls Check in each frame; Check counts the allowed and the ready items and, when
 * it is time, lets StartReady run them. All share the list of schedules, which may change while an
 * item starts. The times set by Add hold the checks back while items are still coming in.
 */
#include "core/startup/schedule_controller.h"

#include "core/timing/invoke_helper.h"
#include "engine/text/format.h"
#include "persistence/bundles/asset_bundles_loader.h"

namespace {

constexpr double NEXT_CHECK_TIME = 0.1, START_WITHOUT_CHECK_TIME = 10, DEBUG_DELAY_TIME = 5;
constexpr std::string_view SCHEDULE_PRIORITY_CONTAINER = "ScheduleSettings";

} // namespace

const Ref<ScheduleSettings>& ScheduleController::Settings() {
    // While the result is empty, the next call tries again, so callers must be ready for an empty
    // Ref.
    if (!settings && AssetBundlesLoader::HasInstance())
        settings = AssetBundlesLoader::Instance()->GetBundleAssetByName<ScheduleSettings>(
            "settings", SCHEDULE_PRIORITY_CONTAINER, false);
    return settings;
}

Ref<SchedulePriorityPreset> ScheduleController::CurrentPreset() {
    // Settings() fills the field, which is why settings may be used directly after it.
    const Ref<SchedulePriorityPreset> preset = Settings() ? settings->GetPreset() : Ref<SchedulePriorityPreset>();
    if (preset && preset->AssetPath() != currentPresetName) {
        Debug("Preset changed from '{0}' to '{1}'", currentPresetName, preset->AssetPath());
        currentPresetName = preset->AssetPath();
    }
    return preset;
}

void ScheduleController::Debug(std::string_view format, std::string_view a, std::string_view b) {
    if (Settings() && settings->DebugMode()) Log::Info(engine::Format(format, a, b));
}

void ScheduleController::Add(Waiting schedule) {
    if (!isChecking) {
        isChecking = true;
        InvokeHelper::Invoke(CheckEachFrame(this));
    }
    if (!IsWaiting(schedule.item)) {
        Debug("Add schedule: '{0}'", schedule.item->Id());
        schedules.push_back(std::move(schedule));
    }
    // The times move even if the item was already waiting. With calls at 20 and 25 seconds, checks
    // resume after 25.1, and unready items stop holding up the others after 35.
    const double now = Clock::Now();
    nextCheckTime = now + NEXT_CHECK_TIME;
    nextStartWithoutCheckTime = now + START_WITHOUT_CHECK_TIME;
    nextDebugTime = now + DEBUG_DELAY_TIME;
}

bool ScheduleController::IsWaiting(const Ref<ISchedule>& item) const {
    return std::any_of(schedules.begin(), schedules.end(), [&](const Waiting& w) { return w.item == item; });
}

Routine ScheduleController::CheckEachFrame(Ref<ScheduleController> self) {
    while (self) {
        try {
            // An exception is logged within the loop, or else one bad item would end the checks
            // for good.
            self->Check();
        } catch (...) {
            engine::LogCaught("ScheduleController");
        }
        co_await NextFrame();
    }
}

void ScheduleController::Check() {
    const double now = Clock::Now();
    if (now <= nextCheckTime || schedules.empty()) return;
    // Items that have gone leave empty references; they must be out before Id() is called below.
    std::erase_if(schedules, [](const Waiting& w) { return !w.item; });
    const Ref<SchedulePriorityPreset> preset = CurrentPreset();
    if (!preset) return;

    const bool tell = now > nextDebugTime;
    if (tell) nextDebugTime = now + DEBUG_DELAY_TIME;
    int allowed = 0, ready = 0;
    for (const Waiting& w : schedules) {
        if (!preset->GetCondition(w.item->Id())) continue;
        const bool isReady = w.item->IsReady();
        ++allowed;
        ready += isReady;
        if (tell) Log::Info(engine::Format("Schedule id: {0} | IsReady: {1}", w.item->Id(), isReady));
    }
    // With three allowed and two ready, the two wait for the third until the time is up. Later the
    // third is the only one left and starts once it is ready.
    if (ready > 0 && (ready == allowed || now > nextStartWithoutCheckTime)) StartReady(*preset);
}

void ScheduleController::StartReady(const SchedulePriorityPreset& preset) {
    Debug("Schedules start with preset: '{0}'", currentPresetName);
    std::vector<Waiting> inOrder = schedules; // what starts may schedule more, or drop the others
    std::stable_sort(inOrder.begin(), inOrder.end(), [&](const Waiting& a, const Waiting& b) {
        return preset.GetPriority(a.item->Id()) < preset.GetPriority(b.item->Id());
    });
    for (const Waiting& w : inOrder) {
        // Asked again for each item, because the ones started before it may have removed it or
        // made it unready.
        if (!w.item || !IsWaiting(w.item) || !w.item->IsReady()) continue;
        const std::string id(w.item->Id()); // a copy, as the item may be gone once it has started
        if (!preset.GetCondition(id)) continue;
        Debug("Start schedule: '{0}'", id);
        try {
            w.item->Start();
        } catch (...) {
            engine::LogCaught("ScheduleController." + id);
        }
        // Also reached after an exception, so a failed item isn't started again in the next frame.
        std::erase_if(schedules, [&](const Waiting& other) { return other.item == w.item; });
    }
}
