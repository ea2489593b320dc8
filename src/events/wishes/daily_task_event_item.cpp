/*
 * Keeps the board of wishes filled and carries it through play, saving and loading. GenerateTasks
 * draws a template for each free place, and Begin puts a clone of it on the list through Add,
 * which starts it. Each end goes through Remove, and EndSubTask then counts down skipSteps and
 * draws a replacement. RuntimeActiveTasks stays sorted by complexity and holds the only wishes
 * that are saved. Listeners of OnSubTaskEnd and OnSubTaskAdd run in the midst of these changes, so
 * the list has to be right before either is raised.
 */
#include "events/wishes/daily_task_event_item.h"

#include "analytics/analytics_controller.h"
#include "analytics/builders/daily_tasks.h"
#include "core/game/game_controller.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/collections/choose_fresh.h"
#include "data/time/date_time_utils.h"
#include "economy/windows/fly_object_dialog.h"
#include "engine/text/unicode.h"
#include "events/special_events/event_record.h"
#include "events/special_events/parts/window_parts.h"
#include "events/wishes/daily_task_data.h"
#include "events/wishes/daily_task_resources.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"
#include "journal/journal_controller.h"
#include "persistence/storage_controller.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

namespace DailyTasks {

void DailyTaskEventItem::Describe(ClassInfo<DailyTaskEventItem>& c) {
    c.Base<SpecialEventItem>();
    FIELDS(c, subTaskActiveCount, tasks, tasksDurationData, taskSkipData, uiDailyTaskResources);
}

bool DailyTaskEventItem::IsAnyToBeTaken() const {
    return std::ranges::any_of(RuntimeActiveTasks, [](const auto& task) { return task->IsToBeTaken(); });
}

// The wish's own duration comes first, then the row for its complexity, then a day. A wish without
// durationSeconds whose complexity has no row thus lasts 86400 seconds. The debug time counts only
// in QA mode and when it is above zero.
int DailyTaskEventItem::GetDuration(const DailyTaskSubEventItem& task) const {
    constexpr int ADay = 86400;
    if (task.durationSeconds > 0) return task.durationSeconds;
    const auto usual = std::ranges::find(tasksDurationData, task.complexity, &TaskTimeData::complexity);
    if (usual == tasksDurationData.end()) return ADay;
    const bool isTest = ResourceManager::GetGeneralSettings()->QACheatMode && usual->debugTime > 0;
    return isTest ? usual->debugTime : usual->time;
}

Ref<engine::Sprite> DailyTaskEventItem::TaskSprite(DailyTaskType type) const {
    const DailyTaskUIResource* look =
        uiDailyTaskResources ? uiDailyTaskResources->GetDailyTaskUIResource(type) : nullptr;
    return look ? look->taskSprite : nullptr;
}

// ---- Drawing

bool DailyTaskEventItem::CanAddSubTask(const DailyTaskSubEventItem& pattern) const {
    // A wish whose present was taken still hangs there and blocks its complexity until its time
    // ends, but no longer its kind. So after a taken COLLECT_KEYS of one complexity, another
    // COLLECT_KEYS may come in a different one.
    return std::ranges::none_of(RuntimeActiveTasks,
                                [&](const auto& task) {
                                    return task->complexity == pattern.complexity ||
                                           (task->taskType == pattern.taskType && !task->rewarded);
                                }) &&
           pattern.CanBeWished();
}

// The heroine, and each neighbour whom the journal knows.
static bool HasBeenMet(const std::string& neighbour) {
    // The first name is compared exactly, the journal's without regard to case. A friend who is
    // listed but not unlocked doesn't count.
    return neighbour == "orvina" || std::ranges::any_of(Game()->Journal()->friends, [&](const JournalFriend& one) {
               return one.unlocked && engine::EqualsIgnoreCase(one.id, neighbour);
           });
}

Shared<DailyTaskSubEventItem> DailyTaskEventItem::GetRandomTask(const DailyTaskSubEventItem* instead) const {
    // The hard rules come first: not the kind that is being replaced, none that ended while the
    // game was closed, and whatever CanAddSubTask refuses. The two preferences below only narrow
    // what is left.
    std::vector<Shared<DailyTaskSubEventItem>> fitting;
    for (const Shared<DailyTaskSubEventItem>& pattern : tasks)
        if (!(instead && pattern->taskType == instead->taskType) &&
            std::ranges::count(endedMeanwhile, pattern->taskType) == 0 && CanAddSubTask(*pattern))
            fitting.push_back(pattern);
    // Moves the matching ones to the front and drops the rest, unless none matches: then all stay.
    // With five fitting and two matching, two remain; with none matching, all five do. So a
    // preference never empties the list.
    const auto prefer = [&fitting](const auto& whose) {
        const auto others = std::ranges::partition(fitting, whose, [](const auto& task) { return task->neighbour; });
        if (others.begin() != fitting.begin()) fitting.erase(others.begin(), fitting.end());
    };
    // The order matters: among neighbours already met, one without a wish is sought. Turned round,
    // a stranger without a wish could push out those who were met.
    prefer(HasBeenMet);
    prefer([this](const std::string& neighbour) { // neighbours who have no other wish
        return std::ranges::count(RuntimeActiveTasks, neighbour, [](const auto& task) { return task->neighbour; }) == 0;
    });
    if (fitting.empty()) return {};
    // The ids stand in the same order as fitting, because the index that ChooseFresh returns is
    // used on fitting. The template itself is never hung up, only a clone, so progress doesn't
    // leak into later wishes.
    std::vector<std::string> ids;
    for (const Shared<DailyTaskSubEventItem>& pattern : fitting) ids.push_back(pattern->id);
    return fitting[ChooseFresh("Wished", ids)]->Clone().As<DailyTaskSubEventItem>();
}

// Fills all free places. What finds no wish now is tried again at the next return to the garden.
void DailyTaskEventItem::GenerateTasks(const DailyTaskSubEventItem* instead) {
    // Each round adds one wish or breaks off, so the loop ends. As no complexity may hang twice,
    // templates of only two complexities fill two places, even if three are allowed.
    while (int(RuntimeActiveTasks.size()) < subTaskActiveCount) {
        const Shared<DailyTaskSubEventItem> task = GetRandomTask(instead);
        if (!task) break;
        // EndSubTask has already counted the end when it passes the old wish, so counting here as
        // well would unlock the swap too early.
        if (!instead) DecreaseStepToUnlockSkip(task->complexity); // an earlier wish ended while nobody looked
        Begin(task);
    }
    // The kinds that ended while the game was closed are barred for one filling only. A place that
    // stayed empty because of them can get such a kind at the next call.
    endedMeanwhile.clear();
    NotifyUI();
}

void DailyTaskEventItem::Begin(const Shared<DailyTaskSubEventItem>& task) {
    // Add comes first, so that analytics and listeners meet a wish that has its parent and dates
    // and is on the list.
    Add(task, DateTimeUtils::GetServerTime() + GetDuration(*task));
    AnalyticsController::Call(&ISpecialAnalyticsEventHandler::DailyTaskGet, AnalyticsUtils::GetDailyTaskData(*task));
    hasNews = true;
    OnSubTaskAdd.Raise(task);
}

void DailyTaskEventItem::Add(const Shared<DailyTaskSubEventItem>& task, int64_t endDate) {
    task->ParentEventItem = this;
    task->SetStartDate(StartDate());
    task->SetEndDate(endDate);
    // The binary search relies on the list being sorted by complexity, so wishes must enter it
    // here and not by push_back. With 1 and 3 hanging, a 2 goes between them.
    const auto later = std::ranges::upper_bound(RuntimeActiveTasks, task->complexity, {},
                                                [](const auto& other) { return other->complexity; });
    RuntimeActiveTasks.insert(later, task);
    task->StartEvent();
}

void DailyTaskEventItem::Wish(const DailyTaskSubEventItem& pattern) {
    // Goes over a copy, since Remove erases from the list itself. Up to two wishes can go, one for
    // its complexity and one for its kind; GenerateTasks then fills the second gap.
    for (const Shared<DailyTaskSubEventItem>& task : std::vector(RuntimeActiveTasks))
        if (task->complexity == pattern.complexity || task->taskType == pattern.taskType) Remove(*task);
    Begin(pattern.Clone().As<DailyTaskSubEventItem>());
    GenerateTasks();
}

// ---- Ending

Shared<DailyTaskSubEventItem> DailyTaskEventItem::Remove(const DailyTaskSubEventItem& task) {
    // Looks for this very object, not for an equal id. A wish that was removed before gives an
    // empty result, which makes a second EndSubTask for it do nothing.
    const auto found = std::ranges::find(RuntimeActiveTasks, &task, [](const auto& one) { return one.get(); });
    if (found == RuntimeActiveTasks.end()) return {};
    // This reference keeps the wish alive after the erase, as the list may have held the last one
    // and the argument may refer to it.
    const Shared<DailyTaskSubEventItem> ended = *found;
    RuntimeActiveTasks.erase(found);
    ended->EndEvent();
    OnSubTaskEnd.Raise(ended);
    return ended;
}

void DailyTaskEventItem::EndSubTask(DailyTaskSubEventItem& task) {
    const Shared<DailyTaskSubEventItem> ended = Remove(task);
    if (!ended) return;
    DecreaseStepToUnlockSkip(ended->complexity);
    // The ended wish is passed on so that its kind isn't drawn again at once.
    GenerateTasks(ended.get());
}

void DailyTaskEventItem::DecreaseStepToUnlockSkip(int complexity) {
    // A complexity without an entry gets one at 0 here, and the count stays at 0 however many more
    // wishes end.
    int& steps = skipSteps[complexity];
    steps = std::max(steps - 1, 0);
}

bool DailyTaskEventItem::CanSkipTask(int complexity) const {
    // A complexity without a row in taskSkipData can't be swapped at all. With a row but no
    // counter yet, the swap is free.
    const auto steps = skipSteps.find(complexity);
    return std::ranges::count(taskSkipData, complexity, &TaskSkipData::complexity) &&
           (steps == skipSteps.end() || steps->second == 0);
}

void DailyTaskEventItem::SkipTask(DailyTaskSubEventItem& task) {
    if (!CanSkipTask(task.complexity) || task.IsToBeTaken()) return;
    // CanSkipTask has made sure that the row exists, so the result needs no check for the end.
    const auto rule = std::ranges::find(taskSkipData, task.complexity, &TaskSkipData::complexity);
    // With completeToSkip at 2, this sets 3, EndSubTask makes it 2, and two more ends open the
    // swap again. It has to be set before EndSubTask, which does the counting.
    skipSteps[task.complexity] = rule->completeToSkip + 1; // one more, as the end of this wish counts, too
    EndSubTask(task);
    Save()->SaveAll(false);
}

// ---- Its life

void DailyTaskEventItem::UpdatedPrepared() {
    SpecialEventItem::UpdatedPrepared();
    // Works on a copy, because TimeEnded may end a wish and put another in the list. It also
    // starts the countdown again for wishes that stay, unless their present waits.
    for (const Shared<DailyTaskSubEventItem>& task : std::vector(RuntimeActiveTasks)) task->TimeEnded();
    GenerateTasks();
    ShowGains();
    Teach();
}

void DailyTaskEventItem::ResetDailyTasks() {
    while (!RuntimeActiveTasks.empty()) Remove(*RuntimeActiveTasks.back());
    // Remove neither counts nor refills, so the board is really empty here and the counters can go
    // last.
    skipSteps.clear();
    endedMeanwhile.clear();
}

void DailyTaskEventItem::EndEvent() {
    ResetDailyTasks();
    SpecialEventItem::EndEvent();
}

void DailyTaskEventItem::ResetEvent() {
    ResetDailyTasks();
    SpecialEventItem::ResetEvent();
}

std::vector<Shared<EventPartHOTaskLogic>> DailyTaskEventItem::GetAdditionalHOTaskLogics() const {
    std::vector<Shared<EventPartHOTaskLogic>> logics = SpecialEventItem::GetAdditionalHOTaskLogics();
    for (const Shared<DailyTaskSubEventItem>& task : RuntimeActiveTasks)
        if (!task->IsExpired() && !task->IsDone())
            for (Shared<EventPartHOTaskLogic>& logic : task->GetAdditionalHOTaskLogics())
                logics.push_back(std::move(logic));
    return logics;
}

// ---- Its record in the save

void DailyTaskEventItem::Keep(EventRecord& record) {
    SpecialEventItem::Keep(record);
    record.Bool("News", hasNews);
    // Reading and writing share this path; the record tells which one it is.
    DailyTaskData& saved = record.Universal<DailyTaskData>();
    if (record.Reads())
        Read(saved);
    else
        Write(saved);
}

void DailyTaskEventItem::Read(DailyTaskData& saved) {
    // Clears what hangs now, so that reading twice doesn't hang wishes twice.
    ResetDailyTasks();
    CreateIfMissing(saved.tasks);
    for (const DailyTaskData::SDailyTask& row : *saved.tasks) {
        const auto pattern = std::ranges::find(tasks, row.id, [](const auto& task) { return task->id; });
        // A saved wish whose template is gone from the content is dropped, and GenerateTasks fills
        // its place later.
        if (pattern == tasks.end()) continue;
        const auto task = (*pattern)->Clone().As<DailyTaskSubEventItem>();
        // The saved goal lets progress be carried to a goal that has changed since. A row with
        // goal 0 is taken as saved under the present goal.
        task->Progress =
            CarriedOver(std::max(row.progress, 0), row.goal ? row.goal : task->maxProgress, task->maxProgress);
        task->rewarded = row.rewardReceived;
        // Taken over even if the wish has expired, so the count for its complexity isn't lost.
        // GenerateTasks then takes one off when it hangs a new one there.
        skipSteps[task->complexity] = std::max(row.skipSteps, 0);
        // Nobody waits for years because a clock was wrong.
        task->SetEndDate(std::min<int64_t>(row.endDate, DateTimeUtils::GetServerTime() + GetDuration(*task)));
        // Needed before the expiry check: without a parent, GetSecondsLeft leaves out the extra
        // hours of a long wish. Add, unlike Begin, then reports nothing as new.
        task->ParentEventItem = this;
        if (!task->IsExpired() || task->IsToBeTaken())
            Add(task, task->EndDate());
        else
            endedMeanwhile.push_back(task->taskType);
    }
}

void DailyTaskEventItem::Write(DailyTaskData& saved) const {
    saved.tasks = MakeShared<std::vector<DailyTaskData::SDailyTask>>();
    for (const Shared<DailyTaskSubEventItem>& task : RuntimeActiveTasks) {
        const auto steps = skipSteps.find(task->complexity);
        saved.tasks->push_back({.id = task->id,
                                .progress = task->Progress,
                                .endDate = task->EndDate(),
                                .rewardReceived = task->rewarded,
                                .skipSteps = steps == skipSteps.end() ? 0 : steps->second,
                                .goal = task->maxProgress});
    }
}

// ---- On the screen

void DailyTaskEventItem::OnBoardSeen() {
    hasNews = false;
    // The event itself carries only whether a present waits, but the icon refreshes wholly on it
    // and so drops its mark for news.
    NotifyUI();
}

void DailyTaskEventItem::ShowGains() {
    const Ref<FlyObjectDialog> window = Windows()->GetWindow<FlyObjectDialog>("FlyObjectDialog");
    bool flies = false;
    for (const Shared<DailyTaskSubEventItem>& task : RuntimeActiveTasks) {
        task->TaskProgressViewedHO();
        // Reading the gain also sets it to zero, so the same points don't fly again at the next
        // return.
        const int gain = std::exchange(task->MainUIDisplayingProgress, 0);
        if (gain <= 0) continue;
        FlyEffectDailyTaskData flight;
        flight.dailyTaskItem = task;
        flight.pointsInHO = gain;
        flight.duration = 1;
        flight.flyAnimType = FlyingElementAnimType::DailyTaskPointsAdded;
        window->RewardOperation<DailyTaskAddPointsProcess>()->Add(flight);
        flies = true;
    }
    if (flies) window->OpenInQueue();
}

void DailyTaskEventItem::ForceShowPopup() { Windows()->GetWindow(popupName)->Open({}, {Ref<SpecialEventItem>(this)}); }

// The first look at the board is a lesson.
void DailyTaskEventItem::TryShowPopup() {
    FUEController& lessons = *Game()->FUE();
    if (!lessons.CanShowFUE(FUEId::DAILY_TASK_FIRST_ICON_CLICK)) return SpecialEventItem::TryShowPopup();
    // Whoever opens the board unasked has no more need of the lesson that leads there.
    lessons.SaveFueAsViewed(FUEId::DAILY_TASK_FUE, false);
    const Shared<EventFUEConfig> config = lessons.CreateEventFUEConfig(FUEId::DAILY_TASK_FIRST_ICON_CLICK, this);
    config->OpenFUEDialogInQueue = true;
    lessons.ShowFue(config);
}

void DailyTaskEventItem::Teach() {
    const Ref<InitialCutscenePart> opening = GetPart<InitialCutscenePart>();
    if (opening && !opening->IsViewed) return; // the neighbours tell of their board first
    const bool hasPlayed = std::ranges::any_of(RuntimeActiveTasks, [](const auto& task) { return task->Progress > 0; });
    Game()->FUE()->SaveFueAsViewed(hasPlayed ? FUEId::DAILY_TASK_FUE : FUEId::DAILY_TASK_FIRST_ICON_CLICK, true);
    // At most one lesson is queued in a call: the one on presents is tried only if the first
    // wasn't shown.
    if (!Show(FUEId::DAILY_TASK_FUE) && IsAnyToBeTaken()) Show(FUEId::DAILY_TASK_FIRST_COMPLETE);
}

bool DailyTaskEventItem::Show(FUEId lesson) {
    FUEController& lessons = *Game()->FUE();
    if (!lessons.CanShowFUE(lesson)) return false;
    Windows()->HUDManager->UpdateIcons();
    const Shared<EventFUEConfig> config = lessons.CreateEventFUEConfig(lesson, this);
    config->QueueFUE = true;
    config->OnFUESeen.Add(&lessons, [&lessons](const Ref<FUEConfig>&) {
        lessons.SaveFueAsViewed(FUEId::DAILY_TASK_FIRST_ICON_CLICK, true);
    });
    lessons.ShowFue(config);
    return true;
}

} // namespace DailyTasks
