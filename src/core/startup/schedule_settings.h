#pragma once
#include "core/conditions/condition.h"

// Which items may start when a location has opened, the first to start first.
class SchedulePriorityPreset : public engine::Asset {
public:
    struct SchedulePriority {
        static void Describe(ClassInfo<SchedulePriority>& c);
        std::string id;
        Ref<Condition> condition;
    };
    static void Describe(ClassInfo<SchedulePriorityPreset>& c);

    // The place in the list; behind all others for an item that isn't listed.
    int GetPriority(std::string_view id) const;
    // Whether the item is listed and may start.
    bool GetCondition(std::string_view id) const;
    // Whether the preset itself applies.
    bool GetCondition() const { return IsMet(condition); }

    std::vector<SchedulePriority> schedulePriorities;
    Ref<Condition> condition;
};

class ScheduleSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<ScheduleSettings>& c);
    bool DebugMode() const; // or that of the whole build
    // The first whose condition holds, else the default one.
    Ref<SchedulePriorityPreset> GetPreset() const;

    bool debugMode = false;
    std::vector<Ref<SchedulePriorityPreset>> schedulePriorityPresets;
    Ref<SchedulePriorityPreset> defaultPreset;
};
