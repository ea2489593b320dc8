/*
 * Holds the chosen coordinates of the daily tasks' icon between updates and clicks, which store
 * them anew, and switches a mark when the tasks notify it.
 */
#include "events/daily/daily_task_icon.h"

#include "events/daily/daily_task_event_item.h"
#include "events/special_events/parts/icon_parts.h"

void UIDailyTaskEventIcon::Describe(ClassInfo<UIDailyTaskEventIcon>& c) {
    c.Base<UISpecialEventIcon>();
    FIELDS(c, taskNotification, fixXPos, fixYPos);
}

void UIDailyTaskEventIcon::Init(const Ref<IconPart>& part) {
    // Added before the base Init, so a notice during it is heard.
    if (const auto tasks = part->EventItem.As<DailyTaskEventItem>())
        tasks->OnTasksUINotify.Add(this, &UIDailyTaskEventIcon::UpdateTaskNotificationState);
    UISpecialEventIcon::Init(part);
}

void UIDailyTaskEventIcon::UpdateTaskNotificationState(bool state) {
    if (taskNotification) taskNotification->SetActive(state);
}

void UIDailyTaskEventIcon::UpdateElement() {
    UISpecialEventIcon::UpdateElement();
    UpdateButtonFixedPosition();
}

void UIDailyTaskEventIcon::OnButtonClick() {
    UISpecialEventIcon::OnButtonClick();
    UpdateButtonFixedPosition();
}

void UIDailyTaskEventIcon::UpdateButtonFixedPosition() {
    // Asked of the base class by name: this class's own GetIconPosition would give the stored
    // coordinates back, and they would stay as they are.
    if (fixXPos || fixYPos) fixedPosition = UISpecialEventIcon::GetIconPosition();
}

Vector2 UIDailyTaskEventIcon::GetIconPosition() const {
    const Vector2 now = UISpecialEventIcon::GetIconPosition();
    return {fixXPos ? fixedPosition.x : now.x, fixYPos ? fixedPosition.y : now.y};
}
