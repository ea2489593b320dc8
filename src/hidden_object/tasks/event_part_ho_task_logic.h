#pragma once
#include "events/tournaments/event_ui_points.h"
#include "hidden_object/tasks/task_logic.h"

// What a special event makes of a level. So far no event has one.
class EventPartHOTaskLogic : public BaseHOTaskLogic {
public:
    bool IsDefinedInProvider = false; // only for the levels of its own event
    bool IsMainTaskLogic() const { return dynamic_cast<const IMainHOTaskLogic*>(this); }

    Ref<EventUIPoints> eventUIPoints; // none: its points aren't shown
    int LastEarnedScores = 0;
    virtual int PointsToLose() const { return 0; }
};
