/*
 * Answers which preset applies and, within it, which items may start and in what order.
 * ScheduleSettings picks the preset, and the preset looks up items by id in its list, where the
 * first match counts if an id occurs twice.
 */
#include "core/startup/schedule_settings.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"

#include <limits>

void SchedulePriorityPreset::SchedulePriority::Describe(ClassInfo<SchedulePriority>& c) { FIELDS(c, id, condition); }

void SchedulePriorityPreset::Describe(ClassInfo<SchedulePriorityPreset>& c) {
    c.Base<Asset>();
    FIELDS(c, schedulePriorities, condition);
}

void ScheduleSettings::Describe(ClassInfo<ScheduleSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, debugMode, schedulePriorityPresets, defaultPreset);
}

int SchedulePriorityPreset::GetPriority(std::string_view id) const {
    // In a list of A, B, C the item C gets 2, and a lower number starts earlier.
    for (size_t i = 0; i < schedulePriorities.size(); ++i)
        if (schedulePriorities[i].id == id) return int(i);
    return std::numeric_limits<int>::max();
}

bool SchedulePriorityPreset::GetCondition(std::string_view id) const {
    for (const SchedulePriority& priority : schedulePriorities)
        if (priority.id == id) return IsMet(priority.condition);
    return false;
}

bool ScheduleSettings::DebugMode() const { return debugMode || ResourceManager::GetGeneralSettings()->DebugMode; }

Ref<SchedulePriorityPreset> ScheduleSettings::GetPreset() const {
    // Order matters, as the first match wins, and empty entries are skipped. The default is
    // returned without a look at its condition and may be empty.
    for (const Ref<SchedulePriorityPreset>& preset : schedulePriorityPresets)
        if (preset && preset->GetCondition()) return preset;
    return defaultPreset;
}
