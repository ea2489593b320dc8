#pragma once
#include "events/special_events/event_ui_points.h"
#include "events/wishes/daily_task_sub_event_item.h"
#include "ui/text/animated_number.h"

class EventPartHOTaskLogic;
struct ITextFormatter;
namespace engine {
class Image;
}

// A picture and a number: what a level did for an event or a task of the day, or what leaving it would cost them.
class HOEventRewardElement : public Component, public IAnimatedNumericTextItem {
public:
    static void Describe(ClassInfo<HOEventRewardElement>& c);
    void UpdateInfo(int points, const Ref<engine::Sprite>& sprite);
    // The number begins at its share before the multiplier.
    void ShowEarned(int points, int multiplier, const Ref<engine::Sprite>& sprite);
    void ShowCrossedOut(const Ref<engine::Sprite>& sprite);
    void SetText(std::string text) { label->SetText(std::move(text)); }

    const Shared<IAnimatedNumericText>& AnimatedNumericText() const override { return number; }
    void InitAnimatedNumericText() override;

    EventUIPointsType PointsType = EventUIPointsType::NONE;
    DailyTasks::DailyTaskType TaskType{};

private:
    Ref<engine::Text> label;
    Ref<engine::Image> view;
    Ref<SceneObject> cross;
    Ref<ITextFormatter> scoreTextFormatter; // none: plain digits
    Shared<IAnimatedNumericText> number;
};

// A row of them.
struct RewardLayout {
    static void Describe(ClassInfo<RewardLayout>& c);
    Ref<HOEventRewardElement> SpawnEventRewardElement();
    void Clear();
    void SetLabel(const std::string& key) const; // of the sheet "Journal"

    Ref<SceneObject> container;
    Ref<engine::Text> eventRewardText; // may be none
    Ref<HOEventRewardElement> rewardElement;
    std::vector<Ref<HOEventRewardElement>> elements;
};

// For each kind of points that the level shows, the event's logic that counts them.
std::vector<Ref<EventPartHOTaskLogic>> EventLogicsToShow();
// The wishes that the level could bring forward, or did, in their order.
std::vector<Shared<DailyTasks::DailyTaskSubEventItem>> DailyTasksToShow();
