#pragma once
#include "events/special_events/special_event_item.h"

namespace engine {
class Sprite;
}

enum class DailyTaskType : int { COLLECT_COINS = 13 };

// One task of the day.
struct DailyTaskSubEventItem {
    DailyTaskType taskType{};
    Ref<engine::Sprite> taskSprite;
    int lastEarnedProgress = 0, maxProgress = 0;
    int MainUIDisplayingProgress = 0; // still to be shown in the garden
    bool isDone = false, isShowInHO = false, isProgressViewedInHO = false;
};

// The tasks of the day. So far there are none.
class DailyTaskEventItem : public SpecialEventItem {
public:
    std::vector<Shared<DailyTaskSubEventItem>> RuntimeActiveTasks;
    void SortActiveTasks() {}
    Event<bool> OnTasksUINotify; // whether something waits to be taken
};
