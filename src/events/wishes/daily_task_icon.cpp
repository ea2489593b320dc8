/*
 * Shows the state of the wishes on their HUD icon: each OnTasksUINotify sets the mark for presents
 * and refreshes the icon, which then asks the event for news and stores its position.
 */
#include "events/wishes/daily_task_icon.h"

#include "events/special_events/parts/icon_parts.h"
#include "events/wishes/daily_task_event_item.h"

void UIDailyTaskEventIcon::Describe(ClassInfo<UIDailyTaskEventIcon>& c) {
    c.Base<UISpecialEventIcon>();
    FIELDS(c, taskNotification, fixXPos, fixYPos);
}

void UIDailyTaskEventIcon::Init(const Ref<IconPart>& part) {
    tasks = part->EventItem.As<DailyTasks::DailyTaskEventItem>();
    if (tasks) tasks->OnTasksUINotify.Add(this, &UIDailyTaskEventIcon::UpdateTaskNotificationState);
    UISpecialEventIcon::Init(part);
    // Raises from before the listener was added are missed, so the present state is fetched once
    // by hand.
    if (tasks) UpdateTaskNotificationState(tasks->HasNotification());
}

void UIDailyTaskEventIcon::UpdateTaskNotificationState(bool state) {
    if (taskNotification) taskNotification->SetActive(state);
    UpdateElement();
}

void UIDailyTaskEventIcon::UpdateElement() {
    UISpecialEventIcon::UpdateElement();
    // Only ever switches the mark on.
    if (isNew && tasks && tasks->HasNews() && !Newest()) isNew->SetActive(true); // not beside another event that is new
    UpdateButtonFixedPosition();
}

void UIDailyTaskEventIcon::OnButtonClick() {
    UISpecialEventIcon::OnButtonClick();
    UpdateButtonFixedPosition();
}

void UIDailyTaskEventIcon::UpdateButtonFixedPosition() {
    // Asks the base class on purpose: this class's own GetIconPosition would return the stored
    // coordinates, and they would never change.
    if (fixXPos || fixYPos) fixedPosition = UISpecialEventIcon::GetIconPosition();
}

Vector2 UIDailyTaskEventIcon::GetIconPosition() const {
    const Vector2 now = UISpecialEventIcon::GetIconPosition();
    return {fixXPos ? fixedPosition.x : now.x, fixYPos ? fixedPosition.y : now.y};
}
