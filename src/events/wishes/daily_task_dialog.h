#pragma once
#include "engine/ui/image.h"
#include "events/wishes/daily_task_sub_event_item.h"
#include "ui/progress/progress_bars.h"
#include "ui/windows/special_event_dialogs.h"

class UIAnimatedItem;

namespace DailyTasks {

class DailyTaskDialog;
class DailyTaskEventItem;

// A note on the board: a wish with its present, and once that was taken, when the next one comes.
class UIDailySubTaskItem : public Component {
public:
    static void Describe(ClassInfo<UIDailySubTaskItem>& c);
    int complexity = 0; // of the wishes that hang here
    const Shared<DailyTaskSubEventItem>& Task() const { return task; }
    void SetTask(const Shared<DailyTaskSubEventItem>& value); // at once
    void Replace(const Shared<DailyTaskSubEventItem>& value); // falls off the board, and this one is pinned up; or none
    void UpdateElements();
    void UpdateUiTimers();

    // ---- Its buttons
    void PlayButtonClick(); // leads to where it is fulfilled, or takes the present
    void SkipButtonClick();
    void ShowRewardTooltip();
    const Ref<SceneObject>& PlayButtonFueRect() const { return playButton; }

private:
    Routine ChangeSheet();
    const Ref<SceneObject>& Sheet() const { return task->rewarded ? waitTaksBlock_R : hasTaksBlock_R; }
    void OpenPresent();

    Ref<SceneObject> hasTaksBlock_R, waitTaksBlock_R; // the two sheets
    Ref<engine::Image> face;
    Ref<engine::Text> taskDescriptionText, taskTimerText, waitTimerText, thanksText;
    Ref<UIProgressBar> progressBar;
    Ref<SceneObject> playButton, playLook, takeLook; // what the button shows
    Ref<SceneObject> taskSkipButton, taskSkipButtonInnactive, waitSkipButton, waitSkipButtonInnactive;
    Ref<UIAnimatedItem> gift;
    std::string rewardBoxIdleAnimationName; // while the present waits

    Shared<DailyTaskSubEventItem> task, next;
    RoutineHandle changing;
};

// The cork board in the kitchen, on which the neighbours pin their wishes.
class DailyTaskDialog : public SpecialEventDialog {
public:
    static void Describe(ClassInfo<DailyTaskDialog>& c);
    const std::vector<Ref<UIDailySubTaskItem>>& SubTasks() const { return subTasks; }
    void InfoButtonClick();
    // As long as it is held no wish can be swapped.
    [[nodiscard]] Hold SetOffTaskSkipButtons() { return withoutSkipping.Take(); }
    bool CanSkip() const { return !withoutSkipping.Any(); }
    void OnCreated() override;
    void OnOpen(const Params& param) override;

private:
    Ref<UIDailySubTaskItem> NoteFor(const DailyTaskSubEventItem& task);
    void OnSubTaskEnd(Shared<DailyTaskSubEventItem> task);
    void OnSubTaskAdd(Shared<DailyTaskSubEventItem> task);

    Ref<SceneObject> subTaskRoot;
    std::vector<Ref<UIDailySubTaskItem>> subTasks; // one for each complexity that was seen
    Ref<DailyTaskEventItem> eventItem;
    Holds withoutSkipping;
};

} // namespace DailyTasks
