#pragma once
#include "events/wishes/daily_task_sub_event_item.h"

struct DailyTaskData;
enum class FUEId : int;

namespace DailyTasks {

class UIDailyTaskResources;

// The board of small wishes, an event without an end. It keeps so many wishes on offer, never two of one complexity,
// nor two of one kind, and only what can be done now. One that ends is replaced at once, by another kind. A wish may be
// swapped; then some others of its complexity have to end before that can be done again.
class DailyTaskEventItem : public SpecialEventItem {
public:
    struct TaskTimeData {
        static void Describe(ClassInfo<TaskTimeData>& c) { FIELDS(c, complexity, time, debugTime); }
        int complexity = DEFAULT_EASY_COMPLEXITY, time = 0, debugTime = 0; // seconds; the second for testers
    };
    struct TaskSkipData {
        static void Describe(ClassInfo<TaskSkipData>& c) { FIELDS(c, complexity, completeToSkip); }
        int complexity = DEFAULT_EASY_COMPLEXITY, completeToSkip = 0;
    };
    static void Describe(ClassInfo<DailyTaskEventItem>& c);

    // ---- As content describes it
    int subTaskActiveCount = 3;
    std::vector<Shared<DailyTaskSubEventItem>> tasks; // templates
    std::vector<TaskTimeData> tasksDurationData;
    std::vector<TaskSkipData> taskSkipData;
    Ref<UIDailyTaskResources> uiDailyTaskResources;

    // ---- The wishes on offer, the shortest first
    std::vector<Shared<DailyTaskSubEventItem>> RuntimeActiveTasks;
    bool IsAnyToBeTaken() const;
    int GetDuration(const DailyTaskSubEventItem& task) const;
    Ref<engine::Sprite> TaskSprite(DailyTaskType type) const;
    void Wish(const DailyTaskSubEventItem& pattern); // hangs there now, for testers

    // ---- Changing them
    void EndSubTask(DailyTaskSubEventItem& task); // another takes its place
    bool CanSkipTask(int complexity) const;
    void SkipTask(DailyTaskSubEventItem& task);
    Event<Shared<DailyTaskSubEventItem>> OnSubTaskEnd, OnSubTaskAdd; // the new one comes after the old one's end

    // ---- On its icon
    Event<bool> OnTasksUINotify; // whether a present waits
    bool HasNotification() const { return IsAnyToBeTaken(); }
    bool HasNews() const { return hasNews; } // a wish that wasn't seen on the board yet
    void NotifyUI() { OnTasksUINotify.Raise(HasNotification()); }
    void OnBoardSeen(); // the new ones aren't new any more

    // ---- In the garden
    void ShowGains();      // what was done for wishes flies to the icon
    void ForceShowPopup(); // the board, at once
    void TryShowPopup() override;
    void Teach(); // what to do here, and the first time with a present

    void UpdatedPrepared() override;
    void EndEvent() override;
    void ResetEvent() override;
    void Keep(EventRecord& record) override;
    std::vector<Shared<EventPartHOTaskLogic>> GetAdditionalHOTaskLogics() const override;

private:
    bool CanAddSubTask(const DailyTaskSubEventItem& pattern) const;
    Shared<DailyTaskSubEventItem> GetRandomTask(const DailyTaskSubEventItem* instead) const;
    void GenerateTasks(const DailyTaskSubEventItem* instead = nullptr);
    void Begin(const Shared<DailyTaskSubEventItem>& task);
    void Add(const Shared<DailyTaskSubEventItem>& task, int64_t endDate);
    Shared<DailyTaskSubEventItem> Remove(const DailyTaskSubEventItem& task); // none if it has ended already
    void ResetDailyTasks();
    void Read(DailyTaskData& saved);
    void Write(DailyTaskData& saved) const;
    void DecreaseStepToUnlockSkip(int complexity);
    bool Show(FUEId lesson);

    OrderedMap<int, int> skipSteps;            // by complexity: how many have to end before one may be swapped
    std::vector<DailyTaskType> endedMeanwhile; // while the game was closed: others come in their places
    bool hasNews = false;
};

} // namespace DailyTasks
