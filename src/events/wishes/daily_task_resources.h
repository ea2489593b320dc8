#pragma once
#include "engine/scene/layout.h"
#include "events/wishes/daily_task_sub_event_item.h"

namespace DailyTasks {

// How each kind of wish is pictured in levels and over the garden.
struct DailyTaskUIResource {
    static void Describe(ClassInfo<DailyTaskUIResource>& c) { FIELDS(c, taskType, taskSprite); }
    DailyTaskType taskType{};
    Ref<engine::Sprite> taskSprite;
};

class UIDailyTaskResources : public engine::Asset {
public:
    static void Describe(ClassInfo<UIDailyTaskResources>& c) {
        c.Base<Asset>();
        FIELDS(c, defaultUISubTaskItems, dailyTaskUIResources);
    }
    const DailyTaskUIResource* GetDailyTaskUIResource(DailyTaskType type) const { // or null
        const auto found = std::ranges::find(dailyTaskUIResources, type, &DailyTaskUIResource::taskType);
        return found == dailyTaskUIResources.end() ? nullptr : &*found;
    }
    // The layout of a note on the board.
    Ref<engine::Layout> GetDefaultSubTaskUI(int complexity) const {
        return defaultUISubTaskItems.at(complexity == DEFAULT_MEDIUM_COMPLEXITY ? 1
                                        : complexity == DEFAULT_HARD_COMPLEXITY ? 2
                                                                                : 0);
    }

    std::vector<Ref<engine::Layout>> defaultUISubTaskItems; // short, middle, long
    std::vector<DailyTaskUIResource> dailyTaskUIResources;
};

} // namespace DailyTasks
