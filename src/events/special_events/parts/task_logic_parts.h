#pragma once
#include "events/bus/handlers.h"
#include "events/special_events/special_event_item.h"
#include "match3/managers/task_logic.h"

// Parts that hear of levels, or of other things that the bus tells, and turn them into something of their event. For
// hidden-object levels: hidden_object/tasks/event_part_ho_task_logic.h.
class EventPartTaskLogic : public EventPart, public virtual ITaskLogicHandler {
public:
    static void Describe(ClassInfo<EventPartTaskLogic>& c) {
        c.Base<EventPart>();
        FIELDS(c, prior);
    }
    int Prior() const override { return prior; }
    void SetPrior(int value) override { prior = value; }
    int prior = 0;
};

// Takes part in every level at the stall, once its event runs and has introduced itself.
class Match3TaskLogicEventPart : public EventPartTaskLogic, public Match3Engine::IMatch3TaskLogicHandler {
public:
    virtual bool TakesPart() const { return EventItem->IsAvailable() && EventItem->IsFueCompleted(); }
};

// On the bus as long as its event or its wish goes on, to hear of what happens outside of levels.
struct IGlobalTaskLogic : virtual IEventHandler {
    virtual bool AvailableOnHO() const = 0; // what it counts is shown with a level's result, too
};
