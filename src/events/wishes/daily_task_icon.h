#pragma once
#include "events/special_events/hud/special_event_icons.h"

namespace DailyTasks {
class DailyTaskEventItem;
}

// The wishes over the garden, with a mark when a present waits, and another while a wish is new. It tells no time of
// its own: each wish has one.
class UIDailyTaskEventIcon : public UISpecialEventIcon {
public:
    static void Describe(ClassInfo<UIDailyTaskEventIcon>& c);
    void Init(const Ref<IconPart>& part) override;
    void UpdateElement() override;
    void OnButtonClick() override;
    void StartTimer() override {}
    Vector2 GetIconPosition() const override;
    void UpdateTaskNotificationState(bool state);

private:
    void UpdateButtonFixedPosition();
    Ref<DailyTasks::DailyTaskEventItem> tasks;
    Ref<SceneObject> taskNotification;
    // What flies there aims at the place of its last refresh, however the HUD moves meanwhile.
    bool fixXPos = false, fixYPos = false;
    Vector2 fixedPosition;
};
