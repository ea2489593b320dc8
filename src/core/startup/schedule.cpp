/*
 * Items join the scheduler here: CustomSchedule shares its ownership, while ScheduleElement passes
 * a mere reference and becomes unready first.
 */
#include "core/startup/schedule.h"

#include "core/game/game_controller.h"
#include "core/startup/schedule_controller.h"

void CustomSchedule::Schedule() { Game()->ScheduleController()->Add(Shared<ISchedule>(shared_from_this())); }

void ScheduleElement::Schedule() {
    isReady = false;
    Game()->ScheduleController()->Add(Ref<ISchedule>(this));
}
